// The figure at the bottom of the field, from whom the balls fly: health, energy, evolution, and the walk to where the first ball fell.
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

    engine::Ref<engine::Object> HpTransform;  ///< the bar
    engine::Ref<engine::Object> HpSlider;     ///< its width is the share of the health
    engine::Ref<engine::TextRenderer> HpText;

    void Init(const GameData* left = nullptr);
    /// An evolution that was left has its element and its weather again, once everybody else is ready.
    void GoOn();

    int PlayerHealth() const { return playerHealth_; }
    void SetPlayerHealth(int health);
    /// At least 1 point, and never more than full health.
    void AddPercentHealth(float mul);
    void Revive();
    int initialPlayerHealth = 0;

    CharacterBaseSkin* CurSkin() const { return curSkin_.Get(); }
    void SetCurSkinType(CharacterSkin type);
    engine::Vector2 playerOrientation() const { return {0, 1}; }
    /// To where the first ball came home; then the balls are gone.
    void MoveCharacter();
    void WalkTo(float x);
    void ExitShooting();

    // --- Evolution: for some rounds the character is of an element ---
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
    void OnDestroyed() override;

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
