// Marks the widget that one step of the tutorial points at. It lies on that widget, or inside it.
//
// While the game wants its id and it is there, it is open: the screen around it is dark, a hole shrinks onto it, and taps reach what its mode
// lets through. Only one is open at a time. See GuideMgr.h.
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
    bool autoSynchronizeData = true;  ///< takes the settings of all guides when it opens
    Ref<UWidget> emphasizeWidget;     ///< what the emphasis shows a copy of; null: the component that it lies in
    const FGuideSetting& Setting() const { return setting_; }
    /// While it is open, what changed shows at once.
    void SetSetting(const FGuideSetting& setting);

    static UGuide* ActiveGuide();
    /// The first one whose id is wanted. False when one is open already.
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

    // --- What stands over the screen ---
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
    FPopupSetting popupTool_;  ///< where the tooltip stands

    // Only while it is open:
    double startTime_ = 0;
    Vector3 holeStart_;      ///< place of the mask around the whole screen
    Vector2 holeStartSize_;
    bool isBlurDirty_ = false, isBlurLocked_ = false;
    Ref<UWidget> emphasized_, info_, baseGuideVfx_, gestureGuideVfx_;
    std::unique_ptr<UPopupTool> popup_;
    engine::RoutineHandle popupWait_;
    std::deque<Ref<UWidget>> clickVfx_;  ///< the oldest first
};

}  // namespace Lumora
