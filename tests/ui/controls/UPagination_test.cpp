#include "ui/controls/UPagination.h"

#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"

using namespace Lumora;

namespace {

/// A pagination with buttons 50 wide, within a component that has a controller "tab" with three pages.
class PaginationTest : public test::UiTest {
protected:
    PaginationTest() {
        const std::string touch =
            R"("children": [ { "name": "Touch", "rect": { "size": [50, 50] }, "components": { "URayBox": { "visibility": "Visible" } } } ])";
        panel_ = &MakeWidget<UComponent>(
            R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "tab", "pages": ["a", "b", "c"] } ] } },
            "children": [ { "name": "Pages", "rect": { "size": [600, 50] }, "components": { "UPagination": { "subBtn": "Less", "addBtn": "More",
                "templateTool": { "rawItems": [ { "inside": "../Dot" } ] } } }, "children": [
                { "name": "Less", "rect": { "position": [0, 200] }, "components": { "UButton": {} } }, { "name": "More", "rect": { "position": [0, 200] }, "components": { "UButton": {} } } ] },
              { "name": "Dot", "active": false, "rect": { "size": [50, 50] }, "components": { "UButton": { "visibility": "Visible" } }, )" +
            touch + " } ] }");
        pages = panel_->GetChildWithPath<UPagination>("Pages");
        pages->onRenderItem.AddListener(engine::Callback<UButton*, int>([this](UButton* button, int page) { buttons_[page] = button; }));
        pages->onPageChanged.AddListener(engine::Callback<int>([this](int page) { heard_.push_back(page); }));
        Step(2);
    }
    std::pair<int, int> Window() const { return {pages->CurStart(), pages->CurEnd()}; }

    Ref<UComponent> panel_;
    Ref<UPagination> pages;
    std::map<int, Ref<UButton>> buttons_;  ///< by page: the button that showed it last
    std::vector<int> heard_;
};

TEST_F(PaginationTest, TheWindowOfPagesStaysFullAtBothEnds) {
    struct Case {
        int current, showSize;
        std::pair<int, int> window;
    };
    for (const Case& one : {Case{0, 5, {0, 4}}, {5, 5, {3, 7}}, {9, 5, {5, 9}}, {5, 4, {4, 7}}, {5, 20, {0, 9}}}) {
        pages->SetValueWithParams(one.current, one.showSize, 10, false);
        EXPECT_EQ(Window(), one.window) << one.current << " of " << one.showSize;
    }
    EXPECT_TRUE(heard_.empty());
    pages->SetValueWithParams(0, 0, 0, false);
    EXPECT_EQ(pages->TotalSize(), 1);
    EXPECT_EQ(Window(), std::pair(0, 0));
    EXPECT_FALSE(pages->SubBtn()->Interactable() || pages->AddBtn()->Interactable());
}

TEST_F(PaginationTest, AButtonTurnsToItsPageAndStandsForAnotherOneInItsOwnClick) {
    Ref<UButton> tapped = buttons_[4];
    Tap(*tapped);
    EXPECT_EQ(pages->Current(), 4);
    EXPECT_EQ(heard_, std::vector{4});
    EXPECT_EQ(Window(), std::pair(2, 6));
    EXPECT_EQ(tapped, buttons_[6]) << "used again";
    EXPECT_FALSE(tapped->IsSelected());
    EXPECT_TRUE(buttons_[4]->IsSelected());
    Step();
    EXPECT_NEAR(buttons_[3]->Position().x - buttons_[2]->Position().x, 50, 0.01f);
}

TEST_F(PaginationTest, ItGoesWithItsController) {
    pages->SetTotalSize(3);
    pages->SetTabControllerName("tab");
    pages->SetCurrent(2);
    EXPECT_EQ(panel_->CurrentPage("tab"), 2);
    panel_->TryChangePage("tab", 1);
    EXPECT_EQ(pages->Current(), 1);
    EXPECT_EQ(heard_, (std::vector{2, 1}));
    pages->SetTotalSize(1);
    EXPECT_EQ(panel_->CurrentPage("tab"), 0) << "its page is gone";
    EXPECT_EQ(heard_, (std::vector{2, 1, 0}));
}

TEST_F(PaginationTest, ItTurnsItsControllerOnlyOnceItHasStarted) {
    panel_->TryChangePage("tab", 1);
    auto& late = MakeWidget<UPagination>(R"({ "rect": {}, "components": { "UPagination": { "tabControllerName": "tab", "totalSize": 3 } } })",
                                         &panel_->GetObject());
    late.SetCurrent(2);
    EXPECT_EQ(panel_->CurrentPage("tab"), 1);
    Step();
    EXPECT_EQ(late.Current(), 1);
}

TEST_F(PaginationTest, ItTurnsItsPagesByItselfWhileItShows) {
    pages->SetTotalSize(3);
    pages->SetDuration(0.5f);
    pages->SetAutoPagination(true);
    Run(1.9f);
    EXPECT_TRUE(heard_.empty()) << "half a second is too short to be taken";
    Run(4.2f);
    EXPECT_EQ(heard_, (std::vector{1, 2, 0}));
    pages->SetActive(false);
    Run(3);
    pages->SetCurrent(1);
    EXPECT_FALSE(buttons_[1]->IsSelected());
    pages->SetActive(true);
    EXPECT_TRUE(buttons_[1]->IsSelected()) << "what changed meanwhile shows now";
    EXPECT_EQ(heard_.size(), 4u);
}

}  // namespace
