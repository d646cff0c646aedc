// Introduces new features step by step (`GuideConst`). A step darkens the screen except for one button, until the player presses that button.
//
// The screen that has the button of a step starts it with `DoGuide`. Repeated calls do no harm:
//
//     GuideManager::Instance()->DoGuide(GuideConst::CHEST, 0, shopButton, 0.4f);  // called by the tab bar
//     GuideManager::Instance()->DoGuide(GuideConst::CHEST, 1, buyButton, 0.4f);   // called by the shop, which that click has opened
//
// A press on the last step's button ends the introduction for good. So does the skip button, which appears when a step takes more than a few
// seconds. Only one introduction runs at a time. The first step waits until nothing covers its button. If something covers the button later, as a
// reward, a question or the pause menu, the step disappears until the button is free again.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace Vantorel {

/// Details for `GuideManager::GoToPanel`.
struct JumpInfo {
    int areaType = 0;                ///< a `DisplayAreaType`: the shop scrolls to these goods; 0: it stays at the top
    std::shared_ptr<BaseInfo> info;  ///< given to the panel's `Init`; null: `Init` isn't called
};

class GuideManager final : public PersistentSingleton<GuideManager> {
public:
    Lumora::FWidgetTemplate guideTemplate;  ///< copied onto buttons whose template has no `UGuide`

    /// Starts a step, which highlights `button` after `waitTime` seconds. Does nothing while another introduction runs, or while this step or a later
    /// one waits or is shown. `button` may be null if the screen's template has the step's `UGuide`, or if there is no button to highlight.
    void DoGuide(const std::string& key, int step, Lumora::UButton* button, float waitTime);
    /// Ends the running introduction for good: the player record keeps that it was seen.
    void FinishCurrentGuide();
    /// Stops the running introduction because its scene has ended or another player record was loaded. It starts again when it is next due.
    void Interrupt();

    static bool GuideKeyRunning(std::string_view key) { return Instance() && !key.empty() && Instance()->curKey_ == key; }
    static bool GuideKeyDone(const std::string& key);
    /// Whether a step is shown or about to be shown. Questions wait until it is over.
    static bool IsAnyGuiding();
    /// Whether a step is shown, or waits until its button is free. The home opens no pop-ups by itself meanwhile.
    static bool IsAnyDue() { return Instance() && Instance()->stepRoutine_.IsRunning(); }
    /// Whether a press at the button's place would reach the button: nothing but a guide covers it.
    static bool IsWithinReach(const Lumora::UButton& button);

    /// Opens a panel from anywhere: closes what is in the way, and first opens the panels that lead there (`GuideConst::PrePanel`).
    static void GoToPanel(std::string_view panelID, const JumpInfo& jumpInfo = {});

    FIELDS(guideTemplate)

private:
    std::string GetGuideId() const;  ///< of the current step; empty if no introduction runs
    void StartKey(const std::string& key);
    void PointAt(Lumora::UButton& button, const std::string& guideID);
    /// Shows the step until its button is pressed, and hides it while something covers the button.
    engine::Routine KeepShowing(std::string guideID, float waitTime);
    engine::Routine Show(std::string guideID, float waitTime);
    void Hide();
    void EndStep();
    void CloseGuide(Lumora::UContent* control, Lumora::FPointerEventData& eventData);

    std::string curKey_;
    int curIndex_ = -1;  ///< the current step, from 0
    engine::Ref<Lumora::UButton> button_;  ///< the current step's button; null: none
    engine::RoutineHandle stepRoutine_, skipWait_;
};

}  // namespace Vantorel
