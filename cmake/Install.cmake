# An installed game can be moved to another folder, because the program looks for its content package in its own folder.
install(TARGETS distribution DESTINATION lib/zolt-vrisk)
install(DIRECTORY ${PROJECT_BINARY_DIR}/package ${PROJECT_BINARY_DIR}/package-release DESTINATION lib/zolt-vrisk)
file(MAKE_DIRECTORY ${PROJECT_BINARY_DIR}/installed)
file(CREATE_LINK ../lib/zolt-vrisk/zolt-vrisk ${PROJECT_BINARY_DIR}/installed/zolt-vrisk SYMBOLIC)
install(FILES ${PROJECT_BINARY_DIR}/installed/zolt-vrisk DESTINATION games)
install(FILES cmake/zolt-vrisk.desktop DESTINATION share/applications)

# The icon is the same SVG file as the window's icon. Replace its colour names, such as $leaf, with the palette's
# colours.
set(icon content/boot/pictures/zolt_icon.svg)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${icon} content/palette.yaml)
file(READ ${icon} drawing)
file(STRINGS content/palette.yaml colours REGEX "^[a-z]+: \"#")
foreach(colour IN LISTS colours)
    string(REGEX MATCH "^([a-z]+): \"(#[0-9A-F]+)\"" colour "${colour}")
    string(REPLACE "$${CMAKE_MATCH_1}" "${CMAKE_MATCH_2}" drawing "${drawing}")
endforeach()
file(WRITE ${PROJECT_BINARY_DIR}/installed/zolt-vrisk.svg "${drawing}")
install(FILES ${PROJECT_BINARY_DIR}/installed/zolt-vrisk.svg DESTINATION share/icons/hicolor/scalable/apps)

# The package contains only the part of the README that explains how to play.
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS README.md)
file(READ README.md readme)
string(REGEX MATCH "## How to play\n.*\n## What it does not do\n[^#]*" how_to_play "${readme}")
file(WRITE ${PROJECT_BINARY_DIR}/installed/README.md "# Zolt Vrisk\n\n${how_to_play}")
install(FILES ${PROJECT_BINARY_DIR}/installed/README.md DESTINATION share/doc/zolt-vrisk)
install(DIRECTORY docs DESTINATION share/doc/zolt-vrisk FILES_MATCHING PATTERN *.md) # the README links to these pages

# The package contains copies of the system's fonts and code from header-only libraries. Their licences require that
# their notices are included. Debian expects all notices in one file.
file(GLOB font_lists CONFIGURE_DEPENDS content/fonts/*.yaml)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${font_lists})
set(fonts "")
foreach(list IN LISTS font_lists)
    file(READ ${list} text)
    string(REGEX MATCHALL "/usr/share/fonts/[^, }]+" found "${text}")
    list(APPEND fonts ${found})
endforeach()
execute_process(COMMAND dpkg-query --search ${fonts} OUTPUT_VARIABLE owners COMMAND_ERROR_IS_FATAL ANY)
string(REGEX MATCHALL "[^:\n]+:" packages "${owners}")
list(TRANSFORM packages REPLACE ":" "")
list(REMOVE_DUPLICATES packages)
list(APPEND packages libimgui-dev libglm-dev libfmt-dev)
set(copyright "This is Zolt Vrisk. It holds copies or parts of these Debian packages, whose notices follow:\n")
foreach(package IN LISTS packages)
    string(APPEND copyright "  ${package}\n")
endforeach()
foreach(package IN LISTS packages)
    file(READ /usr/share/doc/${package}/copyright notice)
    string(APPEND copyright "\n\n==== ${package} ====\n\n${notice}")
endforeach()
file(WRITE ${PROJECT_BINARY_DIR}/installed/copyright "${copyright}")
install(FILES ${PROJECT_BINARY_DIR}/installed/copyright DESTINATION share/doc/zolt-vrisk)

foreach(page changelog zolt-vrisk.6)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS cmake/${page})
    execute_process(COMMAND gzip -9nc cmake/${page} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
                    OUTPUT_FILE ${PROJECT_BINARY_DIR}/installed/${page}.gz COMMAND_ERROR_IS_FATAL ANY)
endforeach()
install(FILES ${PROJECT_BINARY_DIR}/installed/changelog.gz DESTINATION share/doc/zolt-vrisk)
install(FILES ${PROJECT_BINARY_DIR}/installed/zolt-vrisk.6.gz DESTINATION share/man/man6)

# `cmake --build build/game --target package` makes a Debian package. It can only be installed on the Debian release on
# which it was built, because other releases have other versions of the libraries.
execute_process(COMMAND sh -c ". /etc/os-release; printf %s \"$ID$VERSION_ID\"" OUTPUT_VARIABLE release)
file(STRINGS src/engine/device/Device.cpp version REGEX "\"version\"")
string(REGEX MATCH "[0-9]+\\.[0-9.]+" version "${version}")
execute_process(COMMAND dpkg --print-architecture OUTPUT_VARIABLE architecture OUTPUT_STRIP_TRAILING_WHITESPACE)
set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_NAME zolt-vrisk)
set(CPACK_PACKAGE_VERSION ${version})
set(CPACK_PACKAGE_CONTACT "Zolt Vrisk <support@zoltvrisk.invalid>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "endless runner for one thumb")
set(CPACK_PACKAGING_INSTALL_PREFIX /usr)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME "zolt-vrisk_${version}_${release}_${architecture}.deb")
set(CPACK_DEBIAN_PACKAGE_DESCRIPTION "Zolt, a very fast jerboa, and ten friends run through seven zones.
Change lanes, jump, roll and attack; collect rings, and bank them at the
springs that lead to the next zone or to a boss. Between runs, rebuild the
homes of the animals that you free, and collect cards for new heroes.")
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS # needed only at run time, so dpkg-shlibdeps can't find them
    "libgl1, libegl1, libegl-mesa0, libgl1-mesa-dri, ca-certificates, tzdata")
include(CPack)
