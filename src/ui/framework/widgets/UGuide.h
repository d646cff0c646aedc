// Marks the widget that one step of the tutorial points at. It is placed on that widget, or inside it.
//
// The game opens it by its id through GuideMgr.h, which is the better file to begin with. While it is open, the rest of the screen is dark, a hole
// shrinks onto it, and its `EGuideMode` decides which taps reach the widgets below. Only one guide is open at a time.
#pragma once

#include <deque>
#include <memory>

#include "ui/framework/containers/UPopupTool.h"
#include "ui/framework/widgets/EventData.h"
#include "ui/framework/widgets/FGuideSetting.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class UGuide final : public UWidget {
public:
    UGuide();

    const std::string& GuideID() const { return guideID_; }
    void SetGuideID(const std::string& id);
    bool autoSynchronizeData = true;  ///< when the guide opens, replaces its settings by the shared ones, `GuideMgr::Setting`
    Ref<UWidget> emphasizeWidget;  ///< the widget that is copied with `FGuideSetting::enabledEmphasizeMode`; null: the component around the guide
    const FGuideSetting& Setting() const { return setting_; }
    /// Changes the settings. If the guide is open, a new mask sprite and new templates are shown at once.
    void SetSetting(const FGuideSetting& setting);

    static UGuide* ActiveGuide();
    /// Opens the guide whose id the game has asked for. Returns false if there is none, or if a guide is open already.
    static bool TryOpenGuide();
    static void CloseActiveGuide();

    UWidget* BaseGuideVfxInstance() const { return baseGuideVfx_.Get(); }
    UWidget* GestureGuideVfxInstance() const { return gestureGuideVfx_.Get(); }

    void ListFields(engine::FieldList& fieldList);

protected:
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;

private:
    bool IsOpen() const { return ActiveGuide() == this; }
    bool TryOpenSelfGuide();
    void OpenGuide();
    void CloseGuide();

    // --- The widgets shown over the screen ---
    void PlaceOverlay();
    void ShowEmphasis();
    void ShowMaskSprite();
    void ShowInfo();
    void ShowTooltip();
    void ShowVfx(Ref<UWidget>& instance, const FWidgetTemplate& source);
    void AddClickVfx(const FWidgetTemplate& source, const Vector3& place);

    // --- The hole ---
    bool IsEmphasizeMode() const;
    UWidget* EmphasizedWidget() const;
    void PlayOpening();
    void SetHole(float progress);
    void SetMaskRaycast(float progress);
    void OnBackgroundClick(FPointerEventData& eventData);

    // --- The blurred screen behind the backdrop ---
    void ShowBackdrop();
    void SynchronizeBlur();
    bool NeedsBlur() const;
    void OnResolutionChanged() { SynchronizeBlur(); }
    void UpdateGuide();

    void OnRenderPopup(UComponent* popup);
    void OnPopup(bool isOpened);
    engine::Routine ClosePopupLater(float seconds);

    std::string guideID_;
    FGuideSetting setting_;
    FPopupSetting popupTool_;  ///< settings of the guide's tooltip

    // This field and all below are valid only while the guide is open.
    double startTime_ = 0;
    Vector3 holeStart_;      ///< place and size of the hole before it shrinks: the whole screen
    Vector2 holeStartSize_;
    bool isBlurDirty_ = false, isBlurLocked_ = false;
    Ref<UWidget> emphasized_, info_, baseGuideVfx_, gestureGuideVfx_;
    std::unique_ptr<UPopupTool> popup_;
    engine::RoutineHandle popupWait_;
    std::deque<Ref<UWidget>> clickVfx_;  ///< effects at the places of wrong taps, the oldest first
};

}  // namespace Lumora
