# Only clang 19 builds the game. This is checked first, so that its advice comes before any other error.
set(COMPILER_ADVICE "Vantorel is built with clang 19 only, because the g++ of Debian 12 miscompiles the coroutines "
    "that the game lives on. Install clang-19, lld-19 and libclang-rt-19-dev and configure with a preset: cmake --preset dev")

if(NOT CMAKE_CXX_COMPILER)
    set(CMAKE_CXX_COMPILER clang++-19)
endif()
find_program(FOUND_COMPILER ${CMAKE_CXX_COMPILER} NO_CACHE)
if(NOT FOUND_COMPILER)
    message(FATAL_ERROR "${CMAKE_CXX_COMPILER} was not found. " ${COMPILER_ADVICE})
endif()

function(require_clang_19)
    if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR NOT CMAKE_CXX_COMPILER_VERSION MATCHES "^19\\.")
        message(FATAL_ERROR "This is ${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}. " ${COMPILER_ADVICE})
    endif()
endfunction()
