#include "battle/combat/ElementManager.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "battle/Character.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/Airflow.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/LevelManager.h"
#include "core/GeometryUtil.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

REGISTER_COMPONENT(ElementManager)

using engine::Vector2;

static constexpr int SHAKES = 8;  ///< shakes of the view before a weather strikes
static constexpr float STORM = 0.5f;  ///< seconds that the turn still waits after the strike

void ElementManager::Init() {
    StopRoutines();
    remainEvent.Clear();
    usedElement = ElementType::None;
}

ElementType ElementManager::RandomElement() { return static_cast<ElementType>(engine::GameRandom().Range(1, 5)); }

void ElementManager::ElementReaction(BaseBrick* brick, ElementType element, Vector2 position, Vector2 direction, HitContext& hit, int level,
                                     bool first) {
    if (!brick || !brick->GetObject().IsActive() || brick->IsHard(hit, position)) return;
    StatisticsManager::Instance()->TriggerElement(&hit, element, first);
    if (element == ElementType::Fire || element == ElementType::Ice) {
        DebuffType own = element == ElementType::Fire ? DebuffType::Firing : DebuffType::Freezing;
        if (brick->AttachedDebuff() == DebuffType::None || brick->AttachedDebuff() == own) {
            brick->AttachDebuff(own, level);
        } else if (DataManager::buffRT->CheckReflect(DamageType::Melt)) {
            MeltPlay(*brick, 1, hit);
        }
        BrickManager::Instance()->CheckShowWarning();  // a frozen brick in the last row is no danger
    } else if (element == ElementType::Wind && !engine::IsNoDirection(direction) && level > 0) {
        if (level > 1) return BigWind(position, direction, hit);
        SoundManager::Play(DataManager::elementTable().wind.elementEffectPair.Audio);
        WindReaction(position, direction, hit);
    } else if (element == ElementType::Thunder) {
        OnThunderHit(*brick, hit, level);
    }
}

void ElementManager::MeltPlay(BaseBrick& brick, int multi, HitContext& hit) {
    const ElementTable& table = DataManager::elementTable();
    hit.damageType = hit.damageType | DamageType::Melt;
    table.meltEffect.Play(brick.Center());
    EventRecord::OnTriggerReflect(DamageType::Melt);
    int life = brick.LifeNumber();
    brick.SetDamage(table.meltDamage.Value() * static_cast<float>(multi), hit, 1);
    if (brick.LifeNumber() == life) brick.AttachDebuff(DebuffType::None, 1);
}

// --- Spreading ---

void ElementManager::MeltAway(BaseBrick& brick, int multi) {
    HitContext hit;
    hit.brick = &brick;
    MeltPlay(brick, multi, hit);
}

void ElementManager::FireDeffuse(BaseBrick* brick, int fireLayer) {
    if (!brick || !brick->GetObject().IsActive()) return;
    if (brick->AttachedDebuff() == DebuffType::Freezing) return MeltAway(*brick, fireLayer);
    if (brick->AttachedDebuff() == DebuffType::Firing) {
        brick->fireLayer += fireLayer;
    } else {
        brick->AttachDebuff(DebuffType::Firing, 1);
        if (brick->AttachedDebuff() == DebuffType::Firing) brick->fireLayer = fireLayer;
    }
}

void ElementManager::IceDeffuse(BaseBrick* brick) {
    if (!brick || !brick->GetObject().IsActive() || brick->ExtremelyCold()) return;
    if (brick->AttachedDebuff() == DebuffType::Firing) MeltAway(*brick, brick->fireLayer);
    else brick->AttachDebuff(DebuffType::Freezing, 1);
}

// --- Wind ---

void ElementManager::WindReaction(Vector2 position, Vector2 direction, const HitContext& hit) {
    const engine::Template* flow = DataManager::elementTable().wind.elementEffectPair.Effect.Get();
    engine::Object* made = EffectManager::Instance()->GenerateEffect(flow, position);
    if (auto* airflow = made ? made->Get<Airflow>() : nullptr)
        airflow->Init(direction, hit.brick ? hit.brick->DebuffElement() : ElementType::None, hit);
}

