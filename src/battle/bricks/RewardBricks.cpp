#include "battle/bricks/RewardBricks.h"

#include <vector>

#include "archive/SoundManager.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/GeometryUtil.h"
#include "core/data/DataManager.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

REGISTER_COMPONENT(AddAbilityBrick)
REGISTER_COMPONENT(AddBallBrick)
REGISTER_COMPONENT(BonusBrick)
REGISTER_COMPONENT(StarBrick)
REGISTER_COMPONENT(SurpriseBrick)

using engine::Vector2, engine::Vector3;

namespace {

/// Shows a copy of the brick's picture that grows and fades.
void PuffUp(const BaseBrick& brick) {
    if (brick.mainSprite)
        EffectManager::Instance()->GenerateSpriteEffect(*brick.mainSprite, {.zoom = {2, 2, 2}, .finalColor = {1, 1, 1, 0}, .time = 0.5f});
}

/// How many balls have got an element from any element gate since the last such gate was made: all gates share one limit.
int elementsGiven = 0;

}  // namespace

// --- The gate ---

void AddAbilityBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    usedCnt_ = 0;
    SetBoxColliderSize({1, 0.1f});
    if (operation) operation->GetTransform().SetLocalScale({1 / info.scale.x, 1 / info.scale.y, 1});
    ChooseOperation();
    if (info.element != ElementType::None) elementsGiven = 0;
}

void AddAbilityBrick::Release() {
    BaseBrick::Release();
    effect_.UnBind();
}

void AddAbilityBrick::ChooseOperation() {
    constexpr BallChangeType ALL[] = {BallChangeType::Add, BallChangeType::Minus, BallChangeType::Multiply, BallChangeType::Divide};
    auto& random = engine::GameRandom();
    change_ = Info().ballChange;
    if (change_ == BallChangeType::RandAll) change_ = ALL[random.Range(0, 4)];
    else if (change_ == BallChangeType::RandMinusOrDiv) change_ = random.Range(0, 2) == 0 ? BallChangeType::Minus : BallChangeType::Divide;
    else if (change_ == BallChangeType::RandAddOrMul) change_ = random.Range(0, 2) == 0 ? BallChangeType::Add : BallChangeType::Multiply;
    bool isDrawn = change_ != Info().ballChange;
    number_ = !isDrawn                           ? Info().ballChangeNum
              : change_ == BallChangeType::Add   ? random.Range(5, 10)
              : change_ == BallChangeType::Minus ? random.Range(7, 16)
                                                 : random.Range(2, 5);
    ShowOperation();
}

void AddAbilityBrick::ShowOperation() {
    const auto& config = ConfigAs<AddAbilityBrickConfig>();
    bool isGain = change_ == BallChangeType::Add || change_ == BallChangeType::Multiply;
    const engine::Template* looks = Info().element != ElementType::None ? config.selfEffect.GetValue(Info().element).Get()
                                    : isGain                            ? config.mathSelfEffectAdd.Get()
                                                                        : config.mathSelfEffectMinus.Get();
    effect_.UnBind();
    effect_.Bind(looks, effectRoot ? *effectRoot : Root());
    if (Info().element != ElementType::None) DrawWithIt(effect_.Effect());  // the sign of the element couldn't be recognised in its glow
    bool hasOperation = change_ != BallChangeType::None;
    if (operation) operation->SetActive(hasOperation);
    if (const auto* picture = config.signs.Find(change_); sign && picture) sign->sprite = *picture;
    if (numberText) numberText->SetText(std::to_string(number_));
}

void AddAbilityBrick::OnEntered() {
    if (Info().element != ElementType::None) ConfigAs<AddAbilityBrickConfig>().enterEffect.GetValue(Info().element).Play(Center());
}

void AddAbilityBrick::PlayHitEffect(Vector2 position) const {
    const auto& config = ConfigAs<AddAbilityBrickConfig>();
    bool isGain = change_ == BallChangeType::Add || change_ == BallChangeType::Multiply;
    const EffectPair& effect = Info().element != ElementType::None ? config.ballAddAbilityEffect.GetValue(Info().element)
                               : isGain                            ? config.mathAdd
                                                                   : config.mathMinus;
    effect.Play(position, engine::LooksRandom().InUnitCircle());
}

void AddAbilityBrick::TriggerByBall(BaseBall& ball) { change_ == BallChangeType::None ? GiveElement(ball) : ChangeBall(ball); }

void AddAbilityBrick::GiveElement(BaseBall& ball) {
    if (!ball.HasElement()) {
        ball.AddElement(Info().element, BallManager::Instance()->GetElementExcutor(Info().element));
        PlayHitEffect(ball.Position());
        ++usedCnt_;
        ++elementsGiven;
    }
    ball.UpdateEffect();
    if (elementsGiven <= ConfigAs<AddAbilityBrickConfig>().maxUseTime.GetValue(Info().element)) return;
    for (BaseBrick* brick : std::vector(BrickManager::Instance()->Bricks())) {  // a copy of the list, because destroyed gates leave it
        auto* gate = dynamic_cast<AddAbilityBrick*>(brick);
        if (!gate || gate->Info().element == ElementType::None) continue;
        gate->PlayHitEffect(gate->Center());
        EventCenter::EventTrigger(DESTROY_BRICK, brick);
    }
}

void AddAbilityBrick::ChangeBall(BaseBall& ball) {
    int place = ++usedCnt_;  // number of this ball among those of the round, from 1
    Vector2 position = ball.Position();
    auto take = [&] { BallManager::Instance()->CollectBall(&ball, 0); };
    switch (change_) {
        case BallChangeType::Add:
            if (place != 1) return;
            CloneBall(ball, number_, true);
            break;
        case BallChangeType::Minus:
            if (place > number_) return;
            take();
            break;
        case BallChangeType::Multiply:
            if (ball.isClone || ball.beCloned) return;
            ball.beCloned = true;
            CloneBall(ball, number_ - 1, false);
            break;
        case BallChangeType::Divide:
            if (number_ != 0 && place % number_ == 0) return;
            take();
            break;
        default: return;
    }
    PlayHitEffect(position);
}

