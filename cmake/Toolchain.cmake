set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Game formulas are exact: integers wrap, and floats are never fused.
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -fwrapv -ffp-contract=off)
# With the optimiser on, g++ 12 raises these inside the standard library and on counted references without cause.
add_compile_options(-Wno-restrict -Wno-maybe-uninitialized -Wno-use-after-free -Wno-array-bounds -Wno-stringop-overflow)

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
  add_compile_options(-fpch-preprocess)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

set(LANTERN_PRELUDE "" CACHE FILEPATH "A copy of cmake/Prelude.h, already compiled, that several checkouts share")
