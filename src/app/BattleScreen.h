// What lies around the field: round and progress, purse, energy, the button that calls the balls home; and the panels over it.
//
// It answers for all panels of the battle until the screens of their own exist.
#pragma once

#include "app/ComboCounter.h"
#include "app/PickPanel.h"
#include "app/ProgressBar.h"
#include "app/ResultPanel.h"
#include "core/PanelPort.h"
#include "engine/canvas/Canvas.h"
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
    engine::Ref<PickPanel> pick;
    engine::Ref<ResultPanel> result;

    bool OpenUI(std::string_view id, std::shared_ptr<BaseInfo> info) override;
    void CloseUI(std::string_view id) override;
    bool HasUIIns(std::string_view id) override { return IsActive(id); }
    bool IsActive(std::string_view id) override;
    void OpenFlyHint(std::string_view content, bool translate, float time) override;
    void Tell(std::string_view id, PanelRequest request) override;
    engine::Vector3 CoinTarget() override { return {2.5f, 7.3f}; }

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

    FIELDS(around, round, coins, banner, progress, energy, pause, recall, evolve, ballCount, combo, pick, result)

private:
    engine::Component* PanelOf(std::string_view id) const;
    void ShowDisplay(bool isShown);
    void ShowBanner(const std::string& text, float seconds);
    void Recall();
    void Pause();
    void Evolve();

    double bannerEnds_ = 0;
    bool isDisplayShown_ = true, isEnergyFull_ = false;
};

}  // namespace Vantorel
