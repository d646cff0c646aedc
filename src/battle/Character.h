// The figure at the bottom of the field that fires the balls. After each volley it walks to where the first ball landed.
//
// The character has health, and gains energy during the battle. Full energy allows an evolution: the character is transformed, and has an element
// for some rounds.
#pragma once

#include "battle/CharacterSkins.h"
#include "core/HitContext.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

struct GameData;

class Character : public Singleton<Character> {
public:
    static constexpr engine::Vector2 initialPosition{0, -5};
    inline static int maxPlayerHealth = 0;

    engine::Ref<engine::Object> HpTransform;  ///< the health bar
    engine::Ref<engine::Object> HpSlider;     ///< the filled part of the health bar; its width is scaled by health / full health
    engine::Ref<engine::TextRenderer> HpText;

    void Init(const GameData* saved = nullptr);
    /// Called when a saved battle is continued, after all managers are initialised. If the character is transformed (in an evolution), gives the
    /// element of the transformation to the balls again, and shows the weather of this element.
    void RestoreEvolution();

    int PlayerHealth() const { return playerHealth_; }
    void SetPlayerHealth(int health);
    /// Heals the player by the fraction `mul` of the current health: at least 1 point, and never beyond full health.
    void AddPercentHealth(float mul);
    void Revive();
    int initialPlayerHealth = 0;

    CharacterBaseSkin* CurSkin() const { return curSkin_.Get(); }
    void SetCurSkinType(CharacterSkin type);
    engine::Vector2 playerOrientation() const { return {0, 1}; }
    /// Lets the character walk to where the volley's first ball landed, and tells `BallManager` when it has arrived.
    void MoveCharacter();
    void WalkTo(float x);
    void ExitShooting();

    // --- Energy and evolution: a transformation that gives the character an element for some rounds ---
    float EvolutionEnergy() const { return energy_; }
    float EvolutionEnergyRate() const { return maxEnergy_ > 0 ? engine::Clamp01(energy_ / maxEnergy_) : 0; }
    float RawEnergyRate() const { return maxEnergy_ > 0 ? energy_ / maxEnergy_ : 0; }
    bool IsEnergyFull() const { return energy_ >= maxEnergy_; }
    void SetEvolutionEnergy(float energy);
    void AddEvolutionEnergy(float energy);
    void AddPercentEvolutionEnergy(float percent) { AddEvolutionEnergy(maxEnergy_ * percent); }
    void QuickFull();
    int EvolutionLastRound() const { return evolutionLastRound_; }
    bool IsEvolutionState() const { return evolutionLastRound_ > 0; }
    void Evolution(ElementType element);
    ElementType Element() const { return element_; }
    void SetElement(ElementType element);

    void OnFirstFrame() override;

    FIELDS(HpTransform, HpSlider, HpText)

private:
    void AddEnergyByCombo(HitContext& hit);
    void AddEnergyByKill(HitContext& hit, bool isCounted);
    void AddEnergyByCollectProps(BaseBrick& prop);
    void AddEnergyByRound();
    void EndEvolution();
    engine::Routine EvolutionShow(ElementType element);

    int playerHealth_ = 0;
    float maxEnergy_ = 0, energy_ = 0;
    int evolutionLastRound_ = 0;
    ElementType element_ = ElementType::None;
    engine::Ref<CharacterBaseSkin> curSkin_;
};

}  // namespace Vantorel
