// The hits of the running shot, counted large over the field: it bumps with each, turns warmer with each level of the combo, and goes when
// the hits stop. Opened at the first combo of a battle.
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

    /// After hits. The driver of the battle tells how many, and which level they have reached.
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
    bool changesLevel_ = false;  ///< its clip is not cut short by the next hit
};

}  // namespace Vantorel
