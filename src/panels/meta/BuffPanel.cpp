#include "panels/meta/BuffPanel.h"

#include "core/data/BuffTable.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/meta/RogueBuffGroup.h"
#include "ui/core/Utils.h"

namespace Vantorel {

REGISTER_COMPONENT(BuffPanel)

namespace {

struct Line {
    const char* name;  ///< name of the filter's button in the panel's template
    Classify tags;     ///< the filter shows the buffs that have at least one of these tags
};
constexpr Line LINES[] = {{"All", BuffUtils::mainTag}, {"Ice", Classify::Ice},         {"Fire", Classify::Fire},
                          {"Wind", Classify::Wind},    {"Thunder", Classify::Thunder}, {"Laser", Classify::Laser},
                          {"Bomb", Classify::Bomb},    {"Split", Classify::Split},     {"Normal", Classify::Normal}};

}  // namespace

void BuffPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(backButton_, "CommonBackBtn");
    Bind(selectBtn, "shaixuanBtn");
    Bind(selectTitle, "shaixuanBtn/title");
    for (const Line& line : LINES) Bind(selectTab.emplace_back(), std::string("shaixuanBtn/xialakuang/") + line.name);
    Bind(rogueScroll, "scrollrect");
}

void BuffPanel::OnFirstFrame() {
    backButton_->onClick.SetListener(this, &BasePanel::OnCloseClick);
    selectBtn->onClick.SetListener(this, &BuffPanel::OnSwitchBtnClick);
    for (size_t i = 0; i < selectTab.size(); ++i) selectTab[i]->onClick.SetListener(this, &BuffPanel::OnLineClick, static_cast<int>(i));
    Refresh(0);
}

void BuffPanel::OnFrame() {
    engine::Vector2 touch;
    if (selectBtnOpen_ && Lumora::Utils::IsTouchBegan(touch) && Lumora::Utils::TakeTouchBeside(touch, {selectBtn.Get()})) OpenSelect(false);
}

void BuffPanel::OnSwitchBtnClick(Lumora::UContent*, Lumora::FPointerEventData&) { OpenSelect(!selectBtnOpen_); }
void BuffPanel::OnLineClick(Lumora::UContent*, Lumora::FPointerEventData&, int idx) { Refresh(idx); }

void BuffPanel::OpenSelect(bool isOpen) {
    selectBtnOpen_ = isOpen;
    selectBtn->TryChangePage("open", isOpen ? 1 : 0);
}

void BuffPanel::Refresh(int idx) {
    OpenSelect(false);
    if (idx == tagIdx_) return;
    tagIdx_ = idx;
    auto chosen = static_cast<size_t>(idx);
    for (size_t i = 0; i < selectTab.size(); ++i) selectTab[i]->TryChangePage("select", i == chosen ? 1 : 0, true);
    selectTitle->SetTextId(selectTab[chosen]->Title()->LocalizationId());
    rogueScroll->GoToPos({0, 0}, true);
    RogueBuffGroup::InitAll(*rogueScroll, LINES[chosen].tags);
}

}  // namespace Vantorel
