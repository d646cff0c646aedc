// AT_START: evaluates an expression before main() begins. For registering something in a .cpp file:
//
//     AT_START = engine::RegisterReset([] { registry.clear(); });
//
// The expression must give a bool.
#pragma once

// The names are made with __COUNTER__, because line numbers could repeat: several source files may be compiled as one.
#define AT_START_JOIN(a, b) a##b
#define AT_START_NAME(number) AT_START_JOIN(atStart, number)
#define AT_START [[maybe_unused]] static const bool AT_START_NAME(__COUNTER__)
