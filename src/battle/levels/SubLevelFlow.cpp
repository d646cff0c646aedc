// How a level runs: its start, its tutorial, and the bricks, stars and banners of each round. Endless and bonus runs have groups of bricks instead.

#include <algorithm>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/LevelRuleGenerater.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/LogAf.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"
#include "engine/system/Probe.h"

namespace Vantorel::SubLevel {

AT_START = engine::RegisterProbe("group", [] {
    return LevelManager::Instance() ? std::to_string(LevelManager::Instance()->SubLevelConfig().run.endlessGroupCntRT) : std::string();
});

namespace {

template <class T>
const T* At(const std::vector<T>& perRound, int round) {
    return round >= 0 && round < static_cast<int>(perRound.size()) ? &perRound[static_cast<size_t>(round)] : nullptr;
}
template <class T>
void Append(std::vector<T>& list, const std::vector<T>* more) {
    if (more) list.insert(list.end(), more->begin(), more->end());
}

void ShowBanner(TishiType type, float seconds, engine::Sprite* boss = nullptr) {
    static_cast<void>(
        PanelPort::Get().OpenUI(PanelIds::GAME_TISHI_PANEL, std::make_shared<GameTishiInfo>(type, seconds, boss)));  // a banner may be missing
}

/// Returns the picture of the first boss among these bricks, or null if there is none.
engine::Sprite* PictureOfBoss(const std::vector<BrickInfo>& bricks) {
    for (const BrickInfo& brick : bricks)
        if (const auto* boss = dynamic_cast<const BaseBossBrickConfig*>(DataManager::brickTable().GetConfig(brick.brickType)))
            return boss->picture.Value().Value().Get();
    return nullptr;
}

/// Shows a banner, shakes the camera and plays an effect. `boss`: the picture of the boss that is announced, if any.
engine::Routine Announce(TishiType type, engine::Sprite* boss, RemainEvent::Hold = nullptr) {
    if (type == TishiType::Boss) LevelManager::Instance()->SetBossMusic(true);
    ShowBanner(type, 2.3f, boss);
    co_await engine::Seconds(0.4f);
    EffectManager::Instance()->ShakeCamera(type == TishiType::Bonus ? 0.4f : 0.3f, 1.2f, 20, true, false);
    const GlobalConfig& global = DataManager::global();
    CameraManager::Instance()->ShowEffect(type == TishiType::Bonus ? global.bonusLevelEffect : global.bossLevelEffect, 3);  // it fades by then
    co_await engine::Seconds(2);
}

/// Returns whether the player still has to play the tutorial.
bool NeedsTeaching() { return ArchiveUtil::Record().Query(SaveConst::keyEndFirstTeach).Query(RecTime::Global, RecVal::Sum) <= 0; }

}  // namespace

void SubLevelLayoutConfig::OnEnterLevel() {
    run.isFirstLevelRT = ArchiveUtil::GetMaxMainlineIndex() == 0;
    run.showFirstTeachRT = NeedsTeaching();
    run.starCntRT = 0;
    run.buffSeedRT = engine::GameRandom().Range(1, 1 << 30);
    if (levelType == LevelType::Endless) LogAfTest("fuben_nolimit");
    if (levelType == LevelType::Challenge) LogAfTest("fuben_challenge");
    if (levelType == LevelType::Bonus) LogAfTest("fuben_gold");
    auto* levels = LevelManager::Instance();
    if (levelState == LevelState::bonus) levels->Start(Announce(TishiType::Bonus, nullptr, levels->remainEvent.Take()));
    if (levels->GetLevel<Level4>()) return;  // buffs would be of no use there
    for (int pick = 0; pick < initSkillCnt + DataManager::buffRT->initSkill; ++pick) GameManager::Instance()->OfferBuff();
}

void SubLevelLayoutConfig::OnLevelVictory() const {
    for (const std::string& path : victoryBuffRT) Rogue::RogueManager::Instance()->AddBuff(Rogue::BuffRef(engine::Load<Rogue::RogueBuffAsset>(path)));
}

std::vector<BrickInfo> SubLevelLayoutConfig::GetBrickInfo(int round) {
    if (groups_) return GetEndlessBrickInfo();
    std::vector<BrickInfo> layer;
    if (TeachingLayer(round, layer)) return layer;
    if (run.showFirstTeachRT) EndTeaching();
    run.inTeachRT = false;
    DropStars();
    PanelPort::Get().AddBackgroundHint(GetBackGroundHintKey(round));
    int own = round - run.roundOffsetRT;
    Append(layer, At(allEventsRT, own));
    AddRegularOrVictoryBricks(own, layer);
    ShowHint(own, layer);
    return layer;
}

// --- The tutorial: the player's first layers ---

bool SubLevelLayoutConfig::TeachingLayer(int round, std::vector<BrickInfo>& layer) {
    constexpr int TEACHING_BALLS = 24;
    int layers = static_cast<int>(bricksOnEmptyRT.size());
    if (!run.isFirstLevelRT || !run.showFirstTeachRT || run.emptyCntRT >= layers) return false;
    run.inTeachRT = true;
    GameManager::Instance()->SetHideGameUI(true);
    if (BrickManager::Instance()->NotPropsBrickCount() == 0) {
        layer = bricksOnEmptyRT[static_cast<size_t>(run.emptyCntRT)];
        if (const std::string* hint = At(hintOnEmptyRT, run.emptyCntRT)) run.teachingHint = *hint;
        BrickManager::Instance()->ClearBricksAni();
        ++run.emptyCntRT;
        if (round != 1 && run.emptyCntRT < layers) GameManager::Instance()->OfferBuff();
    }
    ++run.roundOffsetRT;
    PanelPort::Get().AddBackgroundHint(GetBackGroundHintKey(round));
    if (round == 1) BallManager::Instance()->AddBall(SkillType::NoneSkill, TEACHING_BALLS);
    return true;
}

void SubLevelLayoutConfig::EndTeaching() {
    run.showFirstTeachRT = false;
    BuffManager::Instance()->Init();
    BallManager::Instance()->RefreshBall();  // the buffs of the tutorial are gone, and so are the balls that they gave
    Character::Instance()->SetPlayerHealth(Character::maxPlayerHealth);  // practice costs nothing in the level itself
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::ClearBuffs);
    EventRecord::EndFirstTeach();
    GameManager::Instance()->SetCurrentRounds(run.roundOffsetRT + 1);  // layers that came without a shot have not been counted yet
    GameManager::Instance()->SetHideGameUI(false);
}

