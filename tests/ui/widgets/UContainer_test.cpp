#include "ui/widgets/UContainer.h"

#include "support/ui/LateLoader.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/widgets/UTabRect.h"

using namespace Lumora;

namespace {

class AddressTest : public test::UiTest {
protected:
    AddressTest() {
        Lumora::ULoader::SetLoader(loader_);
        for (const char* url : {"a", "b", "c"}) loader_->Offer(url);
    }
    ~AddressTest() override {
        Lumora::ULoader::SetLoader(nullptr);
        EndEngine();  // before the templates go
    }
    std::shared_ptr<test::LateLoader> loader_ = std::make_shared<test::LateLoader>();
};

std::string NameOf(const UWidget* widget) { return widget ? widget->GetObject().Name() : "-"; }

TEST_F(AddressTest, TheLastAddressWins) {
    auto& container = MakeWidget<UContainer>(R"({ "rect": { "size": [300, 200] }, "components": { "UContainer": { "defaultUrl": "c" } } })");
    Step();
    loader_->Arrive();
    EXPECT_EQ(NameOf(container.Content()), "c");

    std::vector<std::string> told;
    auto tell = [&](UWidget* content) { told.push_back(NameOf(content)); };
    container.SetUrlWithCallback("a", tell);
    container.SetUrlWithCallback("b", tell);
    EXPECT_EQ(NameOf(container.Content()), "c");  // the old content stays until the new one has come
    loader_->Arrive();
    EXPECT_EQ(told, std::vector<std::string>{"b"});
    EXPECT_EQ(container.GetObject().Children().size(), 1u);
    EXPECT_EQ(container.Content()->RectSize(), engine::Vector2(300, 200));
    EXPECT_EQ(loader_->unloaded, std::vector<std::string>{"c"});

    container.SetUrlWithCallback("b", tell);
    EXPECT_EQ(loader_->PendingCount(), 0u);
    container.SetUrlWithCallback("nowhere", tell);
    loader_->Arrive();
    EXPECT_EQ(told, (std::vector<std::string>{"b", "b", "-"}));
    container.keepContentSize = true;
    container.SetUrl("a");
    loader_->Arrive();
    EXPECT_EQ(container.Content()->RectSize(), engine::Vector2(10, 20));
    container.DestroySafely();
    Step();
    EXPECT_EQ(loader_->unloaded, (std::vector<std::string>{"c", "b", "nowhere", "a"}));
}

/// A page that sends the player to another one as soon as it is shown, or when it is hidden.
class Signpost final : public UWidget {
public:
    static inline std::string goal, goalAfterwards;

private:
    void OnEnableInRuntime() override {
        UWidget::OnEnableInRuntime();
        SendTo(goal);
    }
    void OnDisableInRuntime() override {
        UWidget::OnDisableInRuntime();
        SendTo(goalAfterwards);
    }
    void SendTo(const std::string& url) {
        if (auto* container = dynamic_cast<UContainer*>(ParentWidget()); container && !url.empty()) container->SetUrl(url);
    }
};
REGISTER_COMPONENT(Signpost)

TEST_F(AddressTest, NewAndOldContentCanAskForAnotherAddress) {
    loader_->templates["b"] = engine::ParseTemplate(R"({ "name": "b", "rect": {}, "components": { "Signpost": {} } })", "b");
    Signpost::goalAfterwards.clear();
    for (const char* isSync : {"true", "false"})
        for (const char* goal : {"a", "c"}) {
            Signpost::goal = goal;
            auto& container =
                MakeWidget<UContainer>(std::string(R"({ "rect": {}, "components": { "UContainer": { "forceSyncLoad": )") + isSync + " } } }");
            for (const char* url : {"a", "b"}) {
                container.SetUrl(url);
                loader_->Arrive();
            }
            loader_->Arrive();
            EXPECT_EQ(NameOf(container.Content()), goal);
            Step();
            EXPECT_EQ(container.GetObject().Children().size(), 1u);
        }

    Signpost::goal.clear();
    Signpost::goalAfterwards = "c";
    auto& container = MakeWidget<UContainer>(R"({ "rect": {}, "components": { "UContainer": { "forceSyncLoad": true } } })");
    container.SetUrl("b");
    container.SetUrlWithCallback("a", [](UWidget*) { ADD_FAILURE() << "the old content has sent the player elsewhere"; });
    EXPECT_EQ(NameOf(container.Content()), "c");
}

TEST_F(AddressTest, AnEmptyAddressIsNotExchanged) {
    UContainer::onGradeUrl = [](const std::string& url) { return url == "a" ? "b" : "c"; };
    auto& container = MakeWidget<UContainer>(R"({ "rect": {}, "components": { "UContainer": { "defaultUrl": "a" } } })");
    Step();
    loader_->Arrive();
    EXPECT_EQ(NameOf(container.Content()), "b");
    container.SetUrl("");
    EXPECT_FALSE(container.Content());
    EXPECT_EQ(loader_->PendingCount(), 0u);
    UContainer::onGradeUrl = nullptr;
}

TEST_F(AddressTest, TabsAreLoadedWhenTheyAreChosenFirst) {
    auto& tabs = MakeWidget<UTabRect>(R"({ "rect": { "size": [300, 200] }, "components": { "UTabRect": { "tabPathList": ["a", "", "c"] } } })");
    std::vector<std::string> told;
    tabs.onTabChanged.AddListener([&](int index, UWidget* tab) { told.push_back(std::to_string(index) + NameOf(tab)); });
    auto take = [&] { return std::exchange(told, {}); };
    using Lines = std::vector<std::string>;

    tabs.Set(0);
    tabs.Set(5);  // beyond the end, which means the last tab
    EXPECT_EQ(tabs.SelectedIndex(), 2);
    loader_->Arrive();
    EXPECT_EQ(take(), Lines{"2c"});
    UWidget* first = nullptr;
    ASSERT_TRUE(tabs.TryGetTabInstance(0, first));
    EXPECT_EQ(first->Visibility(), EVisibility::Collapsed);

    tabs.Set(0);
    EXPECT_EQ(take(), Lines{"0a"});
    EXPECT_EQ(first->Visibility(), EVisibility::Visible);
    tabs.Set(1);
    tabs.Set(1);
    EXPECT_EQ(take(), Lines{"1-"});
    tabs.Set(-7);
    EXPECT_EQ(take(), Lines{"-1-"});
    EXPECT_FALSE(first->IsVisible());

    tabs.Set(2);
    tabs.ClearUnusedTabInstance();
    EXPECT_EQ(loader_->unloaded, Lines{"a"});
    EXPECT_FALSE(tabs.TryGetTabInstance(0, first));
    tabs.DestroySafely();
    Step();
    EXPECT_EQ(loader_->unloaded, (Lines{"a", "c"}));
}

TEST_F(AddressTest, AChosenTabIsToldOfWhoeverHasAskedForIt) {
    auto& tabs = MakeWidget<UTabRect>(R"({ "rect": { "size": [300, 200] }, "components": { "UTabRect": { "tabPathList": ["a", "b"] } } })");
    std::vector<std::string> told;
    tabs.onTabChanged.AddListener([&](int index, UWidget* tab) { told.push_back(std::to_string(index) + NameOf(tab)); });
    auto fill = [&](UWidget* tab) { told.push_back("fill " + NameOf(tab)); };
    tabs.ForceGetTabInstance(0, fill);  // before the player opens the tab
    tabs.Set(0);
    loader_->Arrive();
    tabs.Set(1);
    tabs.ForceGetTabInstance(1, fill);
    loader_->Arrive();
    EXPECT_EQ(told, (std::vector<std::string>{"0a", "fill a", "1b", "fill b"}));
}

/// The content of a locked tab: opens the third one instead.
class LockedTab final : public UWidget {
    void OnEnableInRuntime() override {
        UWidget::OnEnableInRuntime();
        if (auto* tabs = dynamic_cast<UTabRect*>(ParentWidget())) tabs->Set(2);
    }
};
REGISTER_COMPONENT(LockedTab)

TEST_F(AddressTest, ATabThatIsShownCanOpenAnotherOne) {
    loader_->templates["b"] = engine::ParseTemplate(R"({ "rect": {}, "components": { "LockedTab": {} } })", "b");
    auto& tabs = MakeWidget<UTabRect>(R"({ "rect": {}, "components": { "UTabRect": { "tabPathList": ["a", "b", "c"], "forceSyncLoad": true } } })");
    for (int again = 0; again < 2; ++again) {
        tabs.Set(0);
        tabs.Set(1);
        UWidget* third = nullptr;
        ASSERT_TRUE(tabs.TryGetTabInstance(2, third));
        EXPECT_TRUE(third->IsVisible()) << again;
    }
}

TEST_F(AddressTest, TabsFollowTheControllerAroundThem) {
    auto& panel = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "tab", "pages": ["x", "y"], "savedIndex": 1 } ] } },
        "children": [ { "name": "Tabs", "rect": {}, "components": { "UTabRect": { "tabPathList": ["a", "b"], "fastMode": false, "forceSyncLoad": true, "tabControllerName": "tab" } } } ] })");
    auto& tabs = *panel.GetChildWithPath<UTabRect>("Tabs");
    Step();
    EXPECT_EQ(tabs.SelectedIndex(), 1);
    panel.TryChangePage("tab", 0);
    EXPECT_EQ(tabs.SelectedIndex(), 0);
    UWidget* second = nullptr;
    tabs.TryGetTabInstance(1, second);
    EXPECT_FALSE(second->GetObject().IsActiveSelf());
}

}  // namespace
