#include "core/EventCenter.h"

#include <gtest/gtest.h>

#include "engine/base/Statics.h"

using namespace Vantorel;

namespace {

constexpr Event<int> PING{"Ping"};

struct Listener : engine::Handled {
    std::vector<int> heard;
    std::function<void()> meanwhile;
    void Hear(int value) {
        heard.push_back(value);
        if (meanwhile) meanwhile();
    }
};

struct EventCenterTest : testing::Test {
    ~EventCenterTest() override { engine::ResetStatics(); }
};

TEST_F(EventCenterTest, ChangesDuringARaiseCountFromTheNextOne) {
    Listener a, b, c;
    EventCenter::AddEventListener(PING, &a, &Listener::Hear);
    EventCenter::AddEventListener(PING, &b, &Listener::Hear);
    a.meanwhile = [&] {
        EventCenter::RemoveEventListener(PING, &b, &Listener::Hear);
        EventCenter::AddEventListener(PING, &c, &Listener::Hear);
    };
    EventCenter::EventTrigger(PING, 1);
    EXPECT_EQ(b.heard, std::vector{1});
    EXPECT_TRUE(c.heard.empty());
    a.meanwhile = nullptr;
    EventCenter::EventTrigger(PING, 2);
    EXPECT_EQ(b.heard, std::vector{1});
    EXPECT_EQ(c.heard, std::vector{2});
}

TEST_F(EventCenterTest, AListenerAddedTwiceIsCalledTwiceUntilRemovedOnce) {
    Listener a;
    EventCenter::AddEventListener(PING, &a, &Listener::Hear);
    EventCenter::AddEventListener(PING, &a, &Listener::Hear);
    EventCenter::EventTrigger(PING, 1);
    EventCenter::RemoveEventListener(PING, &a, &Listener::Hear);
    EventCenter::EventTrigger(PING, 2);
    EXPECT_EQ(a.heard, (std::vector{1, 1, 2}));
}

TEST_F(EventCenterTest, ADeadListenerIsSkippedAndDropped) {
    int calls = 0;
    auto a = std::make_unique<Listener>();
    Listener b;
    for (Listener* listener : {a.get(), &b}) {
        listener->meanwhile = [&calls] { ++calls; };
        EventCenter::AddEventListener(PING, listener, &Listener::Hear);
    }
    auto held = std::make_shared<int>();
    EventCenter::AddEventListener(PING, engine::Callback<int>(a.get(), [held](int) {}));
    a.reset();
    EventCenter::EventTrigger(PING, 1);
    EXPECT_EQ(calls, 1) << "the one behind it hears all the same";
    EventCenter::AddEventListener(PING, &b, &Listener::Hear);
    EXPECT_EQ(held.use_count(), 1) << "else the list would grow with every battle";
}

}  // namespace
