# Sources are found, never listed: a new file takes part in the next build.

function(find_sources result)
    set(patterns ${ARGN})
    list(TRANSFORM patterns PREPEND ${CMAKE_SOURCE_DIR}/)
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${patterns})
    list(FILTER found EXCLUDE REGEX "/\\.[^/]*$")  # hidden files, which editors put beside an open one
    set(${result} ${found} PARENT_SCOPE)
endfunction()

# Include folder and libraries of all code in this project.
function(use_libraries target)
    target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${target} PRIVATE PkgConfig::LIBRARIES Threads::Threads)
endfunction()

# add_layer(<folder under src> [USES <layer>...])
# Adds a layer as an object library: from a static library, the linker would drop files that only register themselves. The build fails if the layer
# includes a header of a layer that isn't listed after USES.
function(add_layer layer)
    cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "USES")
    set_property(GLOBAL PROPERTY USES_${layer} ${arg_USES})
    set(ALL_LAYERS ${ALL_LAYERS} ${layer} PARENT_SCOPE)
    find_sources(sources src/${layer}/*.cpp)
    list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/src/app/main.cpp)
    add_library(${layer} OBJECT EXCLUDE_FROM_ALL ${sources})  # built only for programs that link it
    use_libraries(${layer})

    find_sources(headers src/${layer}/*.h)
    set(stamp ${CMAKE_BINARY_DIR}/${layer}_includes.stamp)
    add_custom_command(
        OUTPUT ${stamp}
        COMMAND ${CMAKE_COMMAND} -DLAYER=${layer} "-DMAY_USE=${arg_USES}" -P cmake/CheckIncludes.cmake
        COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
        DEPENDS ${sources} ${headers} ${CMAKE_SOURCE_DIR}/cmake/CheckIncludes.cmake
        WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
        COMMENT "Checking what ${layer} includes"
        VERBATIM)
    add_custom_target(${layer}_includes ALL DEPENDS ${stamp})
endfunction()

function(link_layers target)
    use_libraries(${target})
    target_link_libraries(${target} PRIVATE ${ARGN})
endfunction()

# add_program(<name> <pattern>...): an executable that links all layers. Does nothing if no source is found.
function(add_program name)
    find_sources(sources ${ARGN})
    if(sources)
        add_executable(${name} ${sources})
        link_layers(${name} ${ALL_LAYERS})
    endif()
endfunction()
