# One test program a layer, from tests/<layer>/**/*_test.cpp, linked with what that layer may use. tests/support/ is
# part of every one of them and knows the engine only; tests/support/game/ joins the tests of everything above it.
pkg_check_modules(GTEST REQUIRED IMPORTED_TARGET gmock gtest)
pkg_check_modules(BENCHMARK REQUIRED IMPORTED_TARGET benchmark)
find_library(GMOCK_MAIN gmock_main REQUIRED)

# What the sanitisers watch, as a filter of test names for a layer: the code where lifetimes are hardest to get right.
set(SANITISED_engine "*Routine*:*Lifecycle*")
set(SANITISED_battle "*")

function(add_support name)
    if(ARGN)
        add_library(${name} OBJECT ${ARGN})
        use_libraries(${name})
        target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_compile_definitions(${name} PRIVATE TEST_IMAGES="${CMAKE_SOURCE_DIR}/tests/images")
        target_link_libraries(${name} PRIVATE PkgConfig::GTEST)
    endif()
endfunction()

find_sources(support tests/support/*.cpp)
set(game_support ${support})
list(FILTER support EXCLUDE REGEX /tests/support/game/)
list(FILTER game_support INCLUDE REGEX /tests/support/game/)
add_support(test_support ${support})
add_support(test_support_game ${game_support})

function(add_layer_tests layer)
    find_sources(sources tests/${layer}/*_test.cpp)
    if(NOT sources)
        return()
    endif()
    layer_target(name ${layer})
    set(program ${name}_tests)
    get_property(uses GLOBAL PROPERTY USES_${layer})
    set(layers ${layer} ${uses})
    list(REMOVE_DUPLICATES layers)

    add_executable(${program} ${sources})
    link_layers(${program} ${layers})
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${program} PRIVATE PkgConfig::GTEST ${GMOCK_MAIN})
    if(TARGET test_support)
        target_link_libraries(${program} PRIVATE test_support)
    endif()
    if(TARGET test_support_game AND "core" IN_LIST layers)
        target_link_libraries(${program} PRIVATE test_support_game)
    endif()

    set(filter "*")
    if(VANTOREL_SANITISE)
        set(filter "${SANITISED_${name}}")
        if(NOT filter)
            # Still there to be built and run by hand.
            set_target_properties(${program} PROPERTIES EXCLUDE_FROM_ALL ON)
            return()
        endif()
        set(suffix " (sanitised)")
    endif()

    # A few shards let the cores share a large program without starting it once for every test.
    list(LENGTH sources files)
    math(EXPR shards "(${files} + 3) / 4")
    if(shards GREATER 8)
        set(shards 8)
    endif()
    foreach(shard RANGE 1 ${shards})
        math(EXPR index "${shard} - 1")
        set(test "${layer} ${shard}/${shards}${suffix}")
        add_test(NAME ${test} COMMAND ${program} --gtest_brief=1)
        set_tests_properties(${test} PROPERTIES TIMEOUT 600 ENVIRONMENT
            "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index};GTEST_FILTER=${filter};SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy")
    endforeach()
endfunction()

foreach(layer IN LISTS ALL_LAYERS)
    add_layer_tests(${layer})
endforeach()

# Programs that go with the tests: drive plays the real game by script, samples shows one behaviour a scene,
# bench measures.
add_program(drive tests/drive/*.cpp)
add_program(samples tests/samples/*.cpp)
add_program(bench tests/bench/*.cpp)
if(TARGET bench)
    target_link_libraries(bench PRIVATE PkgConfig::BENCHMARK)
endif()
