find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Boost 1.81 REQUIRED COMPONENTS json)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
pkg_check_modules(SYSTEM REQUIRED IMPORTED_TARGET sdl2 SDL2_image openal vorbisfile freetype2 harfbuzz pugixml zlib openssl)

# What every file of the project is compiled and linked with.
add_library(common INTERFACE)
target_include_directories(common INTERFACE src . ${PROJECT_BINARY_DIR}/generated)
target_link_libraries(common INTERFACE PkgConfig::SYSTEM Boost::json Threads::Threads)
