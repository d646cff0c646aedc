// The combo counter: the number of hits of the running shot, large over the field. It bumps with each hit, gets warmer colours at higher levels of
// the combo, and disappears when the hits stop. `GameManager` opens it at the first hit of a battle.
#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Routine.h"
#include "panels/BasePanel.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class ComboComponent final : public BasePanel {
public:
    engine::Ref<Lumora::UText> comboText;
    engine::Ref<engine::ClipPlayer> animation;

    /// Shows the present number of hits, in the colour of the combo's level. Called after hits. Does nothing between two shots.
    void Refresh();

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;

private:
    /// Puts the counter over the half of the field that has fewer bricks in its last rows.
    void ChooseSide();
    void Rise(int level);
    void Play(const char* clip);
    void OnShootingEnd();
    engine::Routine HideLater();

    engine::RoutineHandle hiding_;
    int curLevel_ = 0, lastCombo_ = 0;
    /// True while the animation for a new combo level, or for another hundred hits, plays. Further hits don't interrupt it.
    bool changesLevel_ = false;
};

}  // namespace Vantorel
