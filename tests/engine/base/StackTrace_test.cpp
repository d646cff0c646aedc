#include <gtest/gtest.h>

namespace {

[[gnu::noinline, clang::no_sanitize("undefined")]] int ReadAt(const volatile int* place) { return *place; }

TEST(StackTrace, ACrashNamesTheFunctionThatHasCausedIt) { EXPECT_DEATH(ReadAt(nullptr), "ReadAt.*StackTrace_test.cpp"); }

}  // namespace
