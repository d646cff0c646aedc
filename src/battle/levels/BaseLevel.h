// The base of the chapters. A chapter is the arena of a battle, with everything that belongs to it, such as portals, switches and a boss. The class
// of each chapter (`Level1` to `Level4`) overrides the functions that it needs.
//
// The object is a copy of the chapter's template. `LevelManager` replaces it at the start of each level, and also during an endless run, when the map
// changes.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/levels/LevelRecord.h"
#include "core/Singleton.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

class BaseLevel : public Singleton<BaseLevel> {
public:
    int stageSwitchRound = 9999;  ///< number of the round in which the chapter's boss comes; 9999: it never comes
    engine::Ref<engine::SpriteRenderer> warningSprite;
    engine::AssetRef<engine::Sprite> bossFace;  ///< sprite of the boss on the banner that announces it, and at the end of the progress bar
    float bossFullHealth = 0;  ///< the boss's initial hit points, summed over its parts

    /// Returns whether the second stage of the chapter has begun, the fight against its boss. It begins with the banner that announces the boss.
    bool HasStageSwitched() const { return hasStageSwitched_; }
    void SwitchBackground(int index);
    /// Shows or hides the warning that bricks are about to hurt the player. It blinks, and makes a sound once a second.
    void SetShowWarning(bool show);

    /// Returns whether this chapter has the power-up `PropsType::FinalSkill`, which changes the portals of chapter 1.
    virtual bool HasInteractive() const { return false; }
    /// Returns whether the power-up `PropsType::FinalSkill` would have an effect at this moment.
    virtual bool CanInteractiveUse() const { return false; }
    /// Called when the player uses the power-up `PropsType::FinalSkill`. In chapter 1 it changes the portals for a while.
    virtual void InteractiveSwitch() {}
    virtual float GetBossHealth() const { return 0; }
    virtual void CheckBossGenerate(int /*round*/) {}
    virtual void DoBossAction() {}
    virtual void OnRoundEnd() {}

    /// Returns the state of the chapter, such as its boss and its switches, to be saved with the battle.
    virtual LevelRecord Save() const;
    /// The chapter's saved state if the battle is a continued one; empty in a new battle.
    std::optional<LevelRecord> saved;
    /// Restores the saved state of the chapter; called after its first frame. If the boss was on the field, it enters again, with the hit points that
    /// it had left.
    virtual void Restore(const LevelRecord& record);
    /// Returns the saved state of the chapter's boss, or of a part of the boss. `brick`: name of the object. Hit points of 0 mean that it was dead.
    /// Empty in a new battle, or if the boss had not come yet.
    std::optional<LevelBrickRecord> SavedBrick(const std::string& brick) const;

    void OnFrame() override;

    FIELDS(stageSwitchRound, warningSprite, bossFace)

protected:
    void AnnounceBoss() const;  ///< shows a banner with the chapter's boss, and changes the music
    bool hasStageSwitched_ = false;

private:
    bool isShowWarning_ = false;
    float untilSound_ = 0;
};

/// Shows the sprite of the level's background in all sprite renderers of this object and its descendants. If this sprite is null, hides the object.
class BackgroundSwitcher final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> sprites;  ///< the sprite for each background; null: hides this object; no entry: changes nothing
    void SwitchBackground(int index);
    FIELDS(sprites)
};

/// A strip of scenery that scrolls to the right without end. Its sprite must show the same picture twice, side by side.
class ImageLoop final : public engine::Component {
public:
    float speedX = 0;
    void OnFrame() override;
    FIELDS(speedX)
};

}  // namespace Vantorel
