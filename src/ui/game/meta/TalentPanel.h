// The abilities: two tracks, which the player raises level by level. Each level makes a lasting buff of the character stronger.
//
// A page of the panel shows the collection of all buffs that battles offer.
#pragma once

#include <map>
#include <vector>

#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"
#include "ui/game/SmallItem.h"

namespace Vantorel {

class TalentPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UWidget> abilityPanel, buffPanel;           ///< the panel's pages: abilities, and the collection of buffs
    std::map<UpgrageType, engine::Ref<Lumora::UButton>> abilities;  ///< one button for each ability; opens the ability's popup
    engine::Ref<Lumora::UComponent> popout;
    engine::Ref<Lumora::UButton> upgradeButton, upgradeAdButton;    ///< raise the ability: for its price, or for an advert
    engine::Ref<Lumora::UText> nextText;                            ///< what the ability's next level brings
    std::vector<engine::Ref<Lumora::UText>> entries;                ///< what the ability's levels have brought so far

    /// Raises an ability by one level, without taking the price. Does nothing if the ability has reached its last level.
    void DoUpgrade(UpgrageType type);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override;
    /// `PanelRequest::Refresh` tells the panel that an ability was raised, for example for watching an advert.
    void OnRequest(PanelRequest request) override;

private:
    void SetCharacterBuffs();
    void SetAbilities();
    void InitPopout(UpgrageType type);
    void SetEntries(int curLevel);

    void OnAbilityClick(Lumora::UContent*, Lumora::FPointerEventData&, UpgrageType type);
    void OnUpgradeClick();
    void OnUpgradeAdClick();
    void OpenCollection();
    void CloseCollection();
    void ClosePopout();

    engine::Ref<Lumora::UButton> closeButton_, switchButton_, backButton_, closePopoutButton_, abilityPrefab_;
    engine::Ref<Lumora::UWidget> characterScroll_;
    engine::Ref<Lumora::UScrollRect> rogueScroll_;
    engine::Ref<Lumora::UImage> icon_;
    engine::Ref<Lumora::UText> nameText_, levelText_, entryPrefab_;
    engine::Ref<SmallItem> coin_;
    UpgrageType curType_ = UpgrageType::Normal;  ///< the ability that the popup shows
};

}  // namespace Vantorel
