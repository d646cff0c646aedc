// Marks the widget that one step of the tutorial points at. Templates, or the game, place a guide inside that widget.
//
// The game opens a guide by its id through GuideMgr.h, which is the better file to begin with. An open guide darkens the screen except for a hole
// that shrinks onto the guide's rectangle, and its `EGuideMode` decides which taps reach the widgets below. Only one guide is open at a time.
#pragma once

#include <deque>
#include <memory>

#include "ui/containers/UPopupTool.h"
#include "ui/widgets/EventData.h"
#include "ui/widgets/FGuideSetting.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class UGuide final : public UWidget {
public:
    UGuide();

    const std::string& GuideID() const { return guideID_; }
    void SetGuideID(const std::string& id);
    bool autoSynchronizeData = true;  ///< true: when the guide opens, it takes over the settings that guides share, `GuideMgr::Setting`
    /// The widget whose copy can be shown above the darkened screen; see `FGuideSetting::enabledEmphasizeMode`. Null: the nearest `UComponent` above
    /// the guide.
    Ref<UWidget> emphasizeWidget;
    const FGuideSetting& Setting() const { return setting_; }
    /// Changes the settings of this guide. An open guide shows a new mask sprite and new templates immediately. If `autoSynchronizeData` is true, the
    /// shared settings replace these when the guide opens next.
    void SetSetting(const FGuideSetting& setting);

    static UGuide* ActiveGuide();
    /// Opens the guide whose id was passed to `GuideMgr::OpenGuide`. Returns false if that guide isn't on the screen, or if a guide is open already.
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

    // --- Valid only while the guide is open ---
    double startTime_ = 0;
    Vector3 holeStart_;  ///< anchored position of the hole before it shrinks, when it is as large as the screen
    Vector2 holeStartSize_;
    bool isBlurDirty_ = false, isBlurLocked_ = false;
    Ref<UWidget> emphasized_, info_, baseGuideVfx_, gestureGuideVfx_;
    std::unique_ptr<UPopupTool> popup_;
    engine::RoutineHandle popupWait_;
    std::deque<Ref<UWidget>> clickVfx_;  ///< the effects that wrong taps have left, the oldest first
};

}  // namespace Lumora
