# The design tables: row views from the schemas, and the table sets that a content server serves.
find_package(Python3 REQUIRED COMPONENTS Interpreter)

# Written while configuring, so that the headers stand before anything compiles and no floor waits for another.
set(schema_folder ${PROJECT_SOURCE_DIR}/src/tables/schema)
file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${schemas} cmake/table_views.py)
execute_process(COMMAND ${Python3_EXECUTABLE} ${PROJECT_SOURCE_DIR}/cmake/table_views.py ${schema_folder}
                        ${PROJECT_BINARY_DIR}/generated/tables
                COMMAND_ERROR_IS_FATAL ANY)