void AddAbilityBrick::CloneBall(BaseBall& ball, int count, bool areFull) {
    for (; count > 0; --count) {
        Vector2 direction = GeometryUtil::RandomVelocity(1, ball.PreVelocity(), 30);
        BaseBall* clone = BallManager::Instance()->CloneBall(&ball, ball.Position(), direction);
        clone->isClone = !areFull;  // full clones count as new balls: the next gate may multiply them
    }
}

void AddAbilityBrick::DoBeforeMove(bool endByClock) {
    BaseBrick::DoBeforeMove(endByClock);
    usedCnt_ = 0;
    SetHp(Hp() - 1);
    if (Hp() <= 0) {
        ConfigAs<AddAbilityBrickConfig>().ballAddAbilityEffect.GetValue(Info().element).Play(Center(), engine::LooksRandom().InUnitCircle());
        return EventCenter::EventTrigger(DESTROY_BRICK, this);
    }
    ChooseOperation();
}

// --- Balls and coins ---

void AddBallBrick::OnDie() {
    const auto& config = ConfigAs<AddBallBrickConfig>();
    BallManager::Instance()->AddBall(config.addSkill, config.addCnt);
    config.gainEffect.Value().Play(Center());
    PuffUp(*this);
    BrickManager::Instance()->FlyIntoCharacter(*this, 0.5f, [this] { BaseBrick::OnDie(); });
}

void BonusBrick::OnDie() {
    if (!GameManager::Instance()->isVictory()) CoinManager::Instance()->CreateCoinOnPresent(Center(), false);
    BaseBrick::OnDie();
}

// --- Star and surprise, which fall from the sky ---

/// Lets a copy of the template `piece` fall from above the field. The brick appears where it lands.
static void FallIn(BaseBrick& brick, const engine::Template* piece, std::string_view sound, bool isAnimated) {
    constexpr float SKY = 13;
    Vector2 place = BrickManager::GetPositionByCoordinates(brick.currCol(), brick.currRow());
    brick.GetTransform().SetPosition(place);
    brick.GetTransform().SetLocalScale({1, 1, 1});
    brick.SetAllColliderEnabled(!isAnimated);
    brick.SetAllRendererEnabled(!isAnimated);  // set in any case: in an earlier life the object may have ended while its piece was falling
    if (!isAnimated) return;
    SoundManager::Play(sound);
    BrickManager::Instance()->FlyPiece(piece, {place.x, SKY}, place, 1, [brick = engine::Ref<BaseBrick>(&brick), life = brick.LifeNumber()] {
        if (!brick || brick->LifeNumber() != life) return;
        brick->SetAllColliderEnabled(true);
        brick->SetAllRendererEnabled(true);
    });
}

void StarBrick::Init(const BrickInfo& info) {
    BaseBrick::Init(info);
    rounds_ = 0;
    element_ = info.element == ElementType::None ? ElementRandomPool::GetElement() : info.element;
    if (mainSprite) mainSprite->color = DataManager::global().sightingLineColor.GetValue(element_);
    if (sign) sign->sprite = ConfigAs<StarBrickConfig>().signs.GetValue(element_);
}

void StarBrick::Enter(bool isAnimated) {
    const auto& config = ConfigAs<StarBrickConfig>();
    FallIn(*this, config.starBallPrefab.Get(), config.fallSound, isAnimated);
}

void StarBrick::OnRoundEnd() { rounds_ = std::min(rounds_ + 1, ROUNDS); }

void StarBrick::TriggerEffect() {
    rounds_ = 0;
    engine::ScaleTo(Root().GetTransform(), {0, 0, 1}, 1)
        .SetEase(engine::Ease::InBack)
        .OnComplete([this, hold = BrickManager::Instance()->remainEvent.Take()] {
            ElementRandomPool::PutElement(element_);
            BrickManager::Instance()->TakeBrickInPool(*this, false);
            BrickManager::Instance()->CheckShowWarning();
        });
}

void StarBrick::OnDie() {
    auto* game = GameManager::Instance();
    if (game->gameMode == GameMode::NormalMode && !LevelManager::Instance()->IsInSubLevel()) game->SetChooseSkillCount(game->ChooseSkillCount() + 1);
    ElementRandomPool::PutElement(element_);
    // Between two shots no ball can start. A star that dies then, because a boss lands on it, for example, falls again when the turn ends.
    if (StateMachine::Instance()->CurrentState() == StateName::Shooting)
        BallManager::Instance()->GenerateBalls(Center(), 1, SkillType::DrillSkill, element_, false);
    else BrickManager::Instance()->GenerateStarCoordinates(1);
    BaseBrick::OnDie();
}

void SurpriseBrick::Enter(bool isAnimated) {
    const auto& config = ConfigAs<SurpriseBrickConfig>();
    FallIn(*this, config.surpriseFallPrefab.Get(), config.fallSound, isAnimated);
}

void SurpriseBrick::OnDie() {
    if (StateMachine::Instance()->CurrentState() == StateName::Shooting)
        EffectManager::Instance()->SpawnQuestion(ConfigAs<SurpriseBrickConfig>().quesionPrefab.Value().Value().Effect.Get(), Center());
    else GameManager::Instance()->OfferBuff();
    PuffUp(*this);
    BaseBrick::OnDie();
}

}  // namespace Vantorel
