#include "panels/meta/LevelStart.h"

#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "battle/BattleOffer.h"
#include "battle/GameManager.h"
#include "core/PanelPort.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"

namespace Vantorel {

int LevelStart::Price(LevelType type) { return Tb::Inst().Global.GetVitalityConsume(type); }

bool LevelStart::CanPay(LevelType type) { return SceneController::IsChangingScene() || ItemUtil::IsEnough(ItemType::Vitality, Price(type)); }

bool LevelStart::Pay(LevelType type) {
    int price = Price(type);
    if (!ItemUtil::IsEnough(ItemType::Vitality, price)) {
        UIManager::Instance()->OpenUI(GUIConst::VITALITY_PANEL);
        return false;
    }
    if (price > 0) ItemUtil::Use(ItemType::Vitality, price);
    return true;
}

bool LevelStart::Enter(LevelType type, int index) {
    bool exists = index >= 0 && index < static_cast<int>(SceneController::GetLevels(type).size());
    // A new battle replaces the unfinished one, so it can't begin before the player has answered whether he wants to continue that one.
    if (!exists || SceneController::IsChangingScene() || BattleOffer::IsDue() || !Pay(type)) return false;
    SceneController::SelectLevel(type, index);
    if (!GameManager::Instance()) {
        SceneController::LoadSceneForName("DemoScene", 0.5f);
        return true;
    }
    for (const char* panel : {GUIConst::PLAY_PANEL, GUIConst::CHOOSE_PANEL})  // they cover the running battle, which the new one replaces
        PanelPort::Get().CloseUI(panel);
    GameManager::Instance()->InitAllInstance();
    return true;
}

}  // namespace Vantorel
