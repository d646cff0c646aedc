#include "battle/combat/Conditions.h"

#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/RogueManager.h"

namespace Vantorel {

REGISTER_RECORD(ConditionTrue)
REGISTER_RECORD(DamageTypeCondition)
REGISTER_RECORD(SpecialInfoCondition)
REGISTER_RECORD(GlobalQueryCondition)

float SpecialData::GetRaw(const HitContext* hit) const {
    const BaseBall* ball = hit ? hit->ball.Get() : nullptr;
    const BaseBrick* brick = hit ? hit->brick.Get() : nullptr;
    const BrickManager& field = *BrickManager::Instance();
    auto ofBall = [ball](int ShootingData::* value) { return ball ? static_cast<float>(ball->Shooting.*value) : 0; };
    auto ofRound = [](StatisticsType type) {
        auto* statistics = StatisticsManager::Instance();
        return statistics ? static_cast<float>(statistics->Query({.type = type}, StatisticsManager::QueryType::Round)) : 0;
    };
    switch (type) {
        case Type::SelfCombo: return ofBall(&ShootingData::combo);
        case Type::SelfKill: return ofBall(&ShootingData::kill);
        case Type::SelfHitWall: return ofBall(&ShootingData::hitWall);
        case Type::SelfID: return ofBall(&ShootingData::id);
        case Type::HitWallRecent: return ofBall(&ShootingData::hitWallRecent);
        case Type::RoundCombo: return ofRound(StatisticsType::Combo);
        case Type::RoundKill: return ofRound(StatisticsType::Kill);
        case Type::FireCnt: return static_cast<float>(field.DebuffBrickCnt(DebuffType::Firing));
        case Type::IceCnt: return static_cast<float>(field.DebuffBrickCnt(DebuffType::Freezing));
        case Type::FireLayer: return brick ? static_cast<float>(brick->fireLayer) : 0;
        case Type::IceLayer: return !brick || brick->AttachedDebuff() != DebuffType::Freezing ? 0 : brick->ExtremelyCold() ? 2 : 1;
        case Type::DistanceFromCharacter: return brick ? static_cast<float>(brick->currRow()) : 0;
        case Type::AroundBrickCnt: return brick ? static_cast<float>(field.CalcAroundBricks(brick->currRow(), brick->currCol())) : 0;
        case Type::BrickHp: return brick ? brick->Hp() : 0;
        case Type::BrickMaxHp: return brick ? brick->InitialHp() : 0;
        case Type::IsBoss:
        case Type::IsNormal: return brick && brick->isBoss() ? 1 : 0;
        case Type::CharacterEnergy: return Character::Instance() ? Character::Instance()->RawEnergyRate() : 0;
        case Type::IsEvolution: return Character::Instance() && !Character::Instance()->IsEvolutionState() ? 1 : 0;
        case Type::IsInDanger: return field.HasEndLineBrick() ? 1 : 0;
        case Type::FlyTime: return static_cast<float>(engine::Time::Real()) - BallManager::Instance()->ShootTime();
        case Type::AccelerateLevel: return static_cast<float>(GameManager::Instance()->accelerateLevel);
        case Type::BallCnt: return static_cast<float>(Rogue::RogueManager::Instance()->shootBallCnt());
        case Type::None:
        case Type::Zero:
        case Type::End: return 0;
    }
    return 0;
}

float SpecialData::Get(const HitContext* hit) const {
    if (type == Type::None) return 1;
    float value = (GetRaw(hit) + addFix) * mulFix;
    return value < min ? min : std::min(value, max);
}

bool SpecialInfoCondition::isTrue(const HitContext* hit) const {
    return StatisticsUtil::Compare(data.Get(hit), result, compare, hit ? static_cast<float>(hit->comboAdd) : 0);
}

}  // namespace Vantorel
