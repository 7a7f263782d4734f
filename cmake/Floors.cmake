option(LANTERN_UNITS "Compile the files of a folder together" ON)
# Compiles everything and links nothing.
add_custom_target(objects)

file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/Empty.cpp CONTENT "")
if(NOT LANTERN_PRELUDE)
  add_library(prelude OBJECT ${PROJECT_BINARY_DIR}/generated/Empty.cpp)
  target_link_libraries(prelude PRIVATE common)
  target_precompile_headers(prelude PRIVATE cmake/Prelude.h)
endif()

function(use_common_settings target)
  target_link_libraries(${target} PRIVATE common)
  if(LANTERN_PRELUDE)
    target_compile_options(${target} PRIVATE -include ${LANTERN_PRELUDE})
  else()
    target_precompile_headers(${target} REUSE_FROM prelude)
  endif()
endfunction()

# Most of a file's time goes into headers, which its neighbours need too. Therefore names may not clash within a folder.
function(compile_in_units target)
  get_target_property(sources ${target} SOURCES)
  foreach(source IN LISTS sources)
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${PROJECT_SOURCE_DIR})
    string(MAKE_C_IDENTIFIER ${folder} folder)
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder})
  endforeach()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ${LANTERN_UNITS} UNITY_BUILD_MODE GROUP)
endfunction()

# add_floor(name folder floors-below...). An object library: a static one would drop the classes that only a template
# names.
function(add_floor name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  add_library(floor-${name} OBJECT ${sources} ${PROJECT_BINARY_DIR}/generated/Empty.cpp)
  use_common_settings(floor-${name})
  compile_in_units(floor-${name})
  add_dependencies(objects floor-${name})

  set(floors ${name})
  foreach(below IN LISTS ARGN)
    list(APPEND floors ${FLOORS_OF_${below}})
  endforeach()
  set(FLOORS_OF_${name} ${floors} PARENT_SCOPE)
endfunction()

# add_program(name FLOORS ... SOURCES ...): a program of these sources, these floors and all floors below them.
function(add_program name)
  cmake_parse_arguments(PARSE_ARGV 1 ARG "" "" "FLOORS;SOURCES")
  set(floors)
  foreach(floor IN LISTS ARG_FLOORS)
    list(APPEND floors ${FLOORS_OF_${floor}})
  endforeach()
  list(REMOVE_DUPLICATES floors)

  add_executable(${name} ${ARG_SOURCES})
  use_common_settings(${name})
  set_target_properties(${name} PROPERTIES ENABLE_EXPORTS ON)  # names in the stack of an error
  foreach(floor IN LISTS floors)
    target_link_libraries(${name} PRIVATE floor-${floor})
  endforeach()
  if(TARGET cdn AND "tables" IN_LIST floors)
    add_dependencies(${name} cdn)
  endif()
endfunction()
