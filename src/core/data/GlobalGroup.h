// The modifiers of a battle: attack, health, critical hits, energy, the rules and levels of elements and skills, and so on.
//
// They are computed in three steps: the buff table contains the base values (`BuffTb::global`); `CharacterManager` adds the character's abilities to
// a copy; and `BuffManager` adds the player's buffs to a second copy. Battles read the result: `DataManager::buffRT`.
#pragma once

#include "core/data/TriggerRule.h"

namespace Vantorel {

struct GlobalGroup {
    float atk = 0, hp = 0, critRate = 0, critDamage = 0;
    float energyRate = 0;     ///< factor for the energy that the character gains: 1 in the buff table; buffs add to it, such as 0.1 for 10 % more
    int initBall = 0;         ///< number of balls that the player has in addition to the level's own number
    float damageOnSkill = 0;  ///< increase of the attack while the character is transformed, such as 0.5 for 50 %; not against bosses

    // --- Elements of balls ---
    /// Decides at each hit of a fire ball whether the fire takes effect. `iceBall`, `thunderBall` and `windBall` do the same for other balls.
    RandomRule fireBall = Nothing();
    /// `fireLayer`: the highest level of burning that hits can give a brick. `fireRound`: the number of rounds for which the brick burns.
    int fireLayer = 0, fireRound = 0;
    int fireThunderSpread = 0;  ///< how often in a round lightning can jump to the same burning brick
    int fireStrong = 0;  ///< level of the element fire; `iceStrong`, `thunderBig` and `windExplore` are the levels of the other elements
    RandomRule iceBall = Nothing();
    int iceLayer = 0, iceRound = 0, iceThunderSpread = 0, iceStrong = 0;
    RandomRule thunderBall = Nothing();
    float thunderMul = 0;  ///< factor for the damage of thunder
    /// Lightning does more damage with each strike on the same brick in a round. `thunderMulCnt` is the maximum factor.
    int thunderMulCnt = 0;
    int thunderBig = 0;
    RandomRule windBall = Nothing();
    float windSize = 0, windLength = 0;
    int windExplore = 0;

    // --- Skills of balls ---
    /// Decides whether the bomb goes off when a ball that carries a bomb hits a brick. `laserRule` and `splitRule` do the same for the other skills.
    RandomRule bombRule = Nothing();
    int bombBig = 0;  ///< level of the bomb; `laserCross` and `doubleSplit` are the levels of the other skills
    RandomRule laserRule = Nothing();
    int laserCross = 0;
    RandomRule splitRule = Nothing();
    int doubleSplit = 0, splitCnt = 0;

    // --- Others ---
    int accLevel = 0;  ///< number of speed-up steps (`GlobalConfig::accelerateConfigs`) that the balls get immediately after a shot
    int hitCombo = 0, elementCombo = 0, skillCombo = 0;  ///< combo points for a hit by a ball, a reaction of two elements, and a hit by a skill
    int reflactCnt = 0;  ///< number of rebounds after which the aiming line ends
    int initSkill = 0;  ///< number of buffs that the player picks at the start of a battle, in addition to those that the level grants
    float healReduce = 0, hurtPlayerMul = 0, brickHpMul = 0;
    /// Reactions of two elements, such as fire on a frozen brick. A reaction is enabled if its number is above 0.
    int fireOnIce = 0, windOnFire = 0, windOnIce = 0, thunderOnFire = 0, thunderOnIce = 0;

    void Add(const GlobalGroup& other);
    void Minus(const GlobalGroup& other);

    int GetLevel(SkillType skill) const;
    int GetLevel(ElementType element) const;
    const RandomRule* GetRule(SkillType skill) const;
    const RandomRule* GetRule(ElementType element) const;
    int GetSpreadCnt(ElementType element) const;
    /// Whether `reaction`, a reaction of two elements such as `DamageType::Melt`, is enabled.
    bool CheckReflect(DamageType reaction) const;
    /// Whether the reaction of these two elements is enabled. The order of the arguments does not matter.
    bool CheckReflect(ElementType one, ElementType other) const;

    /// Returns a rule that never triggers. All rules in this struct have it as their default.
    static RandomRule Nothing() { return RandomRule().Clear(); }

    FIELDS(atk, hp, critRate, critDamage, energyRate, initBall, damageOnSkill, fireBall, fireLayer, fireRound, fireThunderSpread, fireStrong, iceBall,
           iceLayer, iceRound, iceThunderSpread, iceStrong, thunderBall, thunderMul, thunderMulCnt, thunderBig, windBall, windSize, windLength,
           windExplore, bombRule, bombBig, laserRule, laserCross, splitRule, doubleSplit, splitCnt, accLevel, hitCombo, elementCombo, skillCombo,
           reflactCnt, initSkill, healReduce, hurtPlayerMul, brickHpMul, fireOnIce, windOnFire, windOnIce, thunderOnFire, thunderOnIce)

private:
    void AddTimes(const GlobalGroup& other, int sign);
};

/// The balls that a buff adds to a volley.
struct AddBallGroup {
    bool randomElement = false;
    ElementType element = ElementType::None;
    bool randomSkill = false;
    SkillType skill = SkillType::NoneSkill;
    int cnt = 0;
    float mul = 0;  ///< number of balls that are added, as a fraction of the player's own balls; rounded up
    /// The buff also copies some of the balls that buffs have added so far. `skillMul`: number of copies of balls with a skill, as a fraction of
    /// these balls; rounded up. `elementMul`: the same for balls with an element.
    float skillMul = 0, elementMul = 0;

    AddBallGroup Mul(float factor) const;
    FIELDS(randomElement, element, randomSkill, skill, cnt, mul, skillMul, elementMul)
};

}  // namespace Vantorel
