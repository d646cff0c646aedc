#include "engine/base/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/core.h>

#include <cstdint>
#include <cstdlib>
#include <memory>

namespace engine {

std::string StackTrace() {
    constexpr int MOST = 64, OWN = 1;
    void* calls[MOST];
    int count = backtrace(calls, MOST);
    std::string text;
    for (int i = OWN; i < count; ++i) {
        Dl_info place{};
        if (!dladdr(calls[i], &place) || !place.dli_fname) continue;
        std::unique_ptr<char, decltype(&std::free)> name(place.dli_sname ? abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr) : nullptr,
                                                         &std::free);
        // The offset in the file is always written: a debugger finds the function by it where the name is missing.
        auto offset = reinterpret_cast<std::uintptr_t>(calls[i]) - reinterpret_cast<std::uintptr_t>(place.dli_fbase);
        std::string_view file = place.dli_fname;
        text += fmt::format("{}+{:#x} {}\n", file.substr(file.rfind('/') + 1), offset, name ? name.get() : place.dli_sname ? place.dli_sname : "");
    }
    return text;
}

}  // namespace engine
