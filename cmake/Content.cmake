# Builds the tools, one for each folder in tools/, and lets them turn content/ into what the game reads.

# The baker links only the engine. So the tests of the engine and the UI framework, which need its output, needn't wait for the rest of the game.
find_sources(sources tools/baker/*.cpp)
add_executable(baker ${sources})
link_layers(baker engine)
# The scribe links the layers whose data it writes, but no panels.
find_sources(sources tools/scribe/*.cpp)
add_executable(scribe ${sources})
get_property(uses GLOBAL PROPERTY USES_battle)
link_layers(scribe battle ${uses})
file(GLOB tools CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
foreach(tool IN LISTS tools)
    if(IS_DIRECTORY ${tool})
        get_filename_component(name ${tool} NAME)
        if(NOT TARGET ${name})
            add_program(${name} tools/${name}/*.cpp)
        endif()
    endif()
endforeach()

# If two builds run in the same folder, their tools wait for one another. Otherwise they could write the same file at the same time.
set(in_turn flock ${CMAKE_BINARY_DIR}/content.lock)

# The game reads the folder "content" beside its program.
find_sources(authored content/*)
# The names of all files. They are baked again if this list changes, because a renamed or deleted file leaves none that is newer.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/content.names CONTENT "${authored}" @ONLY)
set(tables ${authored})
list(FILTER tables INCLUDE REGEX "/content/(levels/|tables/|buffs.json)")
list(FILTER authored EXCLUDE REGEX "/content/(levels/|tables/|buffs.json)")
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/baked.stamp
    COMMAND ${in_turn} $<TARGET_FILE:baker> ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/baked.stamp
    DEPENDS baker ${authored} ${CMAKE_BINARY_DIR}/content.names
    COMMENT "Baking content"
    VERBATIM)
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/content.stamp
    COMMAND ${in_turn} $<TARGET_FILE:scribe> ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/content.stamp
    DEPENDS scribe ${tables} ${CMAKE_BINARY_DIR}/baked.stamp
    COMMENT "Writing tables"
    VERBATIM)
# The checker loads all content, so that a broken file ends the build. Builds with sanitisers leave it out: one check is enough.
set(content_is_good ${CMAKE_BINARY_DIR}/content.stamp)
if(NOT VANTOREL_SANITISE)
    set(content_is_good ${CMAKE_BINARY_DIR}/checked.stamp)
    add_custom_command(
        OUTPUT ${content_is_good}
        COMMAND ${in_turn} $<TARGET_FILE:checker>
        COMMAND ${CMAKE_COMMAND} -E touch ${content_is_good}
        DEPENDS checker ${CMAKE_BINARY_DIR}/content.stamp
        COMMENT "Checking content"
        VERBATIM)
endif()
add_custom_target(baked ALL DEPENDS ${content_is_good})
add_custom_target(content ALL)
add_dependencies(content baked)

# Films are recordings of templates. Recording takes a while, so it is repeated only when the films' own files have changed. Builds with sanitisers
# need no films.
if(TARGET projector AND NOT VANTOREL_SANITISE)
    find_sources(scripts content/films/* content/templates/films/* content/animations/films/* content/sounds/recipes/film/*)
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/films.names CONTENT "${scripts}" @ONLY)
    add_custom_command(
        OUTPUT ${CMAKE_BINARY_DIR}/films.stamp
        COMMAND ${in_turn} $<TARGET_FILE:projector>
        COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/films.stamp
        DEPENDS ${scripts} ${CMAKE_BINARY_DIR}/films.names
        COMMENT "Filming"
        VERBATIM)
    add_custom_target(films ALL DEPENDS ${CMAKE_BINARY_DIR}/films.stamp)
    add_dependencies(films baked)
    add_dependencies(content films)
endif()
