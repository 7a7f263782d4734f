# The design tables: row views from the schemas, and the table sets that a content server serves.
find_package(Python3 REQUIRED COMPONENTS Interpreter)

# Written while configuring, so that the headers stand before anything compiles and no floor waits for another.
set(schema_folder ${PROJECT_SOURCE_DIR}/src/tables/schema)
file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${schemas} cmake/table_views.py)
execute_process(COMMAND ${Python3_EXECUTABLE} ${PROJECT_SOURCE_DIR}/cmake/table_views.py ${schema_folder}
                        ${PROJECT_BINARY_DIR}/generated/tables
                COMMAND_ERROR_IS_FATAL ANY)

# The builder compiles rows with the library behind flatc.
find_library(FLATBUFFERS flatbuffers REQUIRED)
find_program(FLATC flatc REQUIRED)
target_link_libraries(floor-tables INTERFACE ${FLATBUFFERS})

# flatc itself holds every table against its schema; the tests compare its buffers with the builder's.
set(table_folder ${PROJECT_SOURCE_DIR}/content/tables)
file(GLOB table_sources CONFIGURE_DEPENDS ${table_folder}/*.json)
set(buffers)
foreach(table IN LISTS table_sources)
  cmake_path(GET table STEM name)
  add_custom_command(OUTPUT flatc/${name}.bin
                     COMMAND ${FLATC} --binary --no-warnings -o flatc ${schema_folder}/${name}.fbs ${table}
                     DEPENDS ${schema_folder}/${name}.fbs ${table})
  list(APPEND buffers flatc/${name}.bin)
endforeach()

add_program(build-tables FLOORS tables SOURCES tools/build-tables.cpp)
file(GLOB translations CONFIGURE_DEPENDS ${table_folder}/texts/*.json)
add_custom_command(OUTPUT cdn/built.stamp
                   COMMAND build-tables ${table_folder} cdn
                   COMMAND ${CMAKE_COMMAND} -E touch cdn/built.stamp
                   DEPENDS build-tables ${buffers} ${table_sources} ${translations} ${PROJECT_SOURCE_DIR}/content/settings.json
                   COMMENT "Building the table sets")
# From here on add_program makes every program that can read tables wait for this.
add_custom_target(cdn DEPENDS cdn/built.stamp)

add_program(print-table FLOORS tables SOURCES tools/print-table.cpp)
