// Settings that are no part of a single level: how the skills of the boss and of the player rearrange the portals of chapter 1, and the maps and
// bricks of endless and bonus runs.
#pragma once

#include <vector>

#include "core/data/MapEvent.h"
#include "core/data/SpecialEvent.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

namespace SubLevel {

/// Keys of `SubLevelConfig::brickGroup`, the lists of kinds of bricks for endless runs and for bonus runs (`Gold`). `Normal`: usual bricks. `Boss`:
/// bosses that come alone. `BossMiddle`: bosses that come in pairs.
enum class BrickGroupType : int32_t {
    None = 0,
    Endless = 10000,
    EndlessNormal,
    EndlessBossMiddle,
    EndlessBoss,
    Gold = 20000,
    GoldNormal,
    GoldBossMiddle,
    GoldBoss
};
ENUM_NAMES(BrickGroupType, None, Endless, EndlessNormal, EndlessBossMiddle, EndlessBoss, Gold, GoldNormal, GoldBossMiddle, GoldBoss)

/// Selects rounds by a repeating pattern, up to `endRound`. For example, `startRound` 3, `interval` 5 and `last` 2 select the rounds 3, 4, 8, 9, 13,
/// 14 and so on.
struct CycleData {
    int interval = 1, startRound = 0, endRound = 999, last = 1;
    bool IsTrigger(int round) const {
        return startRound <= round && round <= endRound && (interval == 0 ? round - startRound : (round - startRound) % interval) < last;
    }
    FIELDS(interval, startRound, endRound, last)
};
struct CycleEventData {
    CycleData cycle;
    RandomList<SubLevelMapEvent> randomEvent;
    FIELDS(cycle, randomEvent)
};
struct CycleSpecialData {
    CycleData cycle;
    RandomList<SpecialEventInfo> randomEvent;
    FIELDS(cycle, randomEvent)
};

/// Extra bricks and special events that a map of endless and bonus runs brings in certain rounds, besides its generated bricks.
struct MapFeatureGenerater {
    std::vector<CycleEventData> cycleEvents;
    std::vector<CycleSpecialData> specialEvents;  ///< if several match a round, only the first one happens
    FIELDS(cycleEvents, specialEvents)
};
struct MapInfo {
    int templateIdx = 0, backGroundIdx = 0;
    MapFeatureGenerater featrue;
    FIELDS(templateIdx, backGroundIdx, featrue)
};

}  // namespace SubLevel

struct SubLevelConfig : engine::DataAsset {
    // --- Arrangements of the first chapter's portals ---
    /// Arrangements of the portals for the skills of the boss of chapter 1, by `BossSkill`; the first entry is unused.
    std::vector<SubLevel::PipePortalRTGroup> pipeBossSkill;
    SubLevel::PipePortalRTGroup playerSkill;

    // --- Endless and bonus runs; GroupRules.h tells how they get harder ---
    engine::OrderedMap<SubLevel::BrickGroupType, std::vector<SubLevel::SubLevelBrickRTSetting>> brickGroup;
    SubLevel::SubLevelMapEvent LotsBrickGenerater, NormalOnBossGenerater, OneBossGenerater, DoubleBossGenerater;
    /// Coefficients of the formulas in GroupRules.h for the hit points of bricks.
    float EndlessAdd = 0, EndlessMul = 0, EndlessPow = 0, BounsAdd = 0, BounsMul = 0, BounsPow = 0;
    std::vector<SubLevel::MapInfo> allEndlessMap, allBonusMap;

    static const SubLevelConfig& Get() { return *engine::Load<SubLevelConfig>("Data/SubLevelConfig"); }

    FIELDS(pipeBossSkill, playerSkill, brickGroup, LotsBrickGenerater, NormalOnBossGenerater, OneBossGenerater, DoubleBossGenerater, EndlessAdd,
           EndlessMul, EndlessPow, BounsAdd, BounsMul, BounsPow, allEndlessMap, allBonusMap)
};

}  // namespace Vantorel
