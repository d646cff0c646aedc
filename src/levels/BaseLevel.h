// The chapter on the field: its arena, its mechanisms, its boss. A chapter's script overrides the moments that it uses.
//
// It lives from a level's start to the next, as part of a copy of the chapter's template.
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
    int stageSwitchRound = 9999;  ///< from here on the chapter's boss is there
    engine::Ref<engine::SpriteRenderer> warningSprite;
    engine::AssetRef<engine::Sprite> bossFace;  ///< at the end of the battle's progress
    float bossFullHealth = 0;                   ///< all that its boss came with, the pieces together

    bool HasStageSwitched() const { return hasStageSwitched_; }
    void SwitchBackground(int index);
    /// Blinks, and sounds once a second.
    void SetShowWarning(bool show);

    /// The prop that moves the chapter's mechanism: there is one, and using it would not be for nothing.
    virtual bool HasInteractive() const { return false; }
    virtual bool CanInteractiveUse() const { return false; }
    virtual void InteractiveSwitch() {}
    virtual float GetBossHealth() const { return 0; }
    virtual void CheckBossGenerate(int /*round*/) {}
    virtual void DoBossAction() {}
    virtual void OnRoundEnd() {}

    /// For a battle that is left.
    virtual LevelRecord Save() const;
    /// Of the battle that goes on in this chapter; nothing in a fresh one.
    std::optional<LevelRecord> left;
    /// After its first frame. A boss that was there makes its entrance once more, with the hit points that it had left.
    virtual void GoOn(const LevelRecord& record);
    /// Of a brick of the chapter, by its name, when the battle goes on: without hit points if it had died. Nothing before that one came.
    std::optional<LevelBrickRecord> Left(const std::string& brick) const;

    void OnFrame() override;

    FIELDS(stageSwitchRound, warningSprite, bossFace)

protected:
    bool hasStageSwitched_ = false;

private:
    bool isShowWarning_ = false;
    float untilSound_ = 0;
};

/// Shows another picture for each background, on itself and on what hangs below it; none hides it for good.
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
