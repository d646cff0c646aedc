// The pick: one of up to three buffs for the rest of the run. The player chooses a card, reads what it does, and takes it.
//
// `MessageControl` opens it and holds the turn until the pick is over. Picks that are owed follow one another, each with an offer of its own.
// The panel stays open between them, hidden.
#pragma once

#include <array>
#include <vector>

#include "core/data/BuffData.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChooseSkillPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> confirmButton;
    engine::Ref<Lumora::UText> tooltip;  ///< what the chosen buff does

    /// Makes an offer. With nothing to offer the pick is over, and it stays hidden.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// Ends the pick without a buff.
    void Hide();
    void OnRequest(PanelRequest request) override;

    const std::vector<BuffData>& Offers() const { return chooseSkills_; }
    /// Null: none yet.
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

    std::array<Option, 3> options_;
    std::vector<BuffData> chooseSkills_;  ///< as many as are shown
    int chooseIndex_ = -1;
    int64_t openedFrame_ = -1;
};

}  // namespace Vantorel
