# Each layer has a test program, made of tests/<layer>/**/*_test.cpp. It links the layers that its layer may use, and of tests/support/ the
# parts that suit them:
#
#     *               every test program; needs the engine only
#     ui/*            the interface framework and layers above it
#     ui/GameUi*      the panels
#     game/*          the player record and layers above it
#     game/Battle*    the running battle and layers above it
pkg_check_modules(GTEST REQUIRED IMPORTED_TARGET gmock gtest)
pkg_check_modules(BENCHMARK REQUIRED IMPORTED_TARGET benchmark)
find_library(GMOCK_MAIN gmock_main REQUIRED)

# Tests that also run with the sanitisers, as a filter of names for each layer: where lifetimes are hardest to get right.
set(SANITISED_engine "*")
set(SANITISED_battle "*")
set(SANITISED_ui_framework "*")

function(add_support name)
    if(ARGN)
        add_library(${name} OBJECT EXCLUDE_FROM_ALL ${ARGN})
        use_libraries(${name})
        target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
        target_compile_definitions(${name} PRIVATE TEST_IMAGES="${CMAKE_SOURCE_DIR}/tests/images")
        target_link_libraries(${name} PRIVATE PkgConfig::GTEST)
    endif()
endfunction()

find_sources(support tests/support/*.cpp)
set(ui_support ${support})
set(game_support ${support})
list(FILTER support EXCLUDE REGEX /tests/support/[^/]+/)
list(FILTER ui_support INCLUDE REGEX /tests/support/ui/)
set(panels_support ${ui_support})
list(FILTER ui_support EXCLUDE REGEX /ui/GameUi)
list(FILTER panels_support INCLUDE REGEX /ui/GameUi)
list(FILTER game_support INCLUDE REGEX /tests/support/game/)
set(battle_support ${game_support})
list(FILTER game_support EXCLUDE REGEX /game/Battle)
list(FILTER battle_support INCLUDE REGEX /game/Battle)
add_support(test_support ${support})
add_support(test_support_ui ${ui_support})
add_support(test_support_archive ${game_support})
add_support(test_support_battle ${battle_support})
add_support(test_support_panels ${panels_support})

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
    # The program is linked after the content, so that its tests use the latest. Layers below `core` need no tables, only what the baker makes.
    set(content baked.stamp)
    if("core" IN_LIST layers)
        set(content content.stamp)
    endif()
    set_target_properties(${program} PROPERTIES LINK_DEPENDS ${CMAKE_BINARY_DIR}/${content})
    target_link_libraries(${program} PRIVATE test_support)
    if("ui/framework" IN_LIST layers)
        target_link_libraries(${program} PRIVATE test_support_ui)
    endif()
    foreach(floor archive battle)
        if(${floor} IN_LIST layers)
            target_link_libraries(${program} PRIVATE test_support_${floor})
        endif()
    endforeach()

    if("ui/game" IN_LIST layers)
        target_link_libraries(${program} PRIVATE test_support_panels)
    endif()

    if("platform" IN_LIST layers)
        add_dependencies(${program} server)  # the real server, which `LocalServer` starts
    endif()

    set(filter "*")
    if(VANTOREL_SANITISE)
        set(filter "${SANITISED_${name}}")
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
if(TARGET levels_tests)
    # These tests write levels and buffs of their own.
    target_sources(levels_tests PRIVATE tools/scribe/Levels.cpp tools/scribe/Buffs.cpp tools/scribe/Growth.cpp)
endif()

# Programs that belong to the tests: drive plays the real game or a sample by a script, samples shows one behaviour in each scene, and bench
# measures time and memory.
find_sources(scenes tests/samples/scenes/*.cpp tests/support/ui/UiStage.cpp)
add_library(sample_scenes OBJECT EXCLUDE_FROM_ALL ${scenes})
use_libraries(sample_scenes)
target_include_directories(sample_scenes PRIVATE ${CMAKE_SOURCE_DIR}/tests)
add_program(drive tests/drive/*.cpp tests/support/game/LocalServer.cpp)
add_dependencies(drive server)
add_program(samples tests/samples/main.cpp tests/support/KeptPicture.cpp)
foreach(program drive samples)
    target_include_directories(${program} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${program} PRIVATE sample_scenes)
endforeach()
add_program(bench tests/bench/*.cpp tests/support/game/LocalServer.cpp)
if(TARGET bench)
    add_dependencies(bench server)
    target_include_directories(bench PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(bench PRIVATE PkgConfig::BENCHMARK sample_scenes)
endif()
foreach(program drive samples bench)
    if(TARGET ${program})
        set_target_properties(${program} PROPERTIES LINK_DEPENDS ${CMAKE_BINARY_DIR}/content.stamp)  # linked after the content, to use the latest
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
    set_tests_properties(broken_table PROPERTIES PASS_REGULAR_EXPRESSION "tables/tasks.json: Daily.1 Nap.do: nothing counts \"Yawn_All\"")
    # Compares a page of all that the interface can draw with the kept picture.
    add_test(NAME drawables COMMAND samples drawables --compare ${CMAKE_SOURCE_DIR}/tests/images)
    # Plays a battle of each level. It may be lost, but must not get stuck.
    add_test(NAME playtest COMMAND playtest --all --battles 1)
    # Checks that a battle depends on its seed alone: not on the battle before, nor on how many run at the same time.
    add_test(NAME playtest_repeats COMMAND playtest MainLine_3_1 --battles 4 --jobs 1 --twice)
    set_tests_properties(playtest playtest_repeats PROPERTIES TIMEOUT 300 PROCESSORS 4)
endif()
