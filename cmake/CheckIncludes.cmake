# cmake -DLAYER=<layer> -DMAY_USE=<layer;...> -P CheckIncludes.cmake: fails if a file of the layer includes a header of a layer that it may not
# use.
cmake_minimum_required(VERSION 3.25)
string(REPLACE ";" "|" allowed "${LAYER};${MAY_USE}")
file(GLOB_RECURSE files src/${LAYER}/*.h src/${LAYER}/*.cpp)
list(FILTER files EXCLUDE REGEX "/\\.[^/]*$")  # as in find_sources
foreach(file IN LISTS files)
    file(STRINGS ${file} includes REGEX "^#include \"")
    foreach(include IN LISTS includes)
        string(REGEX REPLACE "^#include \"([^\"]+)\".*" "\\1" header "${include}")
        if(NOT header MATCHES "^(${allowed})/")
            message(SEND_ERROR "${file} includes ${header}, but files in src/${LAYER}/ may only include headers of their own layer and of: ${MAY_USE}")
        endif()
    endforeach()
endforeach()
