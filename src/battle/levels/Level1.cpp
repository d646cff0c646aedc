#include "battle/levels/Level1.h"

#include <limits>

#include "archive/ArchiveUtil.h"
#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/StatisticsManager.h"
#include "battle/UniversalGuide.h"
#include "battle/bricks/BrickManager.h"
#include "battle/bricks/ValveBrick.h"
#include "battle/combat/CameraManager.h"
#include "battle/combat/NormalView.h"
#include "battle/levels/LevelManager.h"
#include "battle/levels/Pipe.h"
#include "battle/levels/SubLevelConfig.h"
#include "core/Constants.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(Level1)
REGISTER_DATA_ASSET(SubLevelConfig)

using SubLevel::BossSkill, SubLevel::PipePortalRT, SubLevel::PortalPosition, SubLevel::PortalType;

static const SubLevel::SpecialEventInfo* EventOfRound() {
    auto* levels = LevelManager::Instance();
    return levels->IsInSubLevel() ? levels->SubLevelConfig().GetSpecialEvent(GameManager::Instance()->CurrentRounds()) : nullptr;
}

void Level1::OnFirstFrame() {
    if (GameManager::Instance()->gameMode == GameMode::EndlessMode) stageSwitchRound = DataManager::global().endlessStageSwitchRound.GetValue(0);
    EventCenter::EventTrigger(SET_ACTIVE_STAGE, 1);
    StatisticsManager::Instance()->OnStatisticsEventEnd.Add(this, &Level1::CheckReleaseSkill);
}

bool Level1::ContainsCollision(const engine::Object& ball) const {
    auto passed = passed_.find(&ball);
    return passed != passed_.end() && engine::Time::ExactNow() < passed->second;
}
void Level1::AddCollision(const engine::Object& ball) { passed_[&ball] = engine::Time::ExactNow() + Level1Const::PORTAL_CD_TIME; }

/// No-op while a shake is running: a second one would start from a shifted place, and end there.
void Level1::ShakeBackGround(float seconds, engine::Vector2 strength) {
    if (backgroundShake_.IsAlive()) return;
    for (auto& part : shakeBackGroundList)
        backgroundShake_ = engine::ShakePosition(part->GetTransform(), {.duration = seconds, .strength = engine::Vector3(strength)});
}

// --- Arrangements ---

PortalLook Level1::LookOf(const Arrangement& arrangement, size_t position) const {
    const PipePortalRT& portal = arrangement.Get(static_cast<PortalPosition>(position));
    bool isEntry = portal.type == PortalType::In || portal.type == PortalType::InAndOut;
    return {portal.type, portal.offset, isEntry ? portalList[static_cast<size_t>(portal.link)]->mouth.Get() : nullptr,
            arrowColorList[static_cast<size_t>(portal.color)], arrangement.inhale};
}

void Level1::Show(const Arrangement& arrangement, bool isAnimated) {
    for (size_t i = 0; i < portalList.size(); ++i) portalList[i]->Init(LookOf(arrangement, i), isAnimated);
    BrickManager::Instance()->MoveBigBricksAside();
}

void Level1::MakeNormal(const Arrangement& arrangement) {
    normal_ = arrangement;
    hasNewNormal_ = true;
    for (size_t i = 0; i < portalList.size(); ++i) portalList[i]->SetDefault(LookOf(arrangement, i));
}

void Level1::OnRoundEnd() {
    damageSkills_ = 0;
    // The boss may replace the player's portals, because the shot for which he opened them is over, and its own ones when their time is over.
    if (isPlayersShown_ || engine::Time::ExactNow() > skillEnd_) skillPriority_ = 0;
    RefreshPortals();
}

void Level1::RefreshPortals() {
    const auto* event = EventOfRound();
    if (!event || !event->pipePortal.update) return;
    passed_.clear();
    if (event->pipePortal.priority < normal_.priority) return;
    if (!isSkillShown_) Show(event->pipePortal, event->pipePortal.playAnim);
    MakeNormal(event->pipePortal);
    if (!ArchiveUtil::PlayerData().PortalGuide && !guide_.IsRunning()) guide_ = Start(ShowPortalGuide());
}

/// Shows the player where balls enter a portal, as soon as he can shoot there. Each player sees this only once.
engine::Routine Level1::ShowPortalGuide() {
    while (StateMachine::Instance()->CurrentState() != StateName::Idle || !GameManager::Instance()->IsFreeForGuide()) co_await engine::NextFrame();
    if (!UniversalGuide::Instance()) co_return;
    for (size_t i = portalList.size(); i-- > 0;) {
        const PipePortalRT& portal = normal_.Get(static_cast<PortalPosition>(i));
        if (portal.type != PortalType::In && portal.type != PortalType::InAndOut) continue;
        constexpr engine::Vector2 ACROSS_THE_FIELD{10.5f, 1.8f};  // so that the player also sees the other portal, where the balls come out
        UniversalGuide::Instance()->ShowUniversalGuide(portalList[i]->GetHolePosition(portal.offset), ACROSS_THE_FIELD, true);
        PanelPort::Get().AddBackgroundHint("portal");
        ArchiveUtil::SetPortalGuide(true);
        co_return;
    }
}

