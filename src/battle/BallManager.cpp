#include "battle/BallManager.h"

#include <algorithm>
#include <cmath>

#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "battle/Character.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/PoolManager.h"
#include "battle/SkillManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/RogueManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(BallManager)

using engine::Vector2;

void BallManager::OnCreated() {
    Singleton::OnCreated();
    for (ElementType element : {ElementType::Fire, ElementType::Ice, ElementType::Thunder, ElementType::Wind})
        elementExecutor_[element] = std::make_shared<RandomExecutor>();
    for (SkillType skill : {SkillType::BombSkill, SkillType::LaserSkill, SkillType::SplitSkill}) skillRandom_[skill] = std::make_shared<PRDRandom>();
    EventCenter::AddEventListener(DESTROY_BALL, this, &BallManager::CollectBall);
    EventCenter::AddEventListener(ADD_BALL_COUNT, this, &BallManager::OnAddBallCount);
    EventCenter::AddEventListener(START_SHOOT, this, &BallManager::StartShoot);
    EventCenter::AddEventListener(SET_ALL_BALL_DIRECTION, this, &BallManager::SetAllBallDirection);
}

void BallManager::Init(const GameData* saved) {
    auto* levels = LevelManager::Instance();
    if (levels->IsInSubLevel()) initialBallCount_ = levels->SubLevelConfig().initBall + DataManager::buffRT->initBall;
    currentBallCount_ = saved ? saved->ballCount : initialBallCount_;
    collectSkillCnt_ = saved ? saved->collectSkillCnt : initialSkillCnt_;
    RefreshBall();
    catchBallCount_ = 0;
    ClearScene();
}

void BallManager::ClearScene() {
    StopRoutines();
    isFiring_ = isVolleyOpen_ = canRecycle_ = false;
    ++volley_;
    for (auto* list : {&balls_, &collectingBalls_})
        for (BaseBall* ball : std::exchange(*list, {})) DestroyBall(*ball);
}

void BallManager::NextLevelInherit() {
    initialBallCount_ = currentBallCount_;
    initialSkillCnt_ = collectSkillCnt_;
}

// --- The plan of the next volley ---

void BallManager::RefreshBall() {
    if (getFinalBalls) getFinalBalls(currentBallCount_, ballsQueue_);
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
}

void BallManager::OnAddBallCount(int count) {
    currentBallCount_ += count;
    RefreshBall();
}

void BallManager::AddBall(SkillType skill, int count) {
    collectSkillCnt_[static_cast<size_t>(skill)] += count;
    OnAddBallCount(count);
}

// --- Firing ---

void BallManager::StartShoot() {
    const GlobalGroup& run = *DataManager::buffRT;
    for (auto& [element, executor] : elementExecutor_) executor->Init(*run.GetRule(element));
    for (auto& [skill, random] : skillRandom_) random->Init(run.GetRule(skill)->triggerProbability);
    GameManager& game = *GameManager::Instance();
    game.ballAllDestoryed = false;
    game.SetCurrentCombo(0);
    game.brickCntOnShoot = BrickManager::Instance()->NotPropsBrickCount();

    RefreshBall();
    shootTime_ = static_cast<float>(engine::Time::Real());
    catchBallCount_ = 0;
    recycleButtonShowtime_ = DataManager::global().recycleShowCount;
    ++volley_;
    isFiring_ = isVolleyOpen_ = true;
    const ShootingInfo& aim = InputManager::Instance()->ShootRay();
    firing_ = Start(ShootBallByQueue(aim.position, aim.direction, ballsQueue_));
}

