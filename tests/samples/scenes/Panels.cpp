// The game's own panels, each as it opens.
#include "Sample.h"
#include "archive/PanelInfos.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "ui/game/GUIConst.h"
#include "ui/game/UIManager.h"

using namespace Vantorel;

namespace {

void OpenPanel(const char* id, std::shared_ptr<BaseInfo> info = nullptr) {
    Tb::LoadAll();
    engine::Copy(*engine::Load<engine::Template>("core/interface"));
    if (BasePanel* panel = UIManager::Instance()->OpenUI(id)) panel->Init(std::move(info));
}

SAMPLE(pause, 0.6f) { OpenPanel(GUIConst::PAUSE_PANEL); }

SAMPLE(vitality, 0.6f) { OpenPanel(GUIConst::VITALITY_PANEL); }

SAMPLE(check_box, 0.6f) {
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = "Start this level again? What you have earned in it so far is lost.";
    question->confirmText = "Yes";
    question->cancelText = "No";
    OpenPanel(GUIConst::CHECK_BOX, question);
}

std::shared_ptr<RewardInfo> Rewards() {
    auto got = std::make_shared<RewardInfo>();
    got->rewards.resize(2);
    got->rewards[0].Add(ItemType::Coin, 12400);
    got->rewards[0].Add(ItemType::Diamond, 15);
    got->rewards[0].Add(ItemType::Vitality, 60);
    got->rewards[1].Add(ItemType::RareEgg, 1);
    got->rewards[1].Buffs = {1003};
    return got;
}
SAMPLE(reward, 1.5f) { OpenPanel(GUIConst::REWARD_PANEL, Rewards()); }
SAMPLE(reward_chest, 2.6f) {
    auto got = Rewards();
    got->isChest = true;
    got->chestType = 1;
    OpenPanel(GUIConst::REWARD_PANEL, got);
}

}  // namespace
