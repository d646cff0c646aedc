// What lies around the field: round and progress, purse, energy, the button that calls the balls home.
//
// It answers for the battle's display and banners until the screens of their own exist.
#pragma once

#include "app/ComboCounter.h"
#include "app/ProgressBar.h"
#include "core/PanelPort.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Widgets.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

class BattleScreen final : public engine::Component, public PanelPort {
public:
    engine::Ref<engine::CanvasGroup> around;  ///< all of it
    engine::Ref<engine::CanvasText> round, coins, banner;
    engine::Ref<engine::CanvasImage> energy;
    engine::Ref<ProgressBar> progress;
    engine::Ref<engine::Button> pause, recall, evolve;
    engine::Ref<engine::TextRenderer> ballCount;  ///< beside the character
    engine::Ref<ComboCounter> combo;

    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override;
    void OpenFlyHint(std::string_view content, bool translate, float time) override;
    void Tell(std::string_view id, PanelRequest request) override;
    engine::Vector3 CoinTarget() override { return {2.5f, 7.3f}; }

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

    FIELDS(around, round, coins, banner, progress, energy, pause, recall, evolve, ballCount, combo)

private:
    void ShowDisplay(bool isShown);
    void ShowBanner(const std::string& text, float seconds);
    void Recall();
    void Pause();
    void Evolve();

    double bannerEnds_ = 0;
    bool isDisplayShown_ = true, isEnergyFull_ = false;
};

}  // namespace Vantorel
