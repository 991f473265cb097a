# What `cmake --install` lays out and `cpack` packs; see docs/installing.md.
set(name picture-books)
set(id org.picturebooks.Reader)

# The programs stand in a folder of their own, beside the assets as in the build folder.
set(programs lib/${name})
install(TARGETS reader DESTINATION ${programs})
if(TARGET web_view)
    install(TARGETS web_view DESTINATION ${programs})
endif()
install(DIRECTORY assets DESTINATION ${programs} PATTERN README.md EXCLUDE)
file(CREATE_LINK ../${programs}/reader ${CMAKE_BINARY_DIR}/CMakeFiles/${name} SYMBOLIC)
install(FILES ${CMAKE_BINARY_DIR}/CMakeFiles/${name} DESTINATION bin)

install(FILES packaging/${id}.desktop DESTINATION share/applications)
install(FILES assets/art/app-icon.svg DESTINATION share/icons/hicolor/scalable/apps RENAME ${id}.svg)
install(FILES packaging/${name}-remind.service packaging/${name}-remind.timer DESTINATION lib/systemd/user)
set(changelog ${CMAKE_BINARY_DIR}/CMakeFiles/changelog.gz)
execute_process(COMMAND gzip -9nc ${CMAKE_SOURCE_DIR}/packaging/changelog
                OUTPUT_FILE ${changelog} COMMAND_ERROR_IS_FATAL ANY)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS packaging/changelog)
install(FILES docs/installing.md packaging/copyright ${changelog} DESTINATION share/doc/${name})

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGE_NAME ${name})
set(CPACK_PACKAGE_CONTACT "Picture Books <support@demo.example>")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "picture books that read aloud")
set(CPACK_PACKAGE_DESCRIPTION
    "An app for children of three to twelve, in English and Chinese. Its books
speak, light up each word as it is spoken, answer to touch and carry games.
Parents and teachers follow the reading on a dashboard.")
set(CPACK_PACKAGE_DIRECTORY ${CMAKE_SOURCE_DIR}/build)
set(CPACK_STRIP_FILES ON)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SECTION education)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/install-packages --list run
                OUTPUT_VARIABLE loaded COMMAND_ERROR_IS_FATAL ANY)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS tools/packages.txt)
string(REPLACE "\n" ", " loaded "${loaded}")
set(CPACK_DEBIAN_PACKAGE_DEPENDS "${loaded}init-system-helpers (>= 1.52)")
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS
    "default-dbus-session-bus | dbus-session-bus, xdg-utils, xdg-desktop-portal-gtk | xdg-desktop-portal-backend")
set(CPACK_DEBIAN_PACKAGE_CONTROL_EXTRA ${CMAKE_SOURCE_DIR}/packaging/postinst ${CMAKE_SOURCE_DIR}/packaging/postrm)
set(CPACK_DEBIAN_PACKAGE_CONTROL_STRICT_PERMISSION ON)
include(CPack)
