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
    add_custom_target(content ALL DEPENDS ${content_is_good})
endif()

# Films are our own pictures, played and written down: name, seconds, music.
if(TARGET film AND NOT VANTOREL_SANITISE)
    find_sources(drawn content/art/* content/templates/films/* content/animations/films/*)
    set(films "")
    foreach(film IN ITEMS "open 3 music/menu" "story 10 music/menu" "curtain_call 12 music/chapter1_calm")
        string(REPLACE " " ";" words ${film})
        list(GET words 0 name)
        set(file ${CMAKE_BINARY_DIR}/content/Video/${name}.mp4)
        list(APPEND films ${file})
        add_custom_command(
            OUTPUT ${file}
            COMMAND ${CMAKE_COMMAND} -E make_directory ${CMAKE_BINARY_DIR}/content/Video
            COMMAND film ${words} ${file}
            DEPENDS film ${drawn}
            COMMENT "Filming ${name}"
            VERBATIM)
    endforeach()
    add_custom_target(films ALL DEPENDS ${films})
    add_dependencies(films content)  # plays baked content
endif()
