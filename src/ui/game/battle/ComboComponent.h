// The combo counter: the number of hits of the running shot, large over the field. It bumps with each hit, gets a warmer colour with each level of
// the combo, and disappears when the hits stop. Opened at the first combo of a battle.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Routine.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ComboComponent final : public BasePanel {
public:
    engine::Ref<Lumora::UText> comboText;
    engine::Ref<engine::ClipPlayer> animation;

    /// Updates the shown number of hits and the colour for the combo's level. Called after hits.
    void Refresh();

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnDestroyed() override;
    void OnRequest(PanelRequest request) override;

private:
    void Rise(int level);
    void Play(const char* clip);
    void OnShootingEnd();
    engine::Routine HideLater();

    engine::RoutineHandle hiding_;
    int curLevel_ = 0, lastCombo_ = 0;
    bool changesLevel_ = false;  ///< true while the animation of a new combo level plays, which further hits don't interrupt
};

}  // namespace Vantorel