// --- A round ---

/// Helps a player in trouble: with stars, and in the first level with more damage, too.
void SubLevelLayoutConfig::DropStars() {
    auto* field = BrickManager::Instance();
    run.curDangerLevelRT = field->CurrentDangerLevel();
    if (run.isFirstLevelRT) {
        if (run.starCntRT > 1 || run.curDangerLevelRT < 2 + run.starCntRT) return;
        if (run.starCntRT == 0) field->GenerateStarCoordinates(1);
        field->fakeDamage += 1;
        ++run.starCntRT;
    } else if (run.curDangerLevelRT >= 3 && Utils::RandomTrue(0.05f)) {
        field->GenerateStarCoordinates(1);
        ++run.starCntRT;
    }
}

/// Returns whether the player has reached all goals. Bricks that have burnt since the last shot count, too.
static bool IsReached(const std::vector<StatisticQuery>& goals) {
    return std::ranges::all_of(goals, [](const StatisticQuery& goal) {
        return StatisticsUtil::Compare(StatisticsManager::Instance()->CountOfBattle(goal.quest), goal.result, goal.compare);
    });
}

void SubLevelLayoutConfig::AddRegularOrVictoryBricks(int round, std::vector<BrickInfo>& layer) {
    // A battle that continues can be past the last round, if an update has shortened the level.
    bool isWon = victoryQueryListRT.empty() ? round >= levelLength : IsReached(victoryQueryListRT);
    if (levelState != LevelState::bonus && !run.victoryBricksShowRT && isWon) {
        run.victoryBricksShowRT = true;
        Append(layer, &victoryBricksRT);
    } else {
        Append(layer, At(allBricksRT, round));
    }
}

/// Shows the banner of the round, if it has one. `layer`: the bricks that enter now.
void SubLevelLayoutConfig::ShowHint(int round, const std::vector<BrickInfo>& layer) const {
    constexpr int CROWD = 8;
    const TishiType* hint = At(allHintTextRT, round);
    switch (hint ? *hint : TishiType::None) {
        case TishiType::Boss:
        case TishiType::Bonus:
        case TishiType::Challenge: EffectManager::Instance()->Start(Announce(*hint, PictureOfBoss(layer))); break;
        case TishiType::Lot:
            // A player who has cleared the field needs no warning.
            if (BrickManager::Instance()->NotPropsBrickCount() + static_cast<int>(layer.size()) >= CROWD) ShowBanner(*hint, 2.5f);
            break;
        case TishiType::Last:
        case TishiType::Last5:
        case TishiType::Last10: ShowBanner(*hint, 2.5f); break;
        case TishiType::None:
        case TishiType::Nice: break;
    }
}

