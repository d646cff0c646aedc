require_clang_19()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# In programs of `dev`, a debugger also shows variables. Elsewhere line tables are enough to read a stack trace, and keep linking fast.
set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g")
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1 -DNDEBUG -fstack-protector-strong -D_FORTIFY_SOURCE=3")

add_compile_options(
    -Wall -Wextra -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Werror
    # Callbacks often don't use all their parameters, and tables leave trailing fields out.
    -Wno-unused-parameter -Wno-missing-field-initializers
    # The same results on all machines with the same kind of processor, so that a battle can be replayed from its seed.
    -ffp-contract=off
    -ffunction-sections)
add_link_options(-fuse-ld=lld -Wl,--gc-sections,-z,now)

if(VANTOREL_SANITISE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

# Most of the time goes into compiling headers. All presets but `dev` therefore compile sources in batches (CMAKE_UNITY_BUILD), and names in
# anonymous namespaces must be unique in their layer. `dev` compiles each source on its own, so that an edit is built quickly and a missing
# include is found.
set(CMAKE_UNITY_BUILD_BATCH_SIZE 12)
if(CMAKE_UNITY_BUILD)
    set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1")
    add_compile_options(-Wno-shadow)  # a name may hide one of another source in the batch
endif()

# Checkouts in different folders share what ccache has kept: paths are relative to the source folder, and the build folder's path isn't written
# into the objects. Only `dev` writes it, because editors set breakpoints by full paths. Precompiled headers would prevent the sharing, so there are
# none.
find_program(CCACHE ccache)
if(CCACHE)
    set(settings CCACHE_BASEDIR=${CMAKE_SOURCE_DIR})
    if(CMAKE_UNITY_BUILD)
        list(APPEND settings CCACHE_NOHASHDIR=1)
        add_compile_options(-fdebug-compilation-dir=.)
    endif()
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env ${settings} ${CCACHE})
endif()