engine::Routine BallManager::ShootBallByQueue(Vector2 origin, Vector2 direction, std::vector<BallComponents> queue) {
    const GlobalConfig& global = DataManager::global();
    int lastOfShare = std::max(static_cast<int>(std::ceil(global.presentBallCount * static_cast<float>(queue.size()))) - 1, 0);
    auto* skin = Character::Instance()->CurSkin();
    for (int i = 0; i < static_cast<int>(queue.size()); ++i) {
        const BallComponents& plan = queue[static_cast<size_t>(i)];
        ElementType element = plan.elementType == ElementType::None ? ElementManager::Instance()->usedElement : plan.elementType;
        BaseBall& ball = MakeBall(origin, plan.skillType == SkillType::DrillSkill, element, direction);
        GiveSkill(ball, plan.skillType);
        ball.UpdateEffect();
        AddBallToList(ball);
        SoundManager::Play(global.shootBall);
        if (skin) skin->OnShot();
        co_await engine::Seconds(global.shootInterval);
        if (i >= lastOfShare && StateMachine::Instance()->CurrentState() == StateName::Shooting) canRecycle_ = true;
    }
    if (skin) skin->OnShootEnd();
    isFiring_ = false;
    EndVolleyIfOver();
}

void BallManager::OnFrame() {
    recycleButtonShowtime_ -= engine::Time::UnscaledDelta();
    if (recycleButtonShowtime_ < 0 && IsBallOut()) canRecycle_ = true;
    const bool isNoneLeft = !isFiring_ && balls_.empty();  // the last balls are already flying back to the character
    if (isNoneLeft || StateMachine::Instance()->CurrentState() != StateName::Shooting) canRecycle_ = false;
}

void BallManager::DoCheckAllBalls() {
    auto flying = balls_;  // a copy, for `Check` takes lost balls off the list
    for (BaseBall* ball : flying) ball->Check();
}

// --- New balls ---

BaseBall& BallManager::MakeBall(Vector2 position, bool isStar, ElementType element, Vector2 direction) {
    engine::Object& object = PoolManager::Instance()->GetPool(*DataManager::ballTable().ballPrefab).Pop();
    object.GetTransform().SetPosition(position);
    BaseBall& ball = *object.Get<BaseBall>();
    ball.Init(isStar, element, isStar ? nullptr : GetElementExcutor(element));
    ball.SetVelocity(direction.Normalized() * ball.LaunchVelocity());
    return ball;
}

void BallManager::GiveSkill(BaseBall& ball, SkillType skill) {
    if (auto random = skillRandom_.find(skill); random != skillRandom_.end()) ball.AddSkill(skill, random->second);
}

void BallManager::AddBallToList(BaseBall& ball) {
    balls_.push_back(&ball);
    GameManager::Instance()->ballAllDestoryed = false;
    isVolleyOpen_ = true;
    ball.Shooting.id = static_cast<int>(balls_.size());
    EventRecord::UpdateTotalBall(ball.mainSkill(), ball.elementType(), 1);
}

std::shared_ptr<RandomExecutor> BallManager::GetElementExcutor(ElementType element) const {
    auto found = elementExecutor_.find(element);
    return found == elementExecutor_.end() ? nullptr : found->second;
}

void BallManager::GenerateBalls(Vector2 position, int count, SkillType skill, ElementType element, bool isSmallSplit) {
    if (StateMachine::Instance()->CurrentState() != StateName::Shooting) return;
    bool isStar = skill == SkillType::DrillSkill;
    const auto& run = Rogue::RogueManager::Instance()->specialBuff;
    const float chance = DataManager::ballTable().split.withSkillProbability;
    for (int i = 0; i < count; ++i) {
        Vector2 direction = isStar ? GeometryUtil::RandomStarVelocity(1, {}, count == 1 ? -1 : i) : GeometryUtil::RandomDirection(45);
        BaseBall& ball = MakeBall(position, isStar, element, direction);
        if (isSmallSplit) {
            ball.isSmallSplit = true;
            if (DataManager::buffRT->doubleSplit > 0 || run.splitWithSkill)
                for (SkillType extra : {SkillType::BombSkill, SkillType::LaserSkill})
                    if (Utils::RandomTrue(chance)) GiveSkill(ball, extra);
        } else {
            GiveSkill(ball, skill);
        }
        ball.UpdateEffect();
        AddBallToList(ball);
    }
}

