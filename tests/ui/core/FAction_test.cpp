#include "ui/core/FAction.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace Lumora {
namespace {

using ::testing::ElementsAre;

struct Listening : engine::Handled {
    Listening(std::string& heard, char name) : heard(heard), name(name) {}
    void Hear(int value) { heard += name + std::to_string(value); }
    void HearItem(int value, const std::string& item) { heard += name + std::to_string(value) + item; }
    std::string& heard;
    char name;
};

struct FActionTest : ::testing::Test {
    std::string Raise(int value) {
        heard.clear();
        slot.Invoke(value);
        return heard;
    }
    std::string heard;
    Listening a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'};
    FAction<int> slot;
};

TEST_F(FActionTest, ListenersKeepTheirOrderAndAreThereOnce) {
    EXPECT_FALSE(slot.IsValid());
    EXPECT_EQ(Raise(0), "");
    slot.AddListener(&a, &Listening::Hear);
    slot.AddListener(&b, &Listening::Hear);
    const FAction<int> before = slot;
    slot.AddListener(&a, &Listening::Hear);
    slot.RemoveListener(&c, &Listening::Hear);
    EXPECT_EQ(Raise(1), "b1a1");
    heard.clear();
    before.Invoke(2);
    EXPECT_EQ(heard, "a2b2") << "a copy has its own listeners";
    slot.RemoveListener(&b, &Listening::Hear);
    slot.RemoveListener(&a, &Listening::Hear);
    EXPECT_FALSE(slot.IsValid());
}

int calls = 0;
void CountCall(int) { ++calls; }

TEST_F(FActionTest, AFunctionWithoutAnOwnerIsThereOnceAndCanBeRemoved) {
    slot.AddListener(&CountCall);
    slot.AddListener(&CountCall);
    slot.Invoke(1);
    EXPECT_EQ(calls, 1);
    slot.RemoveListener(&CountCall);
    EXPECT_FALSE(slot.IsValid());
}

TEST_F(FActionTest, TheParameterListenerComesFirstAndReplacesWhatWasThere) {
    slot.AddListener(&a, &Listening::Hear);
    slot.SetListener(&b, &Listening::HearItem, "x");
    slot.AddListener(&c, &Listening::Hear);
    EXPECT_EQ(Raise(1), "b1xc1");
    slot.SetListener(&b, &Listening::HearItem, "y");
    EXPECT_EQ(Raise(1), "b1y");
    slot.SetListener(&c, &Listening::Hear);
    EXPECT_EQ(Raise(1), "c1");
}

TEST_F(FActionTest, ChangesDuringACallCountFromTheNextOneUnlessTheParameterListenerMadeThem) {
    slot.SetListener(&a, [&](int, int) { slot.AddListener(&b, &Listening::Hear); }, 0);
    EXPECT_EQ(Raise(1), "b1");

    slot.ClearListener();
    FAction<int>::Listener once = [&](int) {
        slot.RemoveListener(once);
        slot.AddListener(&c, &Listening::Hear);
    };
    slot.AddListener(once);
    slot.AddListener(&b, &Listening::Hear);
    EXPECT_EQ(Raise(1), "b1");
    EXPECT_EQ(Raise(2), "b2c2");
}

TEST_F(FActionTest, AFailureReachesTheRaiserAndLeavesTheSlotAsItWas) {
    bool fails = true;
    slot.AddListener([&](int) {
        if (fails) throw std::runtime_error("broken");
    });
    slot.AddListener(&a, &Listening::Hear);
    EXPECT_THROW(Raise(1), std::runtime_error);
    EXPECT_EQ(heard, "");
    fails = false;
    EXPECT_EQ(Raise(2), "a2");
}

TEST_F(FActionTest, ListenersOfTheDeadAreSilentAndCanBeCleared) {
    {
        Listening dead(heard, 'd');
        slot.AddListener(&dead, &Listening::Hear);
    }
    slot.AddListener(&a, &Listening::Hear);
    slot.AddListener(&b, &Listening::Hear);
    EXPECT_EQ(Raise(1), "a1b1");
    std::vector<const engine::Handled*> asked;
    slot.ClearInvalidListener([&](const engine::Handled* owner) { return asked.push_back(owner), owner != &a; });
    EXPECT_THAT(asked, ElementsAre(&a, &b));
    EXPECT_EQ(Raise(2), "b2");
}

}  // namespace
}  // namespace Lumora
