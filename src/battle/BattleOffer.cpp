#include "battle/BattleOffer.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "battle/GameData.h"
#include "engine/base/Statics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(BattleOffer)

static bool hasAsked = false, isDue = false;
AT_START = engine::RegisterReset([] { hasAsked = isDue = false; });

bool BattleOffer::IsDue() { return isDue; }

void BattleOffer::OnCreated() { isDue = !hasAsked && ArchiveUtil::LoadGameData(); }
void BattleOffer::OnDestroyed() { isDue = false; }

void BattleOffer::OnFirstFrame() {
    if (!std::exchange(hasAsked, true)) Start(WaitForAnswer());
}

engine::Routine BattleOffer::WaitForAnswer() {
    do {
        co_await Ask();
        while (PanelPort::Get().HasUIIns(PanelIds::CHECK_BOX)) co_await engine::NextFrame();
    } while (isDue);  // a player record that arrives from the server closes the question
}

engine::Routine BattleOffer::Ask() {
    // The saved battle may belong to another account, which is known after the login. If the server doesn't answer, the question comes all the
    // same.
    constexpr double PATIENCE = 1;
    constexpr float PAUSE = 0.25f;
    auto isLoggingIn = [end = engine::Time::Real() + PATIENCE] { return ArchiveUtil::Ownership() == 0 && engine::Time::Real() < end; };
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = "battle_left";
    question->confirmText = "pause_continue";
    question->cancelText = "battle_give_up";
    question->onConfirm = [] {
        isDue = false;
        GameUtil::Resume();
    };
    question->onCancel = [] {
        isDue = false;
        ArchiveUtil::ClearGameData();
    };
    do {
        do co_await engine::RealSeconds(PAUSE);
        while (isLoggingIn() || SceneController::IsChangingScene());
        isDue = GameData::Load().has_value();
        if (!isDue) co_return;
    } while (!PanelPort::Get().OpenUI(PanelIds::CHECK_BOX, question));  // refused while a new feature, a reward or a tutorial is shown
}

}  // namespace Vantorel
