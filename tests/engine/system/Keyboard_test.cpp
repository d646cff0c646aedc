#include "engine/system/Keyboard.h"

#include <gtest/gtest.h>

#include "engine/system/Clipboard.h"
#include "engine/system/Input.h"
#include "engine/system/TextInput.h"

using namespace engine;

namespace {

struct KeyboardTest : testing::Test {
    KeyboardTest() {
        Input::Reset();
        Keyboard::Reset();
        TextInput::Reset();
    }
    static std::u16string TakeText() {
        std::u16string text;
        for (KeyEvent event; Keyboard::Take(event);) text += event.character ? event.character : u'.';
        return text;
    }
};

TEST_F(KeyboardTest, EventsLiveForOneFrame) {
    Keyboard::FeedKey(Key::A, true);
    Keyboard::FeedText("aé");
    KeyEvent event;
    EXPECT_FALSE(Keyboard::Take(event));
    Keyboard::Sample();
    EXPECT_TRUE(Keyboard::Take(event));
    EXPECT_EQ(event.key, Key::A);
    EXPECT_EQ(TakeText(), u"aé");

    Keyboard::FeedText("battle");
    Keyboard::Sample();
    Keyboard::Sample();
    EXPECT_EQ(TakeText(), u"") << "a field that opens later types none of it";
}

TEST_F(KeyboardTest, AKeyGoesDownOnceAndIsSeenHoweverShortItWas) {
    Keyboard::FeedKey(Key::Left, true);
    Keyboard::FeedKey(Key::Left, false);
    Keyboard::Sample();
    EXPECT_TRUE(Keyboard::IsDown(Key::Left) && Keyboard::WentDown(Key::Left));
    Keyboard::Sample();
    EXPECT_FALSE(Keyboard::IsDown(Key::Left));

    Keyboard::FeedKey(Key::Left, true);
    Keyboard::Sample();
    Keyboard::FeedKey(Key::Left, true, KeyModifiers::None, true);
    Keyboard::Sample();
    EXPECT_TRUE(Keyboard::IsDown(Key::Left) && !Keyboard::WentDown(Key::Left));
    KeyEvent event;
    EXPECT_TRUE(Keyboard::Take(event) && event.isRepeated) << "yet a field moves its caret on";
}

TEST_F(KeyboardTest, WhileTextIsComposedTheKeysBelongToTheInputMethod) {
    TextInput::SetActive(true);
    TextInput::FeedComposition("ni");
    Keyboard::FeedKey(Key::Down, true);
    Keyboard::Sample();
    EXPECT_EQ(TextInput::Composition(), u"ni");
    EXPECT_EQ(TakeText(), u".") << "only the notice that the composed text has changed";
    EXPECT_FALSE(Keyboard::WentDown(Key::Down));

    TextInput::FeedComposition("");
    Keyboard::FeedText("你");
    Keyboard::Sample();
    EXPECT_EQ(TakeText(), u".你");
}

TEST_F(KeyboardTest, MouseButtonsAreEventsInTheFrameThatPressesThem) {
    Input::FeedMouseButton(1, true);
    Input::Sample();
    Keyboard::Sample();
    KeyEvent event;
    ASSERT_TRUE(Keyboard::Take(event));
    EXPECT_EQ(event.kind, KeyEvent::Kind::MouseDown);
    EXPECT_EQ(event.key, Key::MouseRight);
}

TEST_F(KeyboardTest, WithoutAWindowTheClipboardIsOurOwn) {
    Clipboard::SetText("gold");
    EXPECT_EQ(Clipboard::Text(), "gold");
}

}  // namespace
