set(CMAKE_CXX_STANDARD 23)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}) # programs look for the content package in their own folder

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "Clang 19 or later is needed: GCC 12 destroys temporaries inside co_await twice.")
endif()

include_directories(${PROJECT_SOURCE_DIR}/src)
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-missing-designated-field-initializers)
add_compile_options(-Wno-deprecated-declarations) # the standard library's stable_sort causes this warning
add_compile_options(-ffp-contract=off) # otherwise, the same seed could give different runs
add_compile_options(-fPIC -fno-semantic-interposition -ftls-model=initial-exec) # tests use the code as shared libraries
add_link_options(-fuse-ld=lld-19 -Wl,--as-needed)

if(ZOLT_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_compile_definitions(_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=address,undefined)
endif()
if(NOT CMAKE_BUILD_TYPE)
    add_compile_options($<IF:$<BOOL:${ZOLT_SANITIZE}>,-O1,-O2> -gline-tables-only)
elseif(CMAKE_BUILD_TYPE STREQUAL "Debug")
    add_compile_options(-fstandalone-debug)
endif()

# A precompiled header with the standard library and the core of the engine, for all targets.
file(CONFIGURE OUTPUT Precompiled.cpp CONTENT "")
function(precompile target)
    add_library(${target} OBJECT ${PROJECT_BINARY_DIR}/Precompiled.cpp)
    target_link_libraries(${target} PRIVATE engine_libraries)
    target_precompile_headers(${target} PRIVATE ${ARGN})
endfunction()
precompile(precompiled ${PROJECT_SOURCE_DIR}/src/engine/Engine.h)
function(use_precompiled_engine target)
    target_precompile_headers(${target} REUSE_FROM precompiled)
endfunction()
