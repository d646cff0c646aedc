#include "battle/combat/ActionPlayer.h"

#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/SkillManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/ElementManager.h"
#include "core/GeometryUtil.h"
#include "core/data/DataManager.h"

namespace Vantorel {

engine::Vector2 ActionPlayer::ActionArgs::PlaceOf(const ActionArgSetting& setting, const HitContext& cause) const {
    if (setting.ballPos && cause.ball) return cause.ball->Position();
    return setting.brickPos && cause.brick ? cause.brick->Center() : pos;
}

ActionPlayer::ActionArgs ActionPlayer::ActionArgs::Override(const ActionArgSetting& setting, HitContext* cause) const {
    ActionArgs args = *this;
    args.hit = cause;
    const GlobalGroup& run = *DataManager::buffRT;
    if (setting.randomElement) args.element = ElementManager::RandomElement();
    if (setting.value.type != SpecialData::Type::None) args.value = setting.value.Get(cause);
    if (setting.valFromSkill && skill != SkillType::NoneSkill) args.value = static_cast<float>(run.GetLevel(skill));
    if (setting.valFromElement && element != ElementType::None) args.value = static_cast<float>(run.GetLevel(element));
    if (setting.upDir) args.dir = GeometryUtil::RandomDirection(45);
    bool isPlain = args.element == ElementType::None;
    if (isPlain && setting.globalElement) args.skillElement = ElementManager::Instance()->usedElement;
    if (cause) args.pos = PlaceOf(setting, *cause);
    if (BaseBrick* target = cause ? cause->brick.Get() : nullptr) {
        args.brick = target;
        if (isPlain && setting.brickElement) args.skillElement = target->DebuffElement();
    }
    if (BaseBall* ball = cause ? cause->ball.Get() : nullptr) {
        if (setting.ballDir) args.dir = ball->PreVelocity();
        if (setting.ballElement && element == ElementType::None) args.skillElement = ball->elementType();
    }
    if (setting.randomBrick)
        if (BaseBrick* random = BrickManager::Instance()->RandomBrick()) {
            args.brick = random;
            args.pos = random->Center();
        }
    return args;
}

void ActionPlayer::play(ActionPlayer::Type type, const ActionArgs& args) {
    int count = engine::ToInt(args.value);
    auto* balls = BallManager::Instance();
    auto* character = Character::Instance();
    HitContext own;  // of actions that no hit has caused
    HitContext& hit = args.hit ? *args.hit : own;
    switch (type) {
        case Type::GenerateBall: balls->GenerateBalls(args.pos, count, args.skill, args.element, false); break;
        case Type::GenerateStar: balls->GenerateBalls(args.pos, count, SkillType::DrillSkill, args.element, false); break;
        case Type::CloneBall: balls->CloneBall(hit.ball.Get(), args.pos, args.dir); break;
        case Type::PlaySkill:
            if (args.skill != SkillType::NoneSkill) SkillManager::PlaySkill(args.skill, args.skillElement, args.pos, args.hit, count, false);
            else if (args.element != ElementType::None)
                ElementManager::Instance()->ElementReaction(args.brick.Get(), args.element, args.pos, args.dir, hit, count, false);
            break;
        case Type::PlayWeather: ElementManager::Instance()->ElementWeather(args.element); break;
        case Type::BallEvolution: balls->BallEvolution(args.skill); break;
        case Type::AddBuff: BuffManager::Instance()->AddBuff({count, 0, 1}); break;
        case Type::AddHp: character->AddPercentHealth(args.value); break;
        case Type::AddEnergy: character->AddEvolutionEnergy(args.value); break;
        case Type::BreakShield:
            if (args.brick) args.brick->BreakShield(hit);
            break;
        case Type::SetDamage:
            if (args.brick) {
                own.brick = args.brick;
                own.damageType = RogueUtil::GetDamageType(args.skill, args.skillElement);
                args.brick->SetDamage(args.value, own, 1);
            }
            break;
        case Type::AddBall: balls->AddBall(SkillType::NoneSkill, count); break;
        case Type::None:
        case Type::GenerateDoor:
        case Type::End: break;
    }
}

}  // namespace Vantorel
