// The modifiers of a run: attack, health, critical hits, energy, the rules and levels of elements and skills, and so on.
//
// The buff table holds the base values. The character adds its abilities to a copy, the buff manager adds every held buff to a copy of
// that, and the whole battle reads the result through `DataManager::buffRT`.
#pragma once

#include "core/data/TriggerRule.h"

namespace Vantorel {

struct GlobalGroup {
    float atk = 0, hp = 0, critRate = 0, critDamage = 0;
    float energyRate = 0;     ///< factor of every gain of energy
    int initBall = 0;         ///< balls beside the level's own
    float damageOnSkill = 0;  ///< bonus to the attack while evolved, but not against bosses

    // Elements on balls. "Strong", "Big" and "Explore" are their levels.
    RandomRule fireBall = Nothing();
    int fireLayer = 0, fireRound = 0;  ///< the most burn layers of a brick, and how long they last
    int fireThunderSpread = 0;         ///< how often thunder conducts on through one burning brick
    int fireStrong = 0;
    RandomRule iceBall = Nothing();
    int iceLayer = 0, iceRound = 0, iceThunderSpread = 0, iceStrong = 0;
    RandomRule thunderBall = Nothing();
    float thunderMul = 0;   ///< damage for each mark of the brick
    int thunderMulCnt = 0;  ///< the most marks
    int thunderBig = 0;
    RandomRule windBall = Nothing();
    float windSize = 0, windLength = 0;
    int windExplore = 0;

    // Skills of balls, with their levels.
    RandomRule bombRule = Nothing();
    int bombBig = 0;
    RandomRule laserRule = Nothing();
    int laserCross = 0;
    RandomRule splitRule = Nothing();
    int doubleSplit = 0, splitCnt = 0;

    int accLevel = 0;  ///< speed-up steps that begin at once
    int hitCombo = 0, elementCombo = 0, skillCombo = 0;
    int reflactCnt = 0;  ///< rebounds that the aiming line shows
    int initSkill = 0;   ///< picks beside the level's own
    float healReduce = 0, hurtPlayerMul = 0, brickHpMul = 0;
    int fireOnIce = 0, windOnFire = 0, windOnIce = 0, thunderOnFire = 0, thunderOnIce = 0;  ///< reactions; above 0: owned

    void Add(const GlobalGroup& other);
    void Minus(const GlobalGroup& other);

    int GetLevel(SkillType skill) const;
    int GetLevel(ElementType element) const;
    const RandomRule* GetRule(SkillType skill) const;
    const RandomRule* GetRule(ElementType element) const;
    int GetSpreadCnt(ElementType element) const;
    /// Whether the run owns a reaction, or that of two elements, in any order.
    bool CheckReflect(DamageType reaction) const;
    bool CheckReflect(ElementType one, ElementType other) const;

    /// What a rule is that nobody wrote: it never fires and limits nothing.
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
    float mul = 0;  ///< for each ball of the volley
    float skillMul = 0, elementMul = 0;  ///< copies for each ball with a skill, with an element

    AddBallGroup Mul(float factor) const;
    FIELDS(randomElement, element, randomSkill, skill, cnt, mul, skillMul, elementMul)
};

}  // namespace Vantorel
