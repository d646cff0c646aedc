#include "engine/base/Signal.h"

#include <gtest/gtest.h>

#include <memory>
#include <stdexcept>
#include <string>

using namespace engine;

namespace {

struct Listener : Handled {
    int calls = 0;
    void Hear(int by) { calls += by; }
    void Ignore(int) {}
};

TEST(Callback, EqualsWhatNamesTheSameOwnerAndOperation) {
    Listener a, b;
    Callback<int> first(&a, &Listener::Hear), lambda([](int) {});
    EXPECT_EQ(first, Callback<int>(&a, &Listener::Hear));
    EXPECT_FALSE(first == Callback<int>(&b, &Listener::Hear));
    EXPECT_FALSE(first == Callback<int>(&a, &Listener::Ignore));
    EXPECT_EQ(lambda, Callback<int>(lambda));
    EXPECT_FALSE(lambda == Callback<int>([](int) {}));
}

TEST(Callback, AFunctionWithoutAnOwnerIsCalledToo) {
    int sum = 0;
    Callback<int>(nullptr, [&](int by) { sum += by; })(3);
    EXPECT_EQ(sum, 3);
    auto owner = std::make_unique<Listener>();
    Callback<int> owned(owner.get(), [&](int by) { sum += by; });
    owner.reset();
    owned(4);
    EXPECT_EQ(sum, 3);
}

TEST(Signal, HandlersComeAndGoWhileItCalls) {
    Signal<> signal;
    std::string heard;
    Callback<> late([&] { heard += "late "; });
    Callback<> once;
    once = Callback<>([&] {
        heard += "once ";
        signal.Remove(once);
        signal.Add(late);
    });
    signal.Add(once);
    signal.Add(Callback<>([&] { heard += "always "; }));
    signal();
    EXPECT_EQ(heard, "once always ");
    signal();
    EXPECT_EQ(heard, "once always always late ");
}

TEST(Signal, ForgetsTheDeadAndSurvivesExceptions) {
    Signal<int> signal;
    auto listener = std::make_unique<Listener>();
    Listener living;
    signal.Add(listener.get(), &Listener::Hear);
    signal.Add(&living, &Listener::Hear);
    listener.reset();
    signal(2);
    EXPECT_EQ(living.calls, 2);

    Listener later;
    signal.Add(Callback<int>([](int) { throw std::runtime_error("no"); }));
    signal.Add(&later, &Listener::Hear);
    signal(1);
    EXPECT_EQ(living.calls, 3);
    EXPECT_EQ(later.calls, 1) << "called though the one before it failed";
}

}  // namespace
