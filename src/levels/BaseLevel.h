// The base of the chapters: the arena on the field, with its mechanisms and its boss. The class of each chapter (`Level1` to `Level4`) overrides the
// functions that it needs.
//
// It is part of the chapter's template. `LevelManager` makes a copy at the start of each level, and destroys the one before.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "levels/LevelRecord.h"

namespace Vantorel {

class BaseLevel : public Singleton<BaseLevel> {
public:
    int stageSwitchRound = 9999;  ///< the round from which on the chapter's boss is there
    engine::Ref<engine::SpriteRenderer> warningSprite;
    engine::AssetRef<engine::Sprite> bossFace;  ///< shown at the end of the bar that tells the battle's progress
    float bossFullHealth = 0;                   ///< hit points with which its boss came, all pieces together

    bool HasStageSwitched() const { return hasStageSwitched_; }  ///< the chapter's boss has come
    void SwitchBackground(int index);
    /// Shows or hides the warning, which blinks and sounds once a second.
    void SetShowWarning(bool show);

    /// The aid that moves the chapter's mechanism (`PropsType::FinalSkill`): whether the chapter has it, whether its use would change anything,
    /// and its use.
    virtual bool HasInteractive() const { return false; }
    virtual bool CanInteractiveUse() const { return false; }
    virtual void InteractiveSwitch() {}
    virtual float GetBossHealth() const { return 0; }
    virtual void CheckBossGenerate(int /*round*/) {}
    virtual void DoBossAction() {}
    virtual void OnRoundEnd() {}

    /// Returns the chapter's state, for a battle that is left.
    virtual LevelRecord Save() const;
    /// State of the battle that is continued in this chapter; empty in a new battle.
    std::optional<LevelRecord> saved;
    /// Restores the chapter's state; called after its first frame. A boss that was there enters once more, with the hit points that it had left.
    virtual void Restore(const LevelRecord& record);
    /// Returns the saved state of one of the chapter's own bricks, by its object's name: without hit points if it had died. Empty in a new
    /// battle, and if the chapter's boss had not come yet.
    std::optional<LevelBrickRecord> SavedBrick(const std::string& brick) const;

    void OnFrame() override;

    FIELDS(stageSwitchRound, warningSprite, bossFace)

protected:
    bool hasStageSwitched_ = false;

private:
    bool isShowWarning_ = false;
    float untilSound_ = 0;
};

/// Shows the sprite for the level's background, on this object and all below it. Without a sprite it hides the object for good.
class BackgroundSwitcher final : public engine::Component {
public:
    std::vector<engine::AssetRef<engine::Sprite>> sprites;
    void SwitchBackground(int index);
    FIELDS(sprites)
};

/// A strip that scrolls to the right for ever.
class ImageLoop final : public engine::Component {
public:
    float speedX = 0;
    void OnFrame() override;
    FIELDS(speedX)
};

}  // namespace Vantorel
