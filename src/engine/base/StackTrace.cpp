#include "engine/base/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/core.h>
#include <unistd.h>

#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <memory>

/// The linker defines these symbols: their addresses are where the program begins in memory, and where its code ends.
extern "C" const char __executable_start, etext;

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

namespace {

/// Writes the call stack to the console. Allocates nothing, because the heap may be damaged: another program looks up the names and lines.
void OnCrash(int crash) {
    std::signal(crash, SIG_DFL);
    constexpr int MOST = 32, CRASHED = 2;  // the first two calls are this function, and the system's code that has called it
    void* calls[MOST];
    const int count = backtrace(calls, MOST);
    char command[1024];
    int length = std::snprintf(command, sizeof command, ">&2 llvm-addr2line-19 -Cfip -e /proc/$PPID/exe --adjust-vma=%p", &__executable_start);
    bool hasAddress = false;
    for (int i = CRASHED; i < count; ++i) {
        auto call = static_cast<const char*>(calls[i]);
        if (call < &__executable_start || call >= &etext) continue;  // in a library
        // A call returns to the instruction after it, which may belong to the next line.
        length += std::snprintf(command + length, sizeof command - length, " %p", call - (i > CRASHED));
        hasAddress = true;
    }
    std::fputs("The program has crashed. The innermost function comes first:\n", stderr);
    // If a library's own thread has crashed, or a null pointer was called, no address is known: llvm-addr2line would wait for input.
    if (!hasAddress || std::system(command) != 0) backtrace_symbols_fd(calls, count, STDERR_FILENO);
    std::raise(crash);  // ends the program as if this had not run
}

/// Runs before `main` in all programs. Does nothing in those with sanitisers, which report crashes themselves.
[[gnu::constructor]] void TraceCrashes() {
    struct sigaction action{};
    if (sigaction(SIGSEGV, nullptr, &action) != 0 || action.sa_handler != SIG_DFL) return;
    void* call = nullptr;
    backtrace(&call, 1);  // the first call allocates
    static char stack[1 << 16];  // endless recursion leaves no room on the usual one
    const stack_t room{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
    sigaltstack(&room, nullptr);
    action.sa_handler = OnCrash;
    action.sa_flags = SA_ONSTACK;
    for (int crash : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(crash, &action, nullptr);
}

}  // namespace

}  // namespace engine
