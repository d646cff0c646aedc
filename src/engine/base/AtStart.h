// What a source registers before main() begins, without inventing a name for it:
//
//     AT_START = engine::RegisterReset([] { registry.clear(); });
//
// The names are made here, because several sources may be compiled as one.
#pragma once

#define AT_START_JOIN(a, b) a##b
#define AT_START_NAME(number) AT_START_JOIN(atStart, number)
#define AT_START [[maybe_unused]] static const bool AT_START_NAME(__COUNTER__)
