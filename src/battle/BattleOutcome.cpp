// How a battle ends: what it pays, what the player is shown, and what comes next.

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/LevelCatalogue.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/BallManager.h"
#include "battle/ChapterEndings.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/MessageControl.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/LevelManager.h"
#include "core/PlatformPort.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"
#include "engine/system/Probe.h"

namespace Vantorel {

namespace {

/// Closes the question whether to leave the battle, if it is open: the battle is over.
void WithdrawQuestion() { PanelPort::Get().CloseUI(PanelIds::CHECK_BOX); }

bool OpenResult(GameAccountMode mode) {
    WithdrawQuestion();
    return PanelPort::Get().OpenUI(PanelIds::ACCOUNT_PANEL, std::make_shared<GameAccountInfo>(mode));
}

/// Returns what the player gets on top of a victory's rewards for watching an advert.
ItemGroup AdvertReward(const LevelNumber& level, int stars) {
    ItemGroup reward;
    switch (level.type()) {
        case LevelType::MainLine:
            if (ArchiveUtil::LevelVictoryCount(level.name) == 0) reward.Add(ItemType::Diamond, 100);
            break;
        case LevelType::Bonus:
        case LevelType::Endless: reward.Add(ItemType::Diamond, 50); break;
        case LevelType::Challenge:
            if (ArchiveUtil::LevelStarsCount(level.name) <= 1 && stars > 1) reward.Add(ItemType::Diamond, 50);
            break;
    }
    return reward;
}

/// Sends the score to the rankings, after a victory and after a defeat. Only challenges and endless runs have rankings.
void ReportScore(const LevelNumber& level, int rounds) {
    if (level.type() != LevelType::Challenge && level.type() != LevelType::Endless) return;
    int score = level.type() == LevelType::Endless ? rounds : ArchiveUtil::TotalLevelStar(level.type());
    PlatformPort::Get().UpdateRankData(level.type(), score, GameUtil::GetUtcSecondTimestamp());
}

}  // namespace

AT_START = engine::RegisterProbe("outcome", [] {
    auto* game = GameManager::Instance();
    return std::string(!game ? "" : game->isVictory() ? "won" : game->isDead() ? "lost" : "open");
});

// --- Victory ---

namespace {
EventRecord::WonWith MeansOfVictory() {
    const auto& means = StatisticsManager::Instance()->CurrentLevel().character;
    if (means.UsedAnyProp()) return EventRecord::WonWith::Props;
    return means.evolutionCnt > 0 ? EventRecord::WonWith::SkillsAlone : EventRecord::WonWith::BallsAlone;
}
}  // namespace

void GameManager::GameVictory() {
    if (isVictory_ || isDead_) return;
    isVictory_ = true;
    const LevelNumber& level = SceneController::CurrentLevel();
    ArchiveUtil::SaveTogether([&] {
        CoinManager::Instance()->Pay();
        VictorySettlement();
        ArchiveUtil::LevelVictory(level.name);
        LevelManager::Instance()->UpdateMaxLevel();
        EventRecord::OnLevelVictory(level, MeansOfVictory());
        EventRecord::FinishGameTime(level, engine::Time::Now() - startTime_);
    });
    ArchiveUtil::ClearGameData();
    PlatformPort::Get().LogBattleFinish(GameState::Victory);
    LevelManager::Instance()->LogAfLevel("section");

    MessageControl::Instance()->CloseChooseSkillMenu();
    WithdrawQuestion();
    Start(VictoryShow());
}

void GameManager::VictorySettlement() {
    const LevelNumber& level = SceneController::CurrentLevel();
    bool isChallenge = level.type() == LevelType::Challenge, isUnhurt = Character::Instance()->PlayerHealth() == Character::maxPlayerHealth;
    int index = SceneController::CurrentLevelIndex(), earned = isChallenge ? BrickManager::Instance()->bossDeadCount + isUnhurt : 3;
    rewards = isChallenge ? SubLevel::SubLevelUtil::GetStarRewards(index, level, earned) : SubLevel::SubLevelUtil::GetVictoryRewards(index, level);
    rewards.Get("Get");
    adReward = AdvertReward(level, earned);
    SaveStars(earned);
}

void GameManager::SaveStars(int count) {
    const LevelNumber& level = SceneController::CurrentLevel();
    stars = count;
    ArchiveUtil::LevelStars(level.type(), level.name, count);
    EventRecord::OnLevelStar(level, count);
    ReportScore(level, currentRounds_);
}

engine::Routine GameManager::VictoryShow() {
    LevelManager::Instance()->StopMusic(1);  // the result panel has music of its own
    while (deathShows.n() > 0) co_await engine::NextFrame();  // balls that flew home in slow motion would draw the eye away from the dying boss
    BallManager::Instance()->CollectAllBalls();
    CoinManager::Instance()->CollectCoins();
    co_await engine::Seconds(0.5f);
    BrickManager::Instance()->ClearBricksAni();
    co_await engine::Seconds(0.5f);
    if (OpenResult(GameAccountMode::Victory)) co_return;
    co_await engine::Seconds(1.5f);
    AfterVictory();
}

void GameManager::AfterVictory() {
    ClearScene();
    auto* levels = LevelManager::Instance();
    if (!levels->IsInSubLevel()) {
        if (levels->CurrentLevel() == 3 && gameMode == GameMode::NormalMode && SaveUtil::HasKey(SaveConst::keyVictoryCount))
            SaveUtil::SetInt(SaveConst::keyVictoryCount, SaveUtil::GetInt(SaveConst::keyVictoryCount) + 1);
        Start(PlayChapterEnding(levels->CurrentLevel()));
        return;
    }
    if (SceneController::CurrentLevelType() != LevelType::MainLine) return GameUtil::BackToMenu();
    levels->PlayMusic();
    NextLevelInherit();
    levels->NextLevel();
    if (!PanelPort::Get().OpenUI(PanelIds::CHOOSE_PANEL, std::make_shared<ChoosePanelInfo>(true))) InitAllInstance();
}

void GameManager::DoNextLevel() {
    NextLevelInherit();
    LevelManager::Instance()->NextLevel();
    InitAllInstance();
}

void GameManager::NextLevelInherit() {
    if (LevelManager::Instance()->IsInSubLevel()) return;
    const InheritMaker& inherit = DataManager::global().inherit;
    if (inherit.ballCount) BallManager::Instance()->NextLevelInherit();
    if (inherit.skill) Rogue::RogueManager::Instance()->NextLevelInherit();
    if (inherit.hp) Character::Instance()->initialPlayerHealth = Character::Instance()->PlayerHealth();
}

// --- Defeat ---

void GameManager::GameOver() {
    if (isVictory_ || isDead_ || reviveOffer_) return;
    if (!hasRevive) {
        reviveOffer_ = BrickManager::Instance()->remainEvent.Take();
        Start(OfferRevival());
        return;
    }
    isDead_ = true;
    LevelManager::Instance()->StopMusic();
    ArchiveUtil::ClearGameData();  // a lost battle can't be continued
    MessageControl::Instance()->CloseChooseSkillMenu();
    ArchiveUtil::SaveTogether([this] {
        FailSettlement();
        EventRecord::OnLevelFail(SceneController::CurrentLevel());
    });
    PlatformPort::Get().LogBattleFinish(GameState::Fail);
    bool isEndless = SceneController::CurrentLevelType() == LevelType::Endless;
    if (!OpenResult(isEndless ? GameAccountMode::Victory : GameAccountMode::Fail)) DoAfterTime([] { GameUtil::Restart(); }, 1.5f);
}

engine::Routine GameManager::OfferRevival() {
    PanelPort::Get().Tell(PanelIds::GAME_TISHI_PANEL, PanelRequest::Hide);  // "So many toys!" is of no use to a player who has just lost
    while (!IsFieldQuiet(1)) co_await engine::NextFrame();
    if (isVictory_) co_return;  // work that was still pending has won the battle
    if (OpenResult(GameAccountMode::Revive)) co_return;
    co_await engine::NextFrame();  // without the panel the offer counts as declined; a frame later, for the field may be moving right now
    DeclineRevive();
}

void GameManager::DeclineRevive() {
    hasRevive = true;
    reviveOffer_ = nullptr;
    GameOver();
}

void GameManager::FailSettlement() {
    const LevelNumber& level = SceneController::CurrentLevel();
    const SubLevel::SubLevelLayoutConfig& layout = LevelManager::Instance()->SubLevelConfig();
    float length = static_cast<float>(layout.levelLength);
    float progress = length > 0 ? engine::Clamp01(static_cast<float>(currentRounds_) / length) : 0;
    int bosses = BrickManager::Instance()->bossDeadCount;
    rewards = level.type() == LevelType::Challenge ? SubLevel::SubLevelUtil::GetStarRewards(SceneController::CurrentLevelIndex(), level, bosses)
                                                   : SubLevel::SubLevelUtil::GetFailRewards(level, progress, layout.run.endlessGroupCntRT);
    rewards.Get("Get");
    SaveStars(level.type() == LevelType::Challenge ? bosses : level.type() == LevelType::Endless ? 1 + std::min(bosses, 2) : 0);
}

void GameManager::Revive() {
    SetPaused(false);
    EventRecord::OnLevelRevive(SceneController::CurrentLevel());
    Character::Instance()->Revive();
    hasRevive = StateMachine::Instance()->isJustRevived = true;
    BrickManager::Instance()->LiftVictoryBricks();
    BrickManager::Instance()->FreezeLastRow();
    reviveOffer_ = nullptr;
    // Gifts and stars of the new row usually enter at the end of the turn. The saved battle continues after that, so they would be missing in it.
    BrickManager::Instance()->CreateSurpriseBrick();
    BrickManager::Instance()->CreateStarBrick();
    ArchiveUtil::SaveGameData();  // the revive was paid for: it is saved immediately, not only when the next turn begins
}

// --- Leaving the battle ---

void GameManager::Leave() {
    // Stops everything until the scene is unloaded: while the screen fades out, no turn goes on, and nothing is won or saved.
    StateMachine::Instance()->SetEnabled(false);
    StopRoutines();  // else the offer to revive, which waits until the field has settled, would open when the field is cleared
    SetPaused(true);
    ClearScene();
}

}  // namespace Vantorel
