find_package(PkgConfig REQUIRED)

# Gathers libraries behind one target. Their definitions are left out, so that one precompiled header fits all targets.
function(gather_libraries target)
    pkg_check_modules(${target} REQUIRED ${ARGN})
    add_library(${target} INTERFACE)
    # From the cache: CMake 3.31 adds system folders to the variable, but only on the first configure, and the second
    # would then compile everything again.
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
