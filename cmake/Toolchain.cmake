set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Game formulas are exact: integers wrap, and floats are never fused.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -fwrapv -ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
  # With the optimiser on, g++ 12 raises these inside the standard library and on counted references without cause.
  add_compile_options(-Wno-restrict -Wno-maybe-uninitialized -Wno-use-after-free -Wno-array-bounds -Wno-stringop-overflow)
  # To g++ the files of a unit (see Floors.cmake) are headers, in which a type without linkage would be suspect.
  add_compile_options(-Wno-subobject-linkage)
else()
  add_compile_options(-Wno-mismatched-tags)  # whether a class is declared as struct matters elsewhere only
  add_compile_options(-Wno-deprecated-declarations)  # raised inside the standard library's stable_sort
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # Hits in every checkout: paths count from its root, and the precompiled prelude by what it is made of.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 ${CCACHE})
  add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}=.)
  file(SHA256 ${PROJECT_SOURCE_DIR}/cmake/Prelude.h prelude_sum)
  file(WRITE ${PROJECT_BINARY_DIR}/CMakeFiles/prelude.dir/cmake_pch.hxx.gch.sum "${prelude_sum} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_CXX_FLAGS}")
  add_compile_options(-fpch-preprocess)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
if(CMAKE_CXX_FLAGS MATCHES "-fsanitize")  # each test is a process: in its place from the start, it begins twice as fast
  add_link_options(-no-pie -Wl,--compress-debug-sections=zlib)
endif()

set(LANTERN_PRELUDE "" CACHE FILEPATH "A copy of cmake/Prelude.h, already compiled, that several checkouts share")
