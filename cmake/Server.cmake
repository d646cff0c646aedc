# The game server links the layers below the battle, and libraries that the game doesn't need.
pkg_check_modules(SERVER REQUIRED IMPORTED_TARGET libevent libevent_openssl openssl sqlite3)
find_sources(sources tools/server/*.cpp)
add_executable(server ${sources})
link_layers(server engine ui core archive)
target_link_libraries(server PRIVATE PkgConfig::SERVER)
