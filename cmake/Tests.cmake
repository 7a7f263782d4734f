# What a test compiles goes without the undefined-behaviour checker, which takes a third of the time; the game keeps it.
function(use_test_settings target)
  use_common_settings(${target})
  target_link_libraries(${target} PRIVATE GTest::gmock)
  if(CMAKE_CXX_FLAGS MATCHES "-fsanitize")
    target_compile_options(${target} PRIVATE -fno-sanitize=undefined)
  endif()
endfunction()

# The fixtures. A program takes those that it uses, so it needs no floor for the others. It looks into the standard
# library first: optimised fixtures have copies of its functions, and would be taken for their sake.
file(GLOB support CONFIGURE_DEPENDS tests/support/*.cpp)
add_library(test-support STATIC EXCLUDE_FROM_ALL ${support})
use_test_settings(test-support)

# One program for each folder of tests/, linked with the floors that it needs. The floors come first: of an inline
# function that both compile, the linker keeps the one with all checks.
function(add_test_folder name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_library(tests-${name} OBJECT EXCLUDE_FROM_ALL ${sources})
  use_test_settings(tests-${name})
  compile_in_units(tests-${name})
  add_program(test-${name} FLOORS ${ARGN} SOURCES ${PROJECT_BINARY_DIR}/generated/Empty.cpp)
  target_link_libraries(test-${name} PRIVATE tests-${name} stdc++ test-support GTest::gmock GTest::gtest_main gmp)
  set_property(GLOBAL APPEND PROPERTY test_programs ${PROJECT_BINARY_DIR}/test-${name})
endfunction()

add_test_folder(engine engine)
add_test_folder(core core)
add_test_folder(tables practice)
add_test_folder(net practice)
add_test_folder(practice practice)
add_dependencies(test-practice practice-server)  # which a test kills
add_test_folder(model practice)
add_test_folder(platform practice)
add_test_folder(battle battle practice)
add_test_folder(ui ui practice)
add_test_folder(modes modes practice)
add_test_folder(screens app practice)
add_test_folder(app app practice)
add_test_folder(content app practice)

get_property(test_programs GLOBAL PROPERTY test_programs)
file(CONFIGURE OUTPUT suites.cmake CONTENT "set(programs @test_programs@)\ninclude(@PROJECT_SOURCE_DIR@/cmake/Suites.cmake)\n" @ONLY)
set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${PROJECT_BINARY_DIR}/suites.cmake)

# Every journey is a test of its own; NAME.settings.json beside it holds its settings.
file(GLOB_RECURSE journeys CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/tests/journeys tests/journeys/*.journey)
foreach(journey IN LISTS journeys)
  string(REGEX REPLACE "\\.journey$" "" name ${journey})
  file(GLOB settings ${PROJECT_SOURCE_DIR}/tests/journeys/${name}.settings.json)
  if(settings)
    list(PREPEND settings --settings)
  endif()
  add_test(NAME journey/${name}
           COMMAND lanternfolk --headless --script ${PROJECT_SOURCE_DIR}/tests/journeys/${journey}
                   --shots ${PROJECT_BINARY_DIR}/shots/${name} ${settings})
  set_tests_properties(journey/${name} PROPERTIES TIMEOUT 900)
endforeach()

# What takes minutes begins first, or the other cores idle at the end.
foreach(name first-evening battle/moments first-fifteen-minutes caves/run)
  set_tests_properties(journey/${name} PROPERTIES COST 100)
endforeach()

add_test(NAME play/unwatched COMMAND lanternfolk --headless --shots ${PROJECT_BINARY_DIR}/shots/unwatched)
set_tests_properties(play/unwatched PROPERTIES TIMEOUT 900
                     PASS_REGULAR_EXPRESSION "MAIN_PANEL opens.*at level 2.*Stage 5 begins.*end\\.png"
                     FAIL_REGULAR_EXPRESSION "Exception: |Sanitizer|runtime error")

add_test(NAME play/in-a-window COMMAND python3 ${PROJECT_SOURCE_DIR}/tests/app/window.py $<TARGET_FILE:lanternfolk>)

# Benchmarks tell times, which differ, and what a warm frame allocates: nothing.
if(TARGET bench)
  add_test(NAME bench/warm-frames-allocate-nothing COMMAND bench "--benchmark_filter=BattleFrame|FrameStepAndList")
  set_tests_properties(bench/warm-frames-allocate-nothing PROPERTIES FAIL_REGULAR_EXPRESSION "ERROR OCCURRED")
endif()

add_test(NAME house/includes-point-down COMMAND python3 ${PROJECT_SOURCE_DIR}/tests/house/includes.py)
add_test(NAME house/refusals-have-texts COMMAND python3 ${PROJECT_SOURCE_DIR}/tests/house/refusals.py)
add_test(NAME house/payments-may-get-lost COMMAND python3 ${PROJECT_SOURCE_DIR}/tests/house/payments.py)
add_test(NAME house/documents-name-what-exists COMMAND python3 ${PROJECT_SOURCE_DIR}/tests/house/documents.py)