// --- Arrangements of skills, for a while ---

/// Returns false while a skill with the same or a higher priority is shown.
bool Level1::CanInteractiveUse() const {
    const Arrangement& own = SubLevelConfig::Get().playerSkill;
    return !isShrinking_ && own.update && (!isSkillShown_ || skillPriority_ < own.priority);
}

void Level1::InteractiveSwitch() {
    if (CanInteractiveUse()) ShowForAWhile(SubLevelConfig::Get().playerSkill, false);
}

void Level1::ShowForAWhile(const Arrangement& arrangement, bool isBossSkill) {
    isSkillShown_ = true;
    isPlayersShown_ = !isBossSkill;
    skillPriority_ = arrangement.priority;
    lastSkill_ = arrangement;
    close_.Stop();  // this also gives back its hold
    isShrinking_ = false;
    Show(arrangement, true);
    skillEnd_ = arrangement.duration > 0 ? engine::Time::ExactNow() + arrangement.duration : std::numeric_limits<double>::infinity();
    close_ = Start(CloseSkillPortal(isBossSkill));
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
}

engine::Routine Level1::CloseSkillPortal(bool isBossSkill) {
    bool hasFlown = false;
    auto isOver = [&] {
        StateName turn = StateMachine::Instance()->CurrentState();
        bool isFlying = turn == StateName::Shooting && !GameManager::Instance()->ballAllDestoryed;
        hasFlown |= isFlying;
        if (hasFlown && !isFlying && (!isBossSkill || skill_.IsRunning())) return true;
        // The time in which the player picks a buff doesn't count: the menu hides the portals.
        if (PanelPort::Get().IsActive(PanelIds::CHOOSE_SKILL_PANEL)) skillEnd_ += engine::Time::Delta();
        // While the player aims, the portals stay as he sees them, and then for his shot.
        bool isPlayersTurn = isFlying || turn == StateName::Idle || turn == StateName::Aiming || turn == StateName::Cancel;
        return !isPlayersTurn && engine::Time::ExactNow() > skillEnd_;
    };
    while (!isOver()) co_await engine::NextFrame();
    auto hold = LevelManager::Instance()->remainEvent.Take();
    isShrinking_ = true;
    do {
        hasNewNormal_ = false;  // a round that ends meanwhile may change the normal arrangement again
        for (auto& portal : portalList) portal->ShrinkPortal();
        BrickManager::Instance()->MoveBigBricksAside();
        while (std::ranges::any_of(portalList, [](const auto& portal) { return portal->isShrinking(); })) co_await engine::NextFrame();
    } while (hasNewNormal_);
    isShrinking_ = isSkillShown_ = isPlayersShown_ = false;
    skillPriority_ = 0;
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);  // the player may use his skill again
}

// --- The boss ---

void Level1::CheckBossGenerate(int round) {
    if (hasStageSwitched_ || round < stageSwitchRound) return;
    hasStageSwitched_ = true;
    Start(GenerateBoss());
}

engine::Routine Level1::GenerateBoss() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    AnnounceBoss();
    co_await engine::Seconds(2);
    EventCenter::EventTrigger(SET_ACTIVE_STAGE, 2);  // the valves come in, and then act for the first time
}

float Level1::GetBossHealth() const {
    float health = 0;
    for (const auto& valve : {valveBrick1, valveBrick2})
        if (valve) health += valve->Hp();
    return health;
}

void Level1::DoBossAction() {
    const auto* event = hasStageSwitched_ ? EventOfRound() : nullptr;
    if (!event) return;
    SetAnswers(event->pipeBoss);
    ReleaseSkill(event->pipeBoss.useSkill);
}

void Level1::SetAnswers(const SubLevel::PipeBossRT& boss) {
    if (!boss.overrideTrigger) return;
    skillHpThreshold = boss.skillByHp;
    skillOnDie = boss.skillOnDie;
}

void Level1::CheckReleaseSkill(const StatisticableEvent& event) {
    if (event.type != StatisticsType::Damage || event.brick != BrickType::ValveBrick || !hasStageSwitched_ || skillHpThreshold.hp < 1) return;
    int damage = StatisticsManager::Instance()->Query({.type = StatisticsType::DamageByBrick, .brick = BrickType::ValveBrick},
                                                      StatisticsManager::QueryType::Round);
    if (damage < skillHpThreshold.hp * (damageSkills_ + 1)) return;
    ++damageSkills_;
    ReleaseSkill(skillHpThreshold.skill);
}

