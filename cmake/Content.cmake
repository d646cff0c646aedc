# The tools, one folder each, and the content that the baker makes of content/.
file(GLOB tools CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
foreach(tool IN LISTS tools)
    if(IS_DIRECTORY ${tool})
        get_filename_component(name ${tool} NAME)
        if(NOT TARGET ${name})
            add_program(${name} tools/${name}/*.cpp)
        endif()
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
    # The checker loads it all: a broken file ends the build. Once is enough: not under the sanitisers again.
    set(content_is_good ${CMAKE_BINARY_DIR}/content.stamp)
    if(NOT VANTOREL_SANITISE)
        set(content_is_good ${CMAKE_BINARY_DIR}/checked.stamp)
        add_custom_command(
            OUTPUT ${content_is_good}
            COMMAND checker
            COMMAND ${CMAKE_COMMAND} -E touch ${content_is_good}
            DEPENDS checker ${CMAKE_BINARY_DIR}/content.stamp
            COMMENT "Checking content"
            VERBATIM)
    endif()
    add_custom_target(baked ALL DEPENDS ${content_is_good})
    add_custom_target(content ALL)
    add_dependencies(content baked)

    # Films are scenes that are played once and written down. That takes a while, so only their own files count; the sanitised
    # tests need none.
    if(TARGET projector AND NOT VANTOREL_SANITISE)
        find_sources(scripts content/films/* content/templates/films/* content/animations/films/* content/sounds/recipes/film/*)
        add_custom_command(
            OUTPUT ${CMAKE_BINARY_DIR}/films.stamp
            COMMAND projector
            COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/films.stamp
            DEPENDS ${scripts}
            COMMENT "Filming"
            VERBATIM)
        add_custom_target(films ALL DEPENDS ${CMAKE_BINARY_DIR}/films.stamp)
        add_dependencies(films baked)
        add_dependencies(content films)
    endif()
endif()
