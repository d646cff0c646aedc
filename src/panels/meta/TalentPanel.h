// The panel of the character's abilities: two series of upgrades, which the player buys one after the other. Each upgrade gives the character a
// lasting buff, or makes it stronger. A button opens the collection of all buffs that battles offer.
#pragma once

#include <map>
#include <vector>

#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "panels/SmallItem.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class TalentPanel final : public BasePanel {
public:
    /// The parts of the panel: the abilities, and the collection of buffs. The collection covers the abilities while it is open.
    engine::Ref<Lumora::UWidget> abilityPanel, buffPanel;
    std::map<UpgrageType, engine::Ref<Lumora::UButton>> abilities;  ///< a button for each ability, which opens the ability's popup
    engine::Ref<Lumora::UComponent> popout;
    engine::Ref<Lumora::UButton> upgradeButton,  ///< buys the ability's next level for its price
        upgradeAdButton;                         ///< gives the player the ability's next level for a watched advert
    engine::Ref<Lumora::UText> nextText;  ///< the buff that the ability's next level gives
    std::vector<engine::Ref<Lumora::UText>> entries;  ///< a line for each buff that the ability in the popup has given so far

    /// Raises an ability by one level, without taking the price. Does nothing if the ability has reached its maximum level.
    void DoUpgrade(UpgrageType type);

    void OnCreated() override;
    void OnFirstFrame() override;
    void BeforeClose() override;
    /// Handles `PanelRequest::Refresh`, which is sent when an advert has raised an ability: updates the open popup.
    void OnRequest(PanelRequest request) override;
    void CheckButtons() override { OnRequest(PanelRequest::Refresh); }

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
