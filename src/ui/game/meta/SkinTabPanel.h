// Tovik's tab: what he is worth in battle, and one of three screens that change it: looks, chips and board.
//
// The screens that were opened stay, hidden, until the tab closes.
#pragma once

#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class SkinTabPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> skin, chip, circuit;
    engine::Ref<Lumora::UText> attackText, hpText, critText;
    engine::Ref<Lumora::UWidget> content;  ///< holds the screens

    void SwitchTab(SkinTabType tab);
    int Index() const { return index_; }
    /// The numbers of now.
    void Refresh();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override;
    void BeforeClose() override;
    void CheckButtons() override;
    void ShowPart(int tab) override { SwitchTab(static_cast<SkinTabType>(tab)); }

private:
    struct Tab;
    static const Tab TABS[];

    /// The one that was asked for, or that an introduction leads to; else the first that is open.
    SkinTabType FirstTab() const;
    void OnPageChanged(const std::string& controller, int page);
    void Select(int tab);

    int index_ = -1;
    bool hasInit_ = false;
};

}  // namespace Vantorel
