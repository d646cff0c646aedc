// Walks the player through a new feature, one button at a time: the screen goes dark but for the button of the step, until it is pressed.
//
// Whoever shows a button of an introduction asks for its step. Asking too often does no harm:
//
//     GuideManager::Instance()->DoGuide(GuideConst::CHEST, 0, shopButton, 0.4f);  // the tab bar
//     GuideManager::Instance()->DoGuide(GuideConst::CHEST, 1, buyButton, 0.4f);   // the shop, when that click has led there
//
// The last button ends the introduction for good, and so does the skip button, which comes when a step takes long. Only one runs at a time.
// A step waits until nothing lies over its button, and gives way to what comes over it later: a reward, a question, the pause of a battle.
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

/// Where in a panel a jump leads.
struct JumpInfo {
    int areaType = 0;                ///< the shop's goods of this kind; 0: its beginning
    std::shared_ptr<BaseInfo> info;  ///< for the panel's `Init`; null: none is called
};

class GuideManager final : public PersistentSingleton<GuideManager> {
public:
    Lumora::FWidgetTemplate guideTemplate;  ///< for buttons that bring no guide of their own

    /// Points at a button after so many seconds. Nothing happens while another key runs, and none while this step or a later one waits
    /// or is shown. A null button: the guide stands in the template of its screen, or there is nothing to point at.
    void DoGuide(const std::string& key, int step, Lumora::UButton* button, float waitTime);
    void FinishCurrentGuide();
    /// The scene has gone in which it ran, or the record that it belongs to: it begins again when it is due.
    void Interrupt();

    static bool GuideKeyRunning(std::string_view key) { return Instance() && !key.empty() && Instance()->curKey_ == key; }
    static bool GuideKeyDone(const std::string& key);
    /// One is shown, or about to be. Questions wait meanwhile.
    static bool IsAnyGuiding();
    /// The same, or it comes as soon as its button is free: before what the home opens by itself.
    static bool IsAnyDue() { return Instance() && Instance()->stepRoutine_.IsRunning(); }
    /// A press at the button's place is its own: nothing lies over it but a guide.
    static bool IsWithinReach(const Lumora::UButton& button);

    /// Leads the player to a panel, over those that it is reached from.
    static void GoToPanel(std::string_view panelID, const JumpInfo& jumpInfo = {});

    FIELDS(guideTemplate)

private:
    std::string GetGuideId() const;  ///< of the step that was asked for last; empty when no key runs
    void StartKey(const std::string& key);
    void PointAt(Lumora::UButton& button, const std::string& guideID);
    /// Until the button was pressed: it gives way to whatever comes over it, and returns.
    engine::Routine KeepShowing(std::string guideID, float waitTime);
    engine::Routine Show(std::string guideID, float waitTime);
    void Hide();
    void EndStep();
    void CloseGuide(Lumora::UContent* control, Lumora::FPointerEventData& eventData);

    std::string curKey_;
    int curIndex_ = -1;                     ///< the step that was asked for last
    engine::Ref<Lumora::UButton> button_;   ///< its button
    engine::RoutineHandle stepRoutine_, skipWait_;
};

}  // namespace Vantorel