const SpecialEventInfo* SubLevelLayoutConfig::GetSpecialEvent(int round) {
    if (!groups_) return At(allSpecialRT, round - run.roundOffsetRT);
    if (run.endlessSpecialGroupRT != run.endlessGroupCntRT || run.endlessSpecialRoundRT != run.endlessRoundCntRT) {
        run.endlessSpecialCacheRT = groups_->GetSpecial(run.endlessRoundCntRT);
        run.endlessSpecialGroupRT = run.endlessGroupCntRT;
        run.endlessSpecialRoundRT = run.endlessRoundCntRT;
    }
    return &run.endlessSpecialCacheRT;
}

engine::OrderedMap<BrickType, int> SubLevelLayoutConfig::GetVictoryBrickCondition() const {
    engine::OrderedMap<BrickType, int> goal;
    if (run.victoryBricksShowRT && !victoryBricksRT.empty()) goal.Set(BrickType::VictoryBrick, 1);
    else
        for (const StatisticQuery& query : victoryQueryListRT) goal.Set(query.quest.brick, query.result);
    return goal;
}

std::vector<int> SubLevelLayoutConfig::LotsOfBrickRounds() const {
    std::vector<int> rounds;
    for (int round = 2; round < length; ++round)
        if (const TishiType* hint = At(allHintTextRT, round); hint && *hint == TishiType::Lot) rounds.push_back(round);
    return rounds;
}

int SubLevelLayoutConfig::GetAdjustCnt(int round) const {
    const int* count = At(adjustCntRT, round - run.roundOffsetRT - startLevel);
    return count ? *count : -1;
}

std::string SubLevelLayoutConfig::GetBackGroundHintKey(int round) {
    if (run.inTeachRT) return std::exchange(run.teachingHint, "");
    const std::string* key = backgroundHintEvents.Find(round - run.roundOffsetRT);
    return key ? *key : "";
}

const Buff::RogueRandomConfig* SubLevelLayoutConfig::NextOffer() const {
    if (buffGroupsRT.empty()) return nullptr;
    return engine::Load<Buff::RogueRandomConfig>(buffGroupsRT[std::min(static_cast<size_t>(run.buffSelectCntRT), buffGroupsRT.size() - 1)]);
}

bool SubLevelLayoutConfig::HasRogueBuff() const {
    const auto* config = NextOffer();
    return config && Buff::RogueBuffPool(*config, *BuffManager::Instance()).HasOffer();
}

std::vector<BuffData> SubLevelLayoutConfig::SelectRogueBuff() {
    const auto* config = NextOffer();
    if (!config) return {};
    engine::SeededDraws same(run.buffSeedRT + run.buffSelectCntRT);
    BuffManager::Instance()->InitRandomRule(*config);
    return BuffManager::Instance()->SelectBuff();
}

// --- Groups: endless and bonus runs ---

void SubLevelLayoutConfig::InitEndless() {
    if (levelType != LevelType::Endless && levelType != LevelType::Bonus) return;
    if (run.endlessSeedRT == 0) run.endlessSeedRT = levelType == LevelType::Endless ? GameUtil::DailySeed() : engine::GameRandom().Range(1, 1 << 30);
    groups_ = std::make_shared<LevelRuleGenerater>(levelType, run.endlessSeedRT, Vantorel::SubLevelConfig::Get());
    ChooseMap();
}

void SubLevelLayoutConfig::ChooseMap() {
    const MapInfo& map = groups_->ChangeMap(run.endlessGroupCntRT);
    templateIndex = map.templateIdx;
    backgroundIndex = map.backGroundIdx;
}

std::vector<BrickInfo> SubLevelLayoutConfig::GetEndlessBrickInfo() {
    const bool isFirst = BrickManager::Instance()->NotPropsBrickCount() == 0;
    if (isFirst) BeginGroup();
    const int seed = levelType == LevelType::Endless ? run.endlessSeedRT + run.endlessGroupCntRT : 0;
    std::vector<BrickInfo> layer = groups_->GetBricks(run.endlessGroupCntRT, run.endlessRoundCntRT, isFirst, seed);
    if (groups_->GetTishi(run.endlessGroupCntRT, isFirst) == TishiType::Boss)
        EffectManager::Instance()->Start(Announce(TishiType::Boss, PictureOfBoss(layer)));
    ++run.endlessRoundCntRT;
    return layer;
}

void SubLevelLayoutConfig::BeginGroup() {
    constexpr int GIVEN_BALLS = 2;
    run.endlessRoundCntRT = 1;
    ++run.endlessGroupCntRT;
    GameManager::Instance()->OfferBuff();
    BallManager::Instance()->AddBall(SkillType::NoneSkill, GIVEN_BALLS);
    BrickManager::Instance()->ClearBricksAni();
    if (groups_->CheckChangeMap(run.endlessGroupCntRT)) {
        ChooseMap();
        LevelManager::Instance()->ChangeMap();
    }
    EventRecord::OnLevelLayer(SceneController::CurrentLevel(), run.endlessGroupCntRT);
}

}  // namespace Vantorel::SubLevel
