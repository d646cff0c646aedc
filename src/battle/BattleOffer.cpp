#include "battle/BattleOffer.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "battle/GameData.h"
#include "core/Language.h"
#include "engine/base/Statics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(BattleOffer)

static bool hasAsked = false;
AT_START = engine::RegisterReset([] { hasAsked = false; });

void BattleOffer::OnFirstFrame() {
    if (!std::exchange(hasAsked, true)) Start(Ask());
}

engine::Routine BattleOffer::Ask() {
    constexpr const char* BOX = PanelIds::CHECK_BOX;
    // The battle may be another account's: the login will tell. A server that is away keeps nobody waiting.
    constexpr double PATIENCE = 1;
    auto isLoggingIn = [end = engine::Time::Real() + PATIENCE] { return ArchiveUtil::Ownership() == 0 && engine::Time::Real() < end; };
    auto isBusy = [] {  // one question after the other, and none over what has just opened
        return SceneController::IsChangingScene() || PanelPort::Get().HasUIIns(BOX) || PanelPort::Get().HasUIIns(PanelIds::CHIP_UNBOX_PANEL);
    };
    do co_await engine::NextFrame();
    while (isLoggingIn() || isBusy());
    if (!GameData::Load()) co_return;
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = "battle_left";
    question->confirmText = "pause_continue";
    question->cancelText = Language::No;
    question->onConfirm = &GameUtil::Resume;
    question->onCancel = &ArchiveUtil::ClearGameData;
    static_cast<void>(PanelPort::Get().OpenUI(BOX, std::move(question)));  // unasked, the battle is kept for the next start
}

}  // namespace Vantorel
