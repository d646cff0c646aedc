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
    constexpr double PATIENCE = 1, FLIGHT = 1.2;
    constexpr float PAUSE = 0.25f;
    auto isLoggingIn = [end = engine::Time::Real() + PATIENCE] { return ArchiveUtil::Ownership() == 0 && engine::Time::Real() < end; };
    // One question after the other, and none over what has just opened: when its icon has left, the next feature may come.
    auto isBusy = [revealed = -FLIGHT]() mutable {
        if (PanelPort::Get().HasUIIns(PanelIds::CHIP_UNBOX_PANEL)) revealed = engine::Time::Real();
        return SceneController::IsChangingScene() || PanelPort::Get().HasUIIns(BOX) || engine::Time::Real() - revealed < FLIGHT;
    };
    auto question = std::make_shared<CheckBoxInfo>();
    question->content = "battle_left";
    question->confirmText = "pause_continue";
    question->cancelText = Language::No;
    question->onConfirm = &GameUtil::Resume;
    question->onCancel = &ArchiveUtil::ClearGameData;
    // An introduction refuses it. Asked after that: the next battle would take the place of the one that was left.
    for (bool isAsked = false; !isAsked;) {
        do co_await engine::RealSeconds(PAUSE);
        while (isLoggingIn() || isBusy());
        if (!GameData::Load()) co_return;
        isAsked = PanelPort::Get().OpenUI(BOX, question);
    }
}

}  // namespace Vantorel
