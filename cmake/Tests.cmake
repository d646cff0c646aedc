# Each layer has a test program, made of tests/<layer>/**/*_test.cpp. It links the layer and all layers that it may use, with the code that their
# tests share: tests/support/<layer>/.
pkg_check_modules(GTEST REQUIRED IMPORTED_TARGET gmock gtest)
pkg_check_modules(BENCHMARK REQUIRED IMPORTED_TARGET benchmark)
find_library(GMOCK_MAIN gmock_main REQUIRED)

# Tests that also run with the sanitisers, as a gtest filter for each layer. These layers have the most complicated lifetimes.
set(SANITISED_engine "*")
set(SANITISED_ui "*")
set(SANITISED_battle "-*InEveryLevel*")  # those play all levels, which takes too long

foreach(layer IN LISTS ALL_LAYERS)
    find_sources(sources tests/support/${layer}/*.cpp)
    if(sources)
        add_library(${layer}_support OBJECT EXCLUDE_FROM_ALL ${sources})
        use_libraries(${layer}_support)
        target_include_directories(${layer}_support PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_compile_definitions(${layer}_support PRIVATE TEST_IMAGES="${CMAKE_SOURCE_DIR}/tests/images")
        target_link_libraries(${layer}_support PRIVATE PkgConfig::GTEST)
    endif()
endforeach()

function(add_layer_tests layer)
    find_sources(sources tests/${layer}/*_test.cpp)
    if(NOT sources)
        return()
    endif()
    set(program ${layer}_tests)
    get_property(uses GLOBAL PROPERTY USES_${layer})
    set(layers ${layer} ${uses})

    add_executable(${program} ${sources})
    link_layers(${program} ${layers})
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${program} PRIVATE PkgConfig::GTEST ${GMOCK_MAIN})
    # Building the program also builds the content, so that the tests read its latest state. Layers below `core` need only the baker's part of it.
    set(content baked.stamp)
    if("core" IN_LIST layers)
        set(content content.stamp)
    endif()
    set_target_properties(${program} PROPERTIES LINK_DEPENDS ${CMAKE_BINARY_DIR}/${content})
    foreach(used IN LISTS layers)
        if(TARGET ${used}_support)
            target_link_libraries(${program} PRIVATE ${used}_support)
        endif()
    endforeach()

    if("platform" IN_LIST layers)
        add_dependencies(${program} server)  # the real server, which `LocalServer` starts
    endif()

    set(filter "*")
    if(VANTOREL_SANITISE)
        set(filter "${SANITISED_${layer}}")
        if(NOT filter)
            # It can still be built and run by hand.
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
            "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${index};GTEST_FILTER=${filter};SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;ASAN_SYMBOLIZER_PATH=/usr/lib/llvm-19/bin/llvm-symbolizer;LSAN_OPTIONS=suppressions='${CMAKE_SOURCE_DIR}/tests/support/leaks.txt':print_suppressions=0")
    endforeach()
endfunction()

foreach(layer IN LISTS ALL_LAYERS)
    add_layer_tests(${layer})
endforeach()
if(TARGET battle_tests)
    # Some of these tests turn levels and buffs of their own into game data.
    target_sources(battle_tests PRIVATE tools/scribe/Levels.cpp tools/scribe/Buffs.cpp tools/scribe/Growth.cpp)
endif()

# Programs that belong to the tests: drive plays the real game or a sample by a script, samples shows one behaviour in each scene, and bench
# measures time and memory.
find_sources(scenes tests/samples/scenes/*.cpp tests/support/ui/UiStage.cpp)
add_library(sample_scenes OBJECT EXCLUDE_FROM_ALL ${scenes})
use_libraries(sample_scenes)
target_include_directories(sample_scenes PRIVATE ${CMAKE_SOURCE_DIR}/tests)
add_program(drive tests/drive/*.cpp tests/support/archive/LocalServer.cpp)
add_dependencies(drive server)
add_program(samples tests/samples/main.cpp tests/support/engine/KeptPicture.cpp)
foreach(program drive samples)
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${program} PRIVATE sample_scenes)
endforeach()
add_program(bench tests/bench/*.cpp tests/support/archive/LocalServer.cpp)
if(TARGET bench)
    add_dependencies(bench server)
    target_include_directories(bench PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(bench PRIVATE PkgConfig::BENCHMARK sample_scenes)
endif()
foreach(program drive samples bench)
    if(TARGET ${program})
        set_target_properties(${program} PROPERTIES LINK_DEPENDS ${CMAKE_BINARY_DIR}/content.stamp)  # builds the content, too
    endif()
endforeach()
if(VANTOREL_SANITISE)
    foreach(program drive samples bench checker playtest projector server vantorel)
        if(TARGET ${program})
            set_target_properties(${program} PROPERTIES EXCLUDE_FROM_ALL ON)
        endif()
    endforeach()
else()
    # A mistake in a table ends the build, and is named with file and field.
    add_test(NAME broken_table COMMAND scribe ${CMAKE_SOURCE_DIR}/tests/broken ${CMAKE_BINARY_DIR}/broken)
    set_tests_properties(broken_table PROPERTIES PASS_REGULAR_EXPRESSION "tables/tasks.json: Daily.1 Nap.do: there is no counter \"Yawn_All\"")
    # So does a key that is given twice, in any file.
    add_test(NAME repeated_key COMMAND scribe ${CMAKE_SOURCE_DIR}/tests/repeated ${CMAKE_BINARY_DIR}/broken)
    set_tests_properties(repeated_key PROPERTIES PASS_REGULAR_EXPRESSION "lamp.json: children\\[0\\].components: expected each key only once")
    # Draws one of each kind of drawable, and compares the picture with the one in tests/images.
    add_test(NAME drawables COMMAND samples drawables --compare ${CMAKE_SOURCE_DIR}/tests/images)
    # Plays one battle of each main-line level and challenge. It may be lost, but must not get stuck.
    add_test(NAME playtest COMMAND playtest --all --battles 1)
    # Checks that a battle depends on its seed alone: not on the battle before, nor on how many run at the same time.
    add_test(NAME playtest_repeats COMMAND playtest MainLine_3_1 --battles 4 --jobs 1 --twice)
    set_tests_properties(playtest playtest_repeats PROPERTIES TIMEOUT 300 PROCESSORS 4)
endif()
