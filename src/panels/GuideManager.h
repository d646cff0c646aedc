// Runs the tutorials of new features (`GuideConst`). A step darkens the screen except for one button, until the player presses that button.
//
// The panel that has the button of a step starts the step with `DoGuide`. It may repeat the call while the tutorial runs. After the end of the
// tutorial a call would start it again, so the panels of later steps have to check first whether it runs:
//
//     GuideManager::Instance()->DoGuide(GuideConst::CHEST, 0, shopButton, 0.4f);  // called by the tab bar
//     if (GuideManager::GuideKeyRunning(GuideConst::CHEST))                       // called by the shop, which that click has opened
//         GuideManager::Instance()->DoGuide(GuideConst::CHEST, 1, buyButton, 0.4f);
//
// A press on the last step's button ends the tutorial for good. So does the skip button, which appears when a step takes more than a few seconds.
// Only one tutorial runs at a time. The first step waits until nothing covers its button. If something covers the button later, such as a reward or a
// dialog, the step disappears until the button is free again. A step that points at the tab that is open already ends by itself.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/PanelPort.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"
#include "ui/controls/UButton.h"
#include "ui/core/FWidgetTemplate.h"

namespace Vantorel {

/// Options of `GuideManager::GoToPanel`.
struct JumpInfo {
    int areaType = 0;  ///< for a jump to the shop: the `DisplayAreaType` of the goods to scroll to; 0: doesn't scroll
    std::shared_ptr<BaseInfo> info;  ///< the argument for the panel's `Init`; null: `Init` isn't called. Ignored for panels that are tabs
};

class GuideManager final : public PersistentSingleton<GuideManager> {
public:
    Lumora::FWidgetTemplate guideTemplate;  ///< template of the highlight, for buttons whose own template has no `UGuide`

    /// Starts a step of the tutorial `key`: highlights `button` after `waitTime` seconds. Does nothing while this step, a later one or another
    /// tutorial runs. If the tutorial has no steps, only marks it as seen. `button`: null if the panel's template already has a `UGuide` for this
    /// step.
    void DoGuide(const std::string& key, int step, Lumora::UButton* button, float waitTime);
    /// Ends the running tutorial, and saves in the player record that the player has seen it.
    void FinishCurrentGuide();
    /// Stops the running tutorial without marking it as seen, so that it can start again later. Call it when another scene has begun, or when another
    /// player record was loaded.
    void Interrupt();

    static bool GuideKeyRunning(std::string_view key) { return Instance() && !key.empty() && Instance()->curKey_ == key; }
    static bool GuideKeyDone(const std::string& key);
    /// Whether a tutorial highlights a button now, or is about to. No dialog may open then.
    static bool IsAnyGuiding();
    /// True from the start of a tutorial's step until the player presses the step's button, also while something covers the button. Meanwhile the
    /// home scene opens no popups by itself.
    static bool IsAnyDue() { return Instance() && Instance()->stepRoutine_.IsRunning(); }
    /// Whether the player can press the button: nothing covers it, except the highlight of a tutorial.
    static bool IsWithinReach(const Lumora::UButton& button);

    /// Opens a panel from wherever the player is: closes panels that are in the way, and first opens those that lead to it (`GuideConst::PrePanel`).
    static void GoToPanel(std::string_view panelID, const JumpInfo& jumpInfo = {});

    FIELDS(guideTemplate)

private:
    std::string GetGuideId() const;  ///< id of the current step's `UGuide`; empty if there is no current step
    void StartKey(const std::string& key);
    void PointAt(Lumora::UButton& button, const std::string& guideID);
    /// Highlights the current step's button until the player presses it. Hides the highlight while something covers the button.
    engine::Routine KeepShowing(std::string guideID, float waitTime);
    engine::Routine Show(std::string guideID, float waitTime);
    void Hide();
    void EndStep();
    /// Ends the current step as a press on its button does: leads to the next step, or ends the tutorial.
    void GoOn();
    void CloseGuide(Lumora::UContent* control, Lumora::FPointerEventData& eventData);

    std::string curKey_;
    int curIndex_ = -1;  ///< index of the tutorial's current step, from 0; -1 before the first one
    engine::Ref<Lumora::UButton> button_;  ///< the button that the current step highlights; may be null
    engine::RoutineHandle stepRoutine_, skipWait_;
};

}  // namespace Vantorel
