# The names of all operations, from their `Api = "_name"`, so that the practice server can tell which it lacks.
file(GLOB operation_headers CONFIGURE_DEPENDS src/net/operations/*.h src/net/protocol/*.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${operation_headers})

set(operation_names)
foreach(header IN LISTS operation_headers)
  file(STRINGS ${header} lines REGEX "^ +static constexpr .* Api = \"")
  string(REGEX MATCHALL "\"[A-Za-z0-9_]+\"" names "${lines}")
  list(APPEND operation_names ${names})
endforeach()
list(SORT operation_names)
list(JOIN operation_names ",\n" operation_names)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/practice/Operations.inc CONTENT "${operation_names}\n")
