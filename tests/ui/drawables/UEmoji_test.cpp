#include "ui/drawables/UEmoji.h"

#include <map>

#include "support/ui/UiTest.h"
#include "ui/core/ULoader.h"

using namespace Lumora;

namespace {

/// A loader that answers when the test calls `Answer`. Counts the loads, and records what is unloaded.
struct SlowLoader final : ULoader {
    void Load(const std::type_info&, const std::string&, const std::string& url, OnComplete<engine::Asset> onComplete) override {
        ++loads;
        pending[url] = std::move(onComplete);
    }
    void CancelLoading(const std::string&) override { pending.clear(); }
    void UnloadAsset(const std::string&, const std::string& url) override { unloaded.push_back(url); }
    void Answer() {
        for (auto& [url, onComplete] : std::exchange(pending, {})) onComplete(true, &engine::Sprite::White());
    }
    std::map<std::string, OnComplete<engine::Asset>> pending;
    std::vector<std::string> unloaded;
    int loads = 0;
};

struct UEmojiTest : test::UiTest {
    UEmojiTest() {
        ULoader::SetLoader(loader);
        Config().emojiInterval = 0.2f;
        Config().emojiDataList.resize(1);
        Config().emojiDataList[0].id = "12";
        Config().emojiDataList[0].url = "sheet";
        Config().emojiDataList[0].uvRectList = {{0, 0, 0.25f, 1}, {0.25f, 0, 0.25f, 1}, {0.5f, 0, 0.25f, 1}};
        Config().iconDataList.resize(1);
        Config().iconDataList[0].id = "Coin";
        Config().iconDataList[0].url = "coin";
        Config().Init();
        emoji = &MakeWidget<UEmoji>(R"({ "rect": {}, "components": { "UEmoji": {} } })");
    }
    ~UEmojiTest() override { ULoader::SetLoader(nullptr); }

    /// Returns the index of the frame that is drawn, which the left edge of its texture coordinates tells.
    int Frame() {
        const engine::Rect& uv = engine::Sprite::White().OuterUv();
        float left = 1;
        for (const engine::Vector4& place : emoji->CanvasRenderer()->GetMesh().uv0) left = std::min(left, (place.x - uv.x) / uv.width);
        return static_cast<int>(left * 4 + 0.5f);
    }

    std::shared_ptr<SlowLoader> loader = std::make_shared<SlowLoader>();
    UEmoji* emoji;
};

TEST_F(UEmojiTest, TheNewestRequestIsShownAndTheOldPictureGivenBack) {
    int calls = 0;
    engine::Callback<> count = [&] { ++calls; };
    emoji->SetUrlWithCallback("Coin", count);
    loader->Answer();
    EXPECT_EQ(calls, 1);
    emoji->SetUrlWithCallback("Coin", count);  // this picture is already shown
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(loader->loads, 1);

    emoji->SetUrlWithCallback("12", count);
    emoji->SetUrlWithCallback("Coins", count);  // shows the icon "Coin", too, because the name begins with it
    EXPECT_EQ(emoji->EmojiUrl(), "Coin");  // the old picture stays until the new one comes
    EXPECT_TRUE(loader->unloaded.empty());
    loader->Answer();
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(emoji->EmojiUrl(), "Coins");
    EXPECT_EQ(loader->unloaded, std::vector<std::string>{"coin"});

    emoji->SetUrlWithCallback("7", count);  // there is no emoji 7
    EXPECT_EQ(calls, 4);
    EXPECT_EQ(emoji->EmojiUrl(), "");
    EXPECT_EQ(emoji->GetSprite(), nullptr);
    EXPECT_EQ(loader->unloaded.size(), 2u);
}

TEST_F(UEmojiTest, FramesFollowEachOtherWhileItIsOn) {
    emoji->SetEmojiUrl("12");
    loader->Answer();
    Step();
    EXPECT_EQ(Frame(), 0);
    std::vector<int> seen;
    for (int i = 0; i < 6; ++i) {
        Run(0.2f);
        Step();  // what changed is drawn in the next frame
        seen.push_back(Frame());
    }
    for (size_t i = 1; i < seen.size(); ++i) EXPECT_EQ(seen[i], (seen[i - 1] + 1) % 3) << i;

    emoji->SetActive(false);
    Run(1);
    emoji->SetActive(true);
    Step();
    EXPECT_EQ(Frame(), 0);
}

}  // namespace
