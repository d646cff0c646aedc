// The modifiers of a battle: attack, health, critical hits, energy, the rules and levels of elements and skills, and so on.
//
// Three steps make them: the buff table holds the base values (`BuffTb::global`); `CharacterManager` adds the character's abilities to a copy; and
// `BuffManager` adds the held buffs to a copy of that. Battles read the result: `DataManager::buffRT`.
#pragma once

#include "core/data/TriggerRule.h"

namespace Vantorel {

struct GlobalGroup {
    float atk = 0, hp = 0, critRate = 0, critDamage = 0;
    float energyRate = 0;     ///< factor for all energy that the character gains
    int initBall = 0;         ///< number of balls in addition to those of the level
    float damageOnSkill = 0;  ///< bonus to the attack while the character is evolved (`PropsType::Evolution`); not against bosses

    // Elements of balls: the rule by which a ball gets the element, and the element's effects. `...Strong`, `...Big` and `...Explore` are
    // the levels of the elements.
    RandomRule fireBall = Nothing();
    int fireLayer = 0, fireRound = 0;  ///< most layers of burning on a brick, and the rounds that they last
    int fireThunderSpread = 0;         ///< how often in a round thunder can jump to the same burning brick
    int fireStrong = 0;
    RandomRule iceBall = Nothing();
    int iceLayer = 0, iceRound = 0, iceThunderSpread = 0, iceStrong = 0;
    RandomRule thunderBall = Nothing();
    float thunderMul = 0;  ///< damage of thunder for each mark that it has left on the brick
    int thunderMulCnt = 0;  ///< most marks that thunder can leave on a brick
    int thunderBig = 0;
    RandomRule windBall = Nothing();
    float windSize = 0, windLength = 0;
    int windExplore = 0;

    // Skills of balls: the rule by which a ball gets the skill, and the skill's level.
    RandomRule bombRule = Nothing();
    int bombBig = 0;
    RandomRule laserRule = Nothing();
    int laserCross = 0;
    RandomRule splitRule = Nothing();
    int doubleSplit = 0, splitCnt = 0;

    int accLevel = 0;  ///< number of speed-up steps (`GlobalConfig::accelerateConfigs`) that a volley has from its beginning
    int hitCombo = 0, elementCombo = 0, skillCombo = 0;  ///< combo points for a hit, a reaction of elements, a skill
    int reflactCnt = 0;  ///< number of rebounds that the aiming line shows
    int initSkill = 0;  ///< how many more buffs the player can choose at the start of a battle, in addition to those of the level
    float healReduce = 0, hurtPlayerMul = 0, brickHpMul = 0;
    /// Reactions of two elements; above 0: the reaction is enabled.
    int fireOnIce = 0, windOnFire = 0, windOnIce = 0, thunderOnFire = 0, thunderOnIce = 0;

    void Add(const GlobalGroup& other);
    void Minus(const GlobalGroup& other);

    int GetLevel(SkillType skill) const;
    int GetLevel(ElementType element) const;
    const RandomRule* GetRule(SkillType skill) const;
    const RandomRule* GetRule(ElementType element) const;
    int GetSpreadCnt(ElementType element) const;
    /// Whether a reaction of two elements is enabled, such as `DamageType::Melt`.
    bool CheckReflect(DamageType reaction) const;
    /// Whether the reaction of these two elements is enabled. Their order does not matter.
    bool CheckReflect(ElementType one, ElementType other) const;

    /// Returns a rule that never triggers: the default of all rules in this struct.
    static RandomRule Nothing() { return RandomRule().Clear(); }

    FIELDS(atk, hp, critRate, critDamage, energyRate, initBall, damageOnSkill, fireBall, fireLayer, fireRound, fireThunderSpread, fireStrong, iceBall,
           iceLayer, iceRound, iceThunderSpread, iceStrong, thunderBall, thunderMul, thunderMulCnt, thunderBig, windBall, windSize, windLength,
           windExplore, bombRule, bombBig, laserRule, laserCross, splitRule, doubleSplit, splitCnt, accLevel, hitCombo, elementCombo, skillCombo,
           reflactCnt, initSkill, healReduce, hurtPlayerMul, brickHpMul, fireOnIce, windOnFire, windOnIce, thunderOnFire, thunderOnIce)

private:
    void AddTimes(const GlobalGroup& other, int sign);
};

/// Balls that a buff adds to a volley.
struct AddBallGroup {
    bool randomElement = false;
    ElementType element = ElementType::None;
    bool randomSkill = false;
    SkillType skill = SkillType::NoneSkill;
    int cnt = 0;
    float mul = 0;  ///< balls added for each ball of the volley
    float skillMul = 0, elementMul = 0;  ///< copies added for each ball with a skill, and for each with an element

    AddBallGroup Mul(float factor) const;
    FIELDS(randomElement, element, randomSkill, skill, cnt, mul, skillMul, elementMul)
};

}  // namespace Vantorel