void ElementManager::BigWind(Vector2 position, Vector2 direction, const HitContext& hit) {
    SoundManager::Play(DataManager::elementTable().wind.bigWindSound);
    for (float angle : {45.0f, 135.0f, -45.0f, -135.0f}) WindReaction(position, GeometryUtil::RotateDirection(direction, angle), hit);
}

// --- Thunder ---

void ElementManager::OnThunderHit(BaseBrick& brick, const HitContext& hit, int level) {
    brick.thunderCnt = std::min(DataManager::buffRT->thunderMulCnt, brick.thunderCnt + 1);
    Start(Conduct(&brick, hit, level));
}

engine::Routine ElementManager::Conduct(engine::Ref<BaseBrick> first, HitContext hit, int level) {
    auto hold = remainEvent.Take();
    std::set<const BaseBrick*> visited{first.Get()};
    struct Struck {
        engine::Ref<BaseBrick> brick;
        int life;
    };
    std::vector<Struck> wave{{first, first->LifeNumber()}};
    for (;;) {
        std::vector<Struck> next;
        for (const auto& [brick, life] : wave) {
            if (!brick || brick->LifeNumber() != life || !brick->GetObject().IsActive()) continue;
            auto neighbours = BrickManager::Instance()->SelectSurroundBrick(*brick);
            ThunderPlay(brick->Center(), brick->DebuffElement(), hit, level);
            const GlobalGroup& run = *DataManager::buffRT;
            for (BaseBrick* neighbour : neighbours) {
                ElementType element = neighbour->DebuffElement();
                if (visited.contains(neighbour) || !run.CheckReflect(ElementType::Thunder, element)) continue;
                // The limit is for the whole round: conductions of other strikes count, too.
                if (neighbour->thunderConductTime >= run.GetSpreadCnt(element)) continue;
                ++neighbour->thunderConductTime;
                visited.insert(neighbour);
                next.push_back({neighbour, neighbour->LifeNumber()});
            }
        }
        if (next.empty()) co_return;
        wave = std::move(next);
        co_await engine::Seconds(0.4f);
    }
}

void ElementManager::ThunderPlay(Vector2 position, ElementType brickElement, const HitContext& hit, int level) {
    if (!DataManager::buffRT->CheckReflect(ElementType::Thunder, brickElement)) brickElement = ElementType::None;
    DataManager::elementTable().thunder.Get(brickElement, level).Play(position, &hit);
    if (brickElement == ElementType::Fire) EventRecord::OnTriggerReflect(DamageType::ThunderOnFire);
    if (brickElement == ElementType::Ice) EventRecord::OnTriggerReflect(DamageType::ThunderOnIce);
}

void ElementManager::RandomLighting(const HitContext* hit) {
    BaseBrick* brick = BrickManager::Instance()->RandomBrick();
    if (!brick) return;
    HitContext own;
    own.elementType = ElementType::Thunder;
    own.damageType = RogueUtil::GetThunderType(brick->DebuffElement());
    own.brick = brick;
    own.hitPoint = own.gridPoint = brick->Center();
    OnThunderHit(*brick, hit ? *hit : own, 1);
}

void ElementManager::DelayRandomLighting(const HitContext* hit) {
    After(0.4f, [this, kept = hit ? std::optional(*hit) : std::nullopt, hold = remainEvent.Take()] { RandomLighting(kept ? &*kept : nullptr); });
}

// --- Burns ---

void ElementManager::DebuffSettlement() {
    for (BaseBrick* brick : BrickManager::Instance()->SelectFiringBrick()) {
        if (!brick->GetObject().IsActive()) continue;
        brick->Wince();
        Start(Burn(brick));
    }
}

engine::Routine ElementManager::Burn(engine::Ref<BaseBrick> brick) {
    // The layers are split into powers of two. Each is a pulse of so many hits, the smallest first: 5 layers burn once, then four times.
    int life = brick->LifeNumber(), layers = brick->fireLayer;
    float interval = DataManager::global().fireInterval;
    auto isOver = [&] { return !brick || brick->LifeNumber() != life || brick->isDestroyed; };
    for (int hits = 1; hits <= layers; hits *= 2) {
        if ((layers & hits) == 0) continue;
        Vector2 place = brick->Center();
        DamageCalculator::DoFiringSettlementDamage(*brick, hits);
        DataManager::elementTable().fire.fireBurnEffect.Play(place, nullptr, &remainEvent);
        if (isOver()) co_return;
        co_await engine::Seconds(interval);
        if (isOver()) co_return;
        if (brick->isProp() || brick->uninjurable || brick->immuneElement) break;
    }
    brick->SetElementRemainRound(brick->ElementRemainRound() - 1);
}

