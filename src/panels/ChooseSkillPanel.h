// The panel in which the player picks a buff: he selects one of up to three cards, reads what its buff does, and confirms. The buff lasts for the
// rest of the battle.
//
// `MessageControl` opens the panel, and the turn waits until the pick is over. If several picks are due, they follow one another, each with new
// cards. The panel stays open between picks, but hidden.
#pragma once

#include <array>
#include <vector>

#include "core/data/BuffData.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class ChooseSkillPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> confirmButton;
    engine::Ref<Lumora::UText> tooltip;  ///< describes the selected buff; asks the player to select a card while none is selected

    /// Shows new cards, each of which offers a buff. If there is no buff to offer, the player loses this pick, and the panel hides.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// Ends the present pick without a buff, and hides the panel. If the player has more picks left, the panel immediately opens again with new
    /// cards.
    void Hide();
    void OnRequest(PanelRequest request) override;

    const std::vector<BuffData>& Offers() const { return chooseSkills_; }
    /// Returns the buff on the selected card. Null while no card is selected.
    const BuffData* CurrentChooseSkill() const { return chooseIndex_ < 0 ? nullptr : &chooseSkills_[static_cast<size_t>(chooseIndex_)]; }

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    struct Option {
        engine::Ref<Lumora::UButton> button;
        engine::Ref<Lumora::UText> name;
        engine::Ref<Lumora::UImage> icon;
    };

    [[nodiscard]] bool SetSkills();
    void ShowOffer(const Option& option, const BuffData& offer);
    void ChooseSkill(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void Select(int index);
    void ConfirmChoose();
    void SetChooseIndex(int index);
    void End();
    engine::Routine AutoTestLog();

    engine::Ref<Lumora::UText> title_;
    std::array<Option, 3> options_;
    std::vector<BuffData> chooseSkills_;  ///< the offered buffs, one for each visible card
    int chooseIndex_ = -1;
    int64_t openedFrame_ = -1;  ///< number of the frame in which the present cards appeared; in that frame the player can't confirm a pick
};

}  // namespace Vantorel
