#include "battle/levels/AutoPlay.h"

#include <fmt/core.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "archive/ArchiveUtil.h"
#include "archive/BattleSpeed.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/SightingLine.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/LevelBrick.h"
#include "battle/combat/BuffManager.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/TestPlan.h"
#include "core/GeometryUtil.h"
#include "core/Utils.h"
#include "core/data/BuffTable.h"
#include "core/data/DataManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Statics.h"

namespace Vantorel {

namespace {

TestPlan plan;
bool hasWonLast = false;

struct Watcher {
    bool isAuto = false;
    std::string fileName;
    engine::OrderedMap<int, AutoPlayGame::AutoPlayLog> rec;  ///< by level
} watcher;

AT_START = engine::RegisterReset([] {
    AutoTestGame::isAuto = hasWonLast = false;
    plan = {};
    watcher = {};
    battleSpeed = 1;
});

bool IsCounted(const BaseBrick* brick) { return brick->canMove && !brick->isProp(); }

}  // namespace

// --- Files ---

void WriteAutoPlayFile(const std::string& name, const std::string& text) {
    std::filesystem::create_directories(AUTO_PLAY_FOLDER);
    std::ofstream file(std::string(AUTO_PLAY_FOLDER) + name, std::ios::binary);
    if (!(file << text).flush()) engine::LogError("cannot write {}{}", AUTO_PLAY_FOLDER, name);
}

std::string AutoPlayTime() { return GameUtil::UtcSecondTimestamp2Date(GameUtil::GetUnsafeUtcSecondTimestamp()).Text("MM-dd-HH-mm-ss"); }

// --- AutoTestGame: which levels it plays ---

void AutoTestGame::SelectLevel(LevelType type, int index) {
    SceneController::SelectLevel(type, index);
    const LevelNumber& level = SceneController::CurrentLevel();
    if (type == LevelType::MainLine) ArchiveUtil::SetMaxLevel(level.majorLevel, level.subLevel);
    if (type != LevelType::MainLine || index > 0) EventRecord::EndFirstTeach();
}

void AutoTestGame::ReadExcel(const std::string& file) { plan = TestPlan::Read(file); }

void AutoTestGame::InitAutoTest() {
    constexpr float HURRY = 3;
    if (plan.IsEmpty()) return SceneController::LoadSceneForName("DemoScene", 0.5f);
    battleSpeed = HURRY;
    LoadLevel();
}

void AutoTestGame::LoadLevel() {
    if (plan.IsEmpty()) {
        if (hasWonLast) SceneController::NextLevel();
    } else if (plan.Next()) {
        aimMode = plan.Test().aimMode;
        testChooseMode = plan.Test().chooseMode;
        SelectLevel(LevelType::MainLine, plan.Level());
    } else {
        isAuto = false;
        plan = {};
        battleSpeed = 1;
        SceneController::LoadSceneForName("MenuScene", 0.5f);
        return engine::LogInfo("Test complete!");
    }
    SceneController::LoadSceneForName("DemoScene", 0.5f);
}

AutoPlayLog& AutoTestGame::CurrentLog() { return plan.CurrentLog(SceneController::CurrentLevelIndex()); }

// --- AutoTestGame: how it plays ---

/// Returns the angle of a shot straight at the boss, or else at the lowest brick.
static float StraightAngle() {
    std::vector<BaseBrick*> bricks = BrickManager::Instance()->Bricks();
    const BaseLevel* chapter = LevelManager::Instance()->CurBaseLevel();
    if (chapter && chapter->HasStageSwitched())  // the chapter's own boss isn't one of the field's bricks
        for (LevelBrick* boss : chapter->GetObject().GetAllInChildren<LevelBrick>()) bricks.push_back(boss);
    const BaseBrick* target = nullptr;
    auto rank = [](const BaseBrick* brick) { return std::pair(brick->isBoss(), brick->currRow()); };
    for (const BaseBrick* brick : bricks)
        if (!brick->isProp() && !brick->isDestroyed && (!target || rank(brick) > rank(target))) target = brick;
    return target ? GeometryUtil::AngleBetweenVectors({0, 1}, target->Center() - Character::Instance()->GetTransform().Position().XY()) : 0;
}

void AutoTestGame::SimulateAim() {
    float most = InputManager::Instance()->maxShootDegreeAngle, angle = 0;
    bool isStraight = aimMode == Aim::Newcomer && engine::GameRandom().Range(0, 2) == 0;
    if (isStraight) angle = std::clamp(StraightAngle(), -most, most);
    else if (aimMode == Aim::BestOfSweep || aimMode == Aim::Newcomer) angle = BestAngle().angle;
    else if (aimMode == Aim::Random) angle = engine::GameRandom().Range(-most, most);
    InputManager::Instance()->FakeShootRay(angle);
}

AutoTestGame::Found AutoTestGame::BestAngle() {
    auto* input = InputManager::Instance();
    auto* line = SightingLine::Instance();
    Found best;
    line->StartAim();
    for (float side = -input->maxShootDegreeAngle; side < input->maxShootDegreeAngle; side += sweepStep) {
        float angle = side + engine::GameRandom().Range(-sweepStep / 2, sweepStep / 2);
        input->FakeShootRay(angle);
        const ShootingInfo& aim = input->ShootRay();
        int score = line->TryScore(aim.position, aim.direction * DataManager::global().launchVelocity);
        if (score > best.score) best = {angle, score};
    }
    line->EndAim();
    return best;
}

/// Returns the main tag with the highest level (`BuffManager::TagLevel`); `None` before the first pick.
static Classify MostHeldLine() {
    Classify line = Classify::None;
    int most = 0;
    for (Classify tag : BuffUtils::AllTags()) {
        int held = BuffManager::Instance()->TagLevel(tag & BuffUtils::mainTag);
        if (held > most) line = tag, most = held;
    }
    return line;
}

const BuffData* AutoTestGame::Choose(const std::vector<BuffData>& offer) {
    if (offer.empty() || testChooseMode == Choice::Skip) return nullptr;
    if (testChooseMode != Choice::KeepsToItsLine) return &Utils::RandomSelect(offer);
    auto worth = [line = MostHeldLine()](const BuffData& buff) { return std::pair(Any(buff.mainTag() & line), buff.RarityInRogue()); };
    return &*std::ranges::max_element(offer, {}, worth);
}

// --- AutoTestGame: called by the battle ---

void AutoTestGame::OnFieldMoved() {
    if (!isAuto) return;
    int toys = static_cast<int>(std::ranges::count_if(BrickManager::Instance()->Bricks(), IsCounted));
    AutoPlayLog& log = CurrentLog();
    log.totalBrickCnt += static_cast<float>(toys);
    log.maxBrickCnt = std::max(log.maxBrickCnt, toys);
}

void AutoTestGame::OnRoundEnd() {
    auto* statistics = StatisticsManager::Instance();
    if (!isAuto || !statistics) return;
    AutoPlayLog& log = CurrentLog();
    int damage = statistics->Query({.type = StatisticsType::Damage}, StatisticsManager::QueryType::Round);
    int combo = GameManager::Instance()->CurrentCombo();
    log.totalDamage = engine::AddInt(log.totalDamage, damage);
    log.totalCombo += combo;
    if (damage <= log.maxDamage) return;
    log.maxDamage = damage;
    log.maxCombo = combo;
    engine::LogInfo("strongest round: damage {}, hits {}", damage, combo);
}

void AutoTestGame::OnBattleEnd(bool hasWon) {
    AutoPlayLog& log = CurrentLog();
    hasWonLast = log.victory = hasWon;
    if (!hasWon) log.dieTime = 2;
    log.endRound = GameManager::Instance()->CurrentRounds();
    log.endBuffs.clear();
    for (const BuffData& buff : BuffManager::Instance()->PickedBuffs()) log.endBuffs += (log.endBuffs.empty() ? "" : "|") + std::to_string(buff.id);
    engine::LogInfo("{} in round {} with the buffs {}", hasWon ? "won" : "lost", log.endRound, log.endBuffs);
}

// --- AutoPlayGame ---

bool AutoPlayGame::IsAuto() { return watcher.isAuto; }

void AutoPlayGame::AutoPlay(bool isOn) {
    if (isOn == watcher.isAuto) return;
    watcher.isAuto = isOn;
    watcher.fileName = AutoPlayTime() + ".txt";
}

AutoPlayGame::AutoPlayLog& AutoPlayGame::CurrentLog() { return watcher.rec[SceneController::CurrentLevelIndex()]; }

void AutoPlayGame::FindBestPos() {
    AutoTestGame::Found best = AutoTestGame::BestAngle();
    InputManager::Instance()->FakeShootRay(best.angle);
    engine::LogInfo("best score: {}", best.score);
}

void AutoPlayGame::OnFieldMoved() {
    constexpr int LAST_HIGH_ROW = 7;
    if (!IsAuto()) return;
    int toys = 0, low = 0;
    for (const BaseBrick* brick : BrickManager::Instance()->Bricks()) {
        if (!IsCounted(brick)) continue;
        ++toys;
        low += brick->currRow() > LAST_HIGH_ROW;
    }
    AutoPlayLog& log = CurrentLog();
    ++log.playRound;
    log.totalBrickCnt += toys;
    log.lowBrickCnt += low;
    log.maxBrickCnt = std::max(log.maxBrickCnt, toys);
    log.maxLowBrickCnt = std::max(log.maxLowBrickCnt, low);
}

/// Writes the results so far, because the battle before has ended.
void AutoPlayGame::OnLevelStart() {
    if (!IsAuto()) return;
    std::string text;
    for (const auto& [level, log] : watcher.rec) {
        const auto& levels = SceneController::GetLevels(SceneController::CurrentLevelType());
        auto times = static_cast<float>(log.playTime), rounds = static_cast<float>(log.playRound);
        auto per = [](int count, float of) { return static_cast<float>(count) / of; };
        text += fmt::format("Level : {}\nplayTime : {}\nplayRound : {}\ndieTime : {}\ntotalBrickCnt : {}\nlowBrickCnt : {}\n",
                            static_cast<size_t>(level) < levels.size() ? levels[static_cast<size_t>(level)].name : "", log.playTime,
                            per(log.playRound, times), per(log.dieTime, times), per(log.totalBrickCnt, times), per(log.lowBrickCnt, times));
        text += fmt::format("maxBrickCnt : {}\nmaxLowBrickCnt : {}\nBrickAvg : {}\nBrickLowAvg : {}\n\n", log.maxBrickCnt, log.maxLowBrickCnt,
                            per(log.totalBrickCnt, rounds), per(log.lowBrickCnt, rounds));
    }
    WriteAutoPlayFile(watcher.fileName, text);
    ++CurrentLog().playTime;
}

}  // namespace Vantorel