// --- Weathers ---

static bool CanBeStruck(const BaseBrick* brick) {
    return brick->GetObject().IsActive() && !brick->isProp() && !brick->immuneElement && !brick->uninjurable;
}

void ElementManager::ElementWeather(ElementType element) {
    const bool hasGoal = std::ranges::any_of(BrickManager::Instance()->Bricks(), CanBeStruck);
    if (hasGoal && DataManager::elementTable().GetConfig(element)) Start(WeatherPlay(element));
}

engine::Routine ElementManager::WeatherPlay(ElementType element) {
    if (element == ElementType::Ice) DataManager::buffRT->iceRound = 2;
    engine::Ref<CharacterBaseSkin> skin = Character::Instance()->CurSkin();
    const BaseElementConfig& config = *DataManager::elementTable().GetConfig(element);
    RandomExecutor rule;
    rule.Init(config.weatherRule);
    co_await Weather(config.weatherPreEffect, config.weatherEffect, [&](int shakesLeft) {
        if (shakesLeft == SHAKES && skin) skin->PrepareReleaseSkill();
        rule.Reset();
        if (shakesLeft == 0) StrikeField(element, rule, FinalStrike(element));
        else if (element == ElementType::Thunder && (shakesLeft == 7 || shakesLeft == 4)) StrikeField(element, rule, {});
        if (shakesLeft == 0 && skin) skin->ReleaseSkillStart();
    });
    if (skin) skin->ReleaseSkillEnd();
}

engine::Routine ElementManager::Weather(EffectPair before, EffectPair strike, std::function<void(int)> onShake) {
    auto* levels = LevelManager::Instance();
    auto isComing = remainEvent.Take();  // taken before the wait: else the turn could go on between the pending work and the weather
    while (levels->remainEvent.n() > 0) co_await engine::NextFrame();
    auto hold = levels->remainEvent.Take();
    onShake(SHAKES);
    CameraManager::Instance()->ShowEffect(before, 5);
    co_await engine::Seconds(0.7f);
    for (int shake = 1; shake <= SHAKES; ++shake) {
        EffectManager::Instance()->ShakeCamera(0.09f, 0.04f * static_cast<float>(shake), 200, false, false);
        co_await engine::Seconds(0.1f);
        onShake(SHAKES - shake);
    }
    EffectManager::Instance()->ShakeCamera(0.3f, 1.5f, 200, true, true);
    CameraManager::Instance()->ShowEffect(strike, 5);
    co_await engine::Seconds(STORM);
}

ElementManager::Strike ElementManager::FinalStrike(ElementType element) {
    const GlobalGroup& run = *DataManager::buffRT;
    float damage = DataManager::elementTable().GetConfig(element)->elementDamage.Value();
    switch (element) {
        case ElementType::Fire: return {damage * static_cast<float>(run.fireLayer), run.fireLayer};
        case ElementType::Ice: return {std::pow(damage, 1.5f), run.iceRound};
        default: return {0, 2};
    }
}

void ElementManager::StrikeField(ElementType element, RandomExecutor& rule, const Strike& strike) {
    for (BaseBrick* brick : std::vector(BrickManager::Instance()->Bricks())) {
        if (!rule.TryTrigger() || !CanBeStruck(brick)) continue;
        Vector2 place = brick->Center();
        DataManager::ballTable().ball.ballHitEffectPair.GetValue(element).Play(place);
        HitContext hit;
        hit.brick = brick;
        hit.damageType = RogueUtil::GetDamageType(element);
        hit.elementType = element;
        hit.hitPoint = hit.gridPoint = place;
        if (strike.damage > 0) brick->SetDamage(strike.damage, hit, 1);
        ElementReaction(brick, element, place, GeometryUtil::RandomDirection(180), hit, strike.level, true);
    }
}

}  // namespace Vantorel
