# content/settings.json becomes part of the program, so that it holds wherever the content folder is.
set(settings_file ${PROJECT_SOURCE_DIR}/content/settings.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${settings_file})
file(READ ${settings_file} settings_text)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/core/settings.json.inc
     CONTENT "R\"json(@settings_text@)json\"\n" @ONLY)