BaseBall* BallManager::CloneBall(BaseBall* origin, Vector2 position, Vector2 direction) {
    if (!origin) return nullptr;
    BaseBall& clone = MakeBall(position, origin->IsStar(), origin->elementType(), direction);
    for (const BallSkillComponent& skill : origin->skills()) GiveSkill(clone, skill.skillType);
    clone.UpdateEffect();
    clone.isClone = true;
    AddBallToList(clone);
    clone.Shooting = origin->Shooting;
    return &clone;
}

void BallManager::BallEvolution(SkillType skill) {
    Vector2 direction = GeometryUtil::RandomDirection(45);
    auto flying = balls_;
    for (BaseBall* ball : flying) {
        if (skill == SkillType::SplitSkill) CloneBall(ball, ball->Position(), direction);
        else SkillManager::PlaySkill(skill, ElementManager::Instance()->usedElement, ball->Position(), nullptr, 1, true);
        GiveSkill(*ball, skill);
    }
}

void BallManager::SetAllBallDirection(Vector2 direction) {
    for (BaseBall* ball : balls_) ball->SetVelocity(direction.Normalized() * ball->Velocity().Length());
}

// --- Back to the character ---

void BallManager::CollectBall(BaseBall* ball, float flyTime) {
    auto place = std::ranges::find(balls_, ball);
    if (place == balls_.end()) return;  // a ball may be reported twice in one step
    balls_.erase(place);
    collectingBalls_.push_back(ball);
    ++catchBallCount_;
    SoundManager::Play(DataManager::global().absorbBall);
    for (auto* collider : ball->GetObject().GetAll<engine::Collider>()) collider->SetEnabled(false);
    ball->SetVelocity({});
    auto* skin = Character::Instance()->CurSkin();
    if (skin) skin->SetCollecting(true);
    engine::MoveTo(ball->GetTransform(), Character::Instance()->GetTransform().Position(), flyTime).OnComplete([this, ball] {
        std::erase(collectingBalls_, ball);
        DestroyBall(*ball);
        EndVolleyIfOver();
    });
}

void BallManager::DestroyBall(BaseBall& ball) {
    engine::Tweens::Kill(&ball.GetObject());
    ball.DoBeforeDestroy();
    PoolManager::Instance()->GetPool(*DataManager::ballTable().ballPrefab).Push(ball.GetObject());
}

void BallManager::EndVolleyIfOver() {
    if (!isVolleyOpen_ || isFiring_ || IsBallOut()) return;
    isVolleyOpen_ = canRecycle_ = false;
    Start(EndCollection());
}

engine::Routine BallManager::EndCollection() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    auto* character = Character::Instance();
    if (character->CurSkin()) character->CurSkin()->SetCollecting(false);
    int caught = catchBallCount_;
    co_await engine::Seconds(0.5f);
    // If skills have made new balls meanwhile, the end of those balls starts this routine again.
    if (!IsBallOut() && catchBallCount_ == caught) character->MoveCharacter();
}

void BallManager::ReportBallsGone() {
    if (!IsBallOut()) GameManager::Instance()->ballAllDestoryed = true;
}

void BallManager::CollectAllBalls() {
    firing_.Stop();
    if (std::exchange(isFiring_, false) && Character::Instance()->CurSkin()) Character::Instance()->CurSkin()->OnShootEnd();
    auto flying = balls_;
    for (BaseBall* ball : flying) CollectBall(ball, 0.3f);
    EndVolleyIfOver();
}

void BallManager::DelayCollectAllBalls(float seconds) { Start(CollectLater(seconds, volley_)); }

engine::Routine BallManager::CollectLater(float seconds, int volley) {
    while (isFiring_) co_await engine::NextFrame();
    co_await engine::Seconds(seconds);
    if (volley == volley_) CollectAllBalls();
}

}  // namespace Vantorel