int Level1::LiveValves() const {
    auto isAlive = [](const engine::Ref<ValveBrick>& valve) { return valve && !valve->isDestroyed; };
    return isAlive(valveBrick1) + isAlive(valveBrick2);
}

void Level1::OnValveDie() {
    if (LiveValves() == 1) {
        GameManager::Instance()->OfferBuff();
        ReleaseSkill(skillOnDie);
    } else if (LiveValves() == 0) {
        EventCenter::EventTrigger(GAME_VICTORY);
    }
}

void Level1::ReleaseSkill(BossSkill skill) {
    const auto& skills = SubLevelConfig::Get().pipeBossSkill;
    size_t index = static_cast<size_t>(skill);
    if (skill == BossSkill::None || index >= skills.size() || !skills[index].update) return;
    const Arrangement& arrangement = skills[index];
    if ((!isSkillShown_ || skillPriority_ < arrangement.priority) && !skill_.IsRunning()) skill_ = Start(ReleaseSkillRoutine(arrangement));
    if (arrangement.duration <= 0 && normal_.priority < arrangement.priority) MakeNormal(arrangement);
}

void Level1::SetRaised(bool isRaised, const Arrangement& arrangement) {
    for (auto& valve : {valveBrick1, valveBrick2})
        if (valve) valve->SetSpriteLayer(isRaised ? engine::SortingLayer::UIEffect : engine::SortingLayer::Bricks);
    for (size_t i = 0; i < portalList.size(); ++i)
        if (arrangement.Get(static_cast<PortalPosition>(i)).type != PortalType::Off) portalList[i]->SetRaised(isRaised);
}

/// Waits for this time, but not after the last valve has died: the player should not see his victory in the dark.
engine::Routine Level1::WaitWhileBossLives(float seconds) {
    for (double end = engine::Time::ExactNow() + seconds; engine::Time::ExactNow() < end && LiveValves() > 0;) co_await engine::NextFrame();
}

engine::Routine Level1::ReleaseSkillRoutine(Arrangement arrangement) {
    auto hold = BrickManager::Instance()->remainEvent.Take();
    auto* effects = EffectManager::Instance();
    constexpr float CLOSER = 0.5f;
    NormalView normal;
    if (arrangement.playAnim) {
        ZoomTo(normal.size() - CLOSER, 0.1f);
        engine::MoveTo(CameraManager::Instance()->Move->GetTransform(), {0, CLOSER}, 0.1f);  // the valves at the top stay in view
        SetRaised(true, arrangement);
        effects->DarkenTo(0.5f, 0.09f, engine::SortingLayer::FrontUI);
        co_await WaitForSecondsRealtimeWithPaused(0.1f);
        if (valveBrick1) valveBrick1->UseSkill();
        co_await WaitWhileBossLives(0.25f);
    }
    if (LiveValves() > 0) ShowForAWhile(arrangement, true);
    co_await WaitWhileBossLives(0.5f);
    if (!arrangement.playAnim) co_return;
    if (valveBrick2) valveBrick2->UseSkill();
    co_await WaitWhileBossLives(0.5f);
    normal.Restore(0.1f, 0.5f);
    if (LiveValves() > 0) effects->DarkenTo(0, 0.5f, engine::SortingLayer::FrontUI);  // else the close-up of the last valve needs the dark
    co_await engine::Seconds(0.5f);
    SetRaised(false, arrangement);
}

// --- A battle that was left ---

LevelRecord Level1::Save() const {
    LevelRecord record = BaseLevel::Save();
    record.portals = normal_;
    if (isSkillShown_ && !isPlayersShown_ && !isShrinking_) record.bossPortals = lastSkill_;
    record.pipeBoss = {.overrideTrigger = true, .skillByHp = skillHpThreshold, .skillOnDie = skillOnDie};
    record.hasPlayersPortals = isPlayersShown_;
    for (const PipeSolid* pipe : GetObject().GetAllInChildren<PipeSolid>()) record.pipe = pipe->Height();
    return record;
}

void Level1::Restore(const LevelRecord& record) {
    BaseLevel::Restore(record);
    SetAnswers(record.pipeBoss);
    if (record.portals.update) {
        Show(record.portals, false);
        MakeNormal(record.portals);
    }
    if (record.hasPlayersPortals) InteractiveSwitch();
    if (record.bossPortals.update) ShowForAWhile(record.bossPortals, true);
    Start(BringDownPipe(record.pipe));
}

engine::Routine Level1::BringDownPipe(float height) {
    constexpr float ENTRANCE = 4.7f;
    auto hold = LevelManager::Instance()->remainEvent.Take();
    if (hasStageSwitched_) co_await engine::Seconds(ENTRANCE);  // the entrance of the valves lifts the pipe first
    for (PipeSolid* pipe : GetObject().GetAllInChildren<PipeSolid>()) pipe->SetHeight(height);
}

}  // namespace Vantorel
