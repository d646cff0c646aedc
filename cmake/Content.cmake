# The tools, one folder each, and the content that the baker makes of content/.
file(GLOB tools CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
foreach(tool IN LISTS tools)
    if(IS_DIRECTORY ${tool})
        get_filename_component(name ${tool} NAME)
        add_program(${name} tools/${name}/*.cpp)
    endif()
endforeach()

# The game reads the folder "content" beside its program.
if(TARGET baker)
    find_sources(authored content/*)
    add_custom_command(
        OUTPUT ${CMAKE_BINARY_DIR}/content.stamp
        COMMAND baker ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
        COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/content.stamp
        DEPENDS baker ${authored}
        COMMENT "Baking content"
        VERBATIM)
    # The checker loads it all: a broken file ends the build.
    add_custom_command(
        OUTPUT ${CMAKE_BINARY_DIR}/checked.stamp
        COMMAND checker
        COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/checked.stamp
        DEPENDS checker ${CMAKE_BINARY_DIR}/content.stamp
        COMMENT "Checking content"
        VERBATIM)
    add_custom_target(content ALL DEPENDS ${CMAKE_BINARY_DIR}/checked.stamp)
endif()
