#include "ui/widgets/RedDotMgr.h"

#include "engine/canvas/RectTransform.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/widgets/IRedDot.h"

namespace Lumora {
namespace {

/// Follows a key, and records each change of its badge.
class Follower final : public UWidget, public IRedDot {
public:
    void Follow(std::string key, std::string& heard) {
        key_ = std::move(key);
        heard_ = &heard;
        RedDotMgr::RegisterWidgetForRedDot(this, key_);
    }
    const std::string& RedKey() const override { return key_; }
    const std::string& TemplateKey() const override { return kind_; }
    void SetRedDot(bool isShown) override { *heard_ += key_ + (isShown ? "+ " : "- "); }
    UComponent* RedDot() const override { return nullptr; }

private:
    std::string key_, kind_ = "dot";
    std::string* heard_ = nullptr;
};

class RedDotTest : public test::UiTest {
protected:
    Follower& Follow(const char* key) {
        auto& follower = engine::MakeObject(key, &Root()).Add<Follower>();
        follower.Follow(key, heard);
        return follower;
    }
    std::string Set(bool isShown, const char* path) {
        heard.clear();
        RedDotMgr::LuaSetRedDot(isShown, path);
        return heard;
    }
    std::string heard;
};

TEST_F(RedDotTest, BadgesClimbAndAreToldFromTheTop) {
    for (const char* key : {"C", "B", "A"}) Follow(key);
    EXPECT_EQ(heard, "C- B- A- ");
    EXPECT_EQ(Set(true, "A/B/C"), "A+ B+ C+ ");
    EXPECT_EQ(Set(true, "A/B/C"), "");
    EXPECT_EQ(Set(true, "A/B/D"), "");
    EXPECT_EQ(Set(false, "A/B/C"), "C- ");
    EXPECT_EQ(Set(true, "A/B"), "") << "a node with children follows them alone";
    EXPECT_EQ(Set(false, "A/B/D"), "A- B- ");

    RedDotMgr::onRenderRedDot.AddListener([](const auto&, const auto&, UComponent*) { RedDotMgr::LuaSetRedDot(false, "A/B/C"); });
    EXPECT_EQ(Set(true, "A/B/C"), "A+ A- B- C- B- C- ") << "hidden again while it appears";
}

TEST_F(RedDotTest, HidingMakesNoRootAndANewChildChangesNothing) {
    EXPECT_EQ(Set(false, "X/Y"), "");
    Set(true, "A");
    Set(false, "A/B");
    EXPECT_TRUE(RedDotMgr::GetRedDotIsShown("A"));
    Set(true, "A/B");
    Set(false, "A/B");
    EXPECT_FALSE(RedDotMgr::GetRedDotIsShown("A"));
    Set(true, "E//F");
    EXPECT_TRUE(RedDotMgr::GetRedDotIsShown("")) << "an empty segment is one";
}

TEST_F(RedDotTest, WhoComesLateHearsHowThingsStand) {
    Set(true, "A/C");
    std::string rendered;
    RedDotMgr::onRenderRedDot.AddListener([&](const std::string& key, const std::string& kind, UComponent*) { rendered += key + kind; });
    Follower& follower = Follow("C");
    EXPECT_EQ(heard, "C+ ");
    EXPECT_EQ(rendered, "Cdot");
    follower.Follow("C", heard);
    EXPECT_EQ(Set(false, "A/C"), "C- ") << "it is there once";
    RedDotMgr::UnRegisterWidgetForRedDot(&follower, "C");
    EXPECT_EQ(Set(true, "A/C"), "");
}

TEST_F(RedDotTest, BadgesStandWhereTheyAreConfiguredAndAreUsedAgain) {
    auto& marker = MakeWidget<UComponent>(R"({ "name": "Dot", "rect": {}, "components": { "UComponent": {} } })");
    FRedDotData corner{EHorizontalAlignment::Right, EVerticalAlignment::Bottom, {-10, 10}};
    Config().redDotInfo = {{"dot", &marker, corner}};
    EXPECT_FALSE(RedDotMgr::TryGetFromPool("star", &Root()));
    UComponent* badge = RedDotMgr::TryGetFromPool("dot", &Root());
    ASSERT_TRUE(badge);
    engine::RectTransform& rect = *badge->GetRectTransform();
    EXPECT_EQ(rect.AnchorMin(), Vector2(1, 0));
    EXPECT_EQ(rect.Pivot(), Vector2(1, 0));
    EXPECT_EQ(rect.AnchoredPosition(), Vector3(-10, 10));

    RedDotMgr::SetToPool("star", badge);
    EXPECT_EQ(badge->GetObject().Parent(), &Root());
    RedDotMgr::SetToPool("dot", badge);
    FRedDotData filling{EHorizontalAlignment::Fill, EVerticalAlignment::Fill};
    EXPECT_EQ(RedDotMgr::TryGetFromPool("dot", &Root(), &filling), badge);
    EXPECT_EQ(rect.AnchorMin(), Vector2(0, 1));
}

}  // namespace
}  // namespace Lumora
