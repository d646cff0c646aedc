#include "ui/widgets/FPage.h"

#include "ui/core/Defines.h"
#include "ui/core/UIConfig.h"

namespace Lumora {

namespace {

FPage::Pages Numbered(int startIndex, std::initializer_list<FText> names) {
    FPage::Pages pages;
    for (FText name : names) pages.emplace_back(startIndex++, name, Defines::GetPageDesc(name));
    return pages;
}

/// Returns whether buttons have the states `highlight` (the mouse hovers over them) and `focus` (selected by keys). True for consoles, too.
bool HasMouse() { return UIConfig::Instance().interactivePlatform != EPlatform::Mobile; }

}  // namespace

FPage::Pages FPage::BaseButtonPages(int startIndex) {
    using D = Defines;
    if (HasMouse()) return Numbered(startIndex, {D::C_BTN_NORMAL, D::C_BTN_PRESSED, D::C_BTN_HIGHLIGHT, D::C_BTN_FOCUS, D::C_BTN_DISABLED});
    return Numbered(startIndex, {D::C_BTN_NORMAL, D::C_BTN_PRESSED, D::C_BTN_DISABLED});
}

FPage::Pages FPage::SelectedButtonPages(int startIndex) {
    using D = Defines;
    if (HasMouse())
        return Numbered(startIndex, {D::C_BTN_NORMAL, D::C_BTN_PRESSED, D::C_BTN_HIGHLIGHT, D::C_BTN_FOCUS, D::C_BTN_DISABLED, D::C_BTN_S_NORMAL,
                                     D::C_BTN_S_PRESSED, D::C_BTN_S_HIGHLIGHT, D::C_BTN_S_FOCUS, D::C_BTN_S_DISABLED});
    return Numbered(startIndex, {D::C_BTN_NORMAL, D::C_BTN_PRESSED, D::C_BTN_DISABLED, D::C_BTN_S_NORMAL, D::C_BTN_S_PRESSED, D::C_BTN_S_DISABLED});
}

FPage::Pages FPage::SelectedContentPages(int startIndex) {
    using D = Defines;
    if (HasMouse()) return BaseButtonPages(startIndex);
    return Numbered(startIndex, {D::C_BTN_NORMAL, D::C_BTN_PRESSED, D::C_BTN_FOCUS, D::C_BTN_DISABLED});
}

FPage::Pages FPage::ExpandPages(int startIndex) { return Numbered(startIndex, {Defines::C_EXPAND_CLOSED, Defines::C_EXPAND_OPENED}); }
FPage::Pages FPage::SortPages(int startIndex) {
    return Numbered(startIndex, {Defines::C_SORT_DEFAULT, Defines::C_SORT_FORWARD, Defines::C_SORT_REVERSE});
}
FPage::Pages FPage::ActivePages(int startIndex) { return Numbered(startIndex, {Defines::C_ACTIVE_DISABLED, Defines::C_ACTIVE_ENABLED}); }
FPage::Pages FPage::PlatformPages(int startIndex) {
    return Numbered(startIndex, {Defines::C_PLATFORM_MOBILE, Defines::C_PLATFORM_STANDALONE, Defines::C_PLATFORM_CONSOLE});
}
FPage::Pages FPage::LocalizationPages(int startIndex) {
    return Numbered(startIndex, {Defines::C_LOCALIZATION_CHINESE, Defines::C_LOCALIZATION_ENGLISH});
}
FPage::Pages FPage::RedDotPages(int startIndex) { return Numbered(startIndex, {Defines::C_REDDOT_DISABLED, Defines::C_REDDOT_ENABLED}); }
FPage::Pages FPage::DirectionPages(int startIndex) {
    return Numbered(startIndex, {Defines::C_DIRECTION_NONE, Defines::C_DIRECTION_UP, Defines::C_DIRECTION_DOWN, Defines::C_DIRECTION_LEFT,
                                 Defines::C_DIRECTION_RIGHT});
}

}  // namespace Lumora
