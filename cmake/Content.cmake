# The tools, one folder each, and what the baker and the scribe make of content/.

# The baker needs the engine only: so do the tests of the engine and the interface, which wait for its work.
find_sources(sources tools/baker/*.cpp)
add_executable(baker ${sources})
link_layers(baker engine)
# The scribe writes what the rules read, and needs no screen.
find_sources(sources tools/scribe/*.cpp)
add_executable(scribe ${sources})
get_property(uses GLOBAL PROPERTY USES_levels)
link_layers(scribe levels ${uses})
file(GLOB tools CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
foreach(tool IN LISTS tools)
    if(IS_DIRECTORY ${tool})
        get_filename_component(name ${tool} NAME)
        if(NOT TARGET ${name})
            add_program(${name} tools/${name}/*.cpp)
        endif()
    endif()
endforeach()

# Two builds at once in one folder take turns: each file of the content is whole, whoever comes last.
set(in_turn flock ${CMAKE_BINARY_DIR}/content.lock)

# The game reads the folder "content" beside its program.
find_sources(authored content/*)
set(tables ${authored})
list(FILTER tables INCLUDE REGEX "/content/(levels/|tables/|buffs.json)")
list(FILTER authored EXCLUDE REGEX "/content/(levels/|tables/|buffs.json)")
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/baked.stamp
    COMMAND ${in_turn} $<TARGET_FILE:baker> ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/baked.stamp
    DEPENDS baker ${authored}
    COMMENT "Baking content"
    VERBATIM)
add_custom_command(
    OUTPUT ${CMAKE_BINARY_DIR}/content.stamp
    COMMAND ${in_turn} $<TARGET_FILE:scribe> ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/content.stamp
    DEPENDS scribe ${tables} ${CMAKE_BINARY_DIR}/baked.stamp
    COMMENT "Writing tables"
    VERBATIM)
# The checker loads it all: a broken file ends the build. Once is enough: not under the sanitisers again.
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

# Films are scenes that are played once and written down. That takes a while, so only their own files count; the sanitised
# tests need none.
if(TARGET projector AND NOT VANTOREL_SANITISE)
    find_sources(scripts content/films/* content/templates/films/* content/animations/films/* content/sounds/recipes/film/*)
    add_custom_command(
        OUTPUT ${CMAKE_BINARY_DIR}/films.stamp
        COMMAND ${in_turn} $<TARGET_FILE:projector>
        COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/films.stamp
        DEPENDS ${scripts}
        COMMENT "Filming"
        VERBATIM)
    add_custom_target(films ALL DEPENDS ${CMAKE_BINARY_DIR}/films.stamp)
    add_dependencies(films baked)
    add_dependencies(content films)
endif()
