find_package(PkgConfig REQUIRED)

# Creates one target for several libraries. Leaves out their compiler definitions, because all targets must have the
# same ones to share a precompiled header.
function(gather_libraries target)
    pkg_check_modules(${target} REQUIRED ${ARGN})
    add_library(${target} INTERFACE)
    # Read the variable from the cache. CMake 3.31 adds system folders to the normal variable, but only when it
    # configures a folder for the first time. The changed options would then cause a full rebuild after the second time.
    target_include_directories(${target} SYSTEM INTERFACE $CACHE{${target}_INCLUDE_DIRS})
    target_link_libraries(${target} INTERFACE ${${target}_LINK_LIBRARIES})
endfunction()

gather_libraries(engine_libraries
    sdl2 glesv2 freetype2 harfbuzz icu-uc icu-i18n libpng libjpeg openal vorbisfile
    bullet libcurl libcrypto pugixml fmt libdeflate imgui stb)
gather_libraries(builder_libraries yaml-cpp librsvg-2.0 cairo vorbisenc vorbis ogg libebur128)
if(ZOLT_TESTS)
    gather_libraries(test_libraries gmock gtest libssl libebur128)
    gather_libraries(benchmark_libraries benchmark)
endif()
