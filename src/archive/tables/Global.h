// Settings for stamina, rookie tasks, the money box, the ranking list, offline rewards and the prices of power-ups. `Tables::Global` is the only
// object of this type.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace cfg::One {

struct Global {
    int MaxVitality = 0;                                          ///< stamina at which regeneration stops
    int VitalityMain = 0, VitalityCoin = 0, VitalityEndless = 0;  ///< stamina that it costs to enter a main-line, a bonus or an endless level
    int VitalityCD = 0;                                           ///< seconds in which one point of stamina regenerates
    /// `SevenDayLast`: not used. `SevenDayDisplay`: days from the opening of the tasks for new players until they end.
    int SevenDayLast = 0, SevenDayDisplay = 0;
    int PiggyBankLast = 0;                                        ///< not used: days after which a full money box would disappear
    int RankListNum = 0;                                          ///< maximum number of players in the ranking list
    int AfkCdMinute = 0,         ///< minutes that the player has to wait between two offline rewards
        AfkMaxTimeHour = 0,      ///< maximum number of hours that one offline reward pays
        AfkQuickVitality = 0,    ///< price in stamina of a quick offline reward, which the player gets without waiting
        AfkQuickHour = 0,        ///< number of hours that a quick offline reward pays
        AfkQuickAwardLimit = 0;  ///< how many quick offline rewards a player can get in the whole game
    int AfkFirstReward = 0, BonusClearRounds = 0;
    int PropPriceSightingline = 0, PropPriceLegendbuffs = 0, PropPriceClearbricks = 0, PropPriceGetprop = 0;

    int GetVitalityConsume(Vantorel::LevelType type) const {
        switch (type) {
            case Vantorel::LevelType::MainLine: return VitalityMain;
            case Vantorel::LevelType::Bonus: return VitalityCoin;
            case Vantorel::LevelType::Endless: return VitalityEndless;
            default: return 0;
        }
    }

    void ListFields(engine::FieldList& list) {
        list.Add("MaxVitality, VitalityMain, VitalityCoin, VitalityEndless, VitalityCD, SevenDayLast, SevenDayDisplay, PiggyBankLast, RankListNum",
                 MaxVitality, VitalityMain, VitalityCoin, VitalityEndless, VitalityCD, SevenDayLast, SevenDayDisplay, PiggyBankLast, RankListNum);
        list.Add("AfkCdMinute, AfkMaxTimeHour, AfkQuickVitality, AfkQuickHour, AfkQuickAwardLimit, AfkFirstReward, BonusClearRounds", AfkCdMinute,
                 AfkMaxTimeHour, AfkQuickVitality, AfkQuickHour, AfkQuickAwardLimit, AfkFirstReward, BonusClearRounds);
        list.Add("PropPriceSightingline, PropPriceLegendbuffs, PropPriceClearbricks, PropPriceGetprop", PropPriceSightingline, PropPriceLegendbuffs,
                 PropPriceClearbricks, PropPriceGetprop);
        list.Key("VitalityCD", "vitality_CD");
    }
};

}  // namespace cfg::One
