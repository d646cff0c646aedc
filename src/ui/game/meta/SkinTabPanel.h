// The character's tab: its attack, health and critical rate, and one of three panels that change them: skins, chips and the circuit board.
//
// When the player turns to another of the three, the last one stays open, hidden, until the tab closes.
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
    engine::Ref<Lumora::UWidget> content;  ///< parent of the panels for skins, chips and the circuit board

    void SwitchTab(SkinTabType tab);
    int Index() const { return index_; }
    /// Updates the texts that show the character's attack, health and critical rate.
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

    /// Returns the tab to open first: that of a running introduction, else `SceneController::skinTab` if it is unlocked, else the first unlocked one.
    SkinTabType FirstTab() const;
    void OnPageChanged(const std::string& controller, int page);
    void Select(int tab);

    int index_ = -1;
    bool hasInit_ = false;
};

}  // namespace Vantorel
