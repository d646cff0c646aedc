// The third tab of the home scene: the character's attack, health and critical rate, and below them one of three panels: skins, chips, or the circuit
// board. When the player switches to another of the three, the previous panel stays open but hidden, until the whole tab closes.
#pragma once

#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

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
    void BeforeClose() override;
    void CheckButtons() override;
    void ShowPart(int tab) override { SwitchTab(static_cast<SkinTabType>(tab)); }

private:
    struct Tab;
    static const Tab TABS[];

    /// Returns the tab to open first: the one that a running tutorial explains, else the requested one (`SceneController::skinTab`) if it is
    /// unlocked, else the first unlocked one. Also resets the request.
    SkinTabType FirstTab() const;
    void OnPageChanged(const std::string& controller, int page);
    void Select(int tab);

    int index_ = -1;
    bool hasInit_ = false;
};

}  // namespace Vantorel
