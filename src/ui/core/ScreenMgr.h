// The screen: its size and safe area, widgets that adapt to them, and screenshots. Also three layers that panels share: the blurred screen, a
// background, and a layer that takes all touches.
#pragma once

#include <functional>
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/base/Signal.h"
#include "ui/core/FBlurSetting.h"

namespace engine {
class Camera;
class CommandList;
class Material;
class Object;
class RenderTexture;
class Texture;
}  // namespace engine

namespace Lumora {

enum class EVisibility;
class URawImage;
class URayBox;
class UStaticBlur;
class UWidget;

enum class EBlurMode {
    StaticAll,     ///< blurs a screenshot of the game and the UI
    StaticScene,   ///< blurs a screenshot of the game without the UI
    DynamicScene,  ///< blurs the running game anew in each frame, without the UI
};
ENUM_NAMES(EBlurMode, StaticAll, StaticScene, DynamicScene)

class ScreenMgr {
public:
    /// Starts to watch the screen. Call it once, after the configuration, the cameras and the root canvas were set.
    static void Init();
    /// Checks whether the screen's size or safe area has changed, and adapts widgets to them. Called once a frame.
    static void UpdateScreen();

    // --- Size ---
    /// `onResolutionChanged` is raised in the frame in which the screen's size changes, `onResolutionChangedNextFrame` when the size has stayed the
    /// same for a frame.
    static engine::Signal<> onResolutionChanged, onResolutionChangedNextFrame;
    static engine::Vector2 ScreenSize();  ///< size of the screen in pixels
    static engine::Vector2 CanvasSize();
    static engine::Vector3 CanvasCenter();  ///< world position of the centre of the root canvas

    // --- Safe area ---
    struct Anchors {
        engine::Vector2 min, max{1, 1};
    };
    /// Returns the safe area (the part of the screen without notches) as anchors on the root canvas. An edge whose parameter is false lies at the
    /// border of the screen instead.
    static Anchors GetSafeAreaAnchor(bool top, bool bottom, bool left, bool right);
    /// True if `CustomSafeAreaAnchor` replaces the safe area that the device reports. It does so only in the orientation for which the UI is
    /// designed.
    static bool enabledCustomSafeArea;
    /// The safe area that replaces the device's own if `enabledCustomSafeArea` is true: left, bottom, right and top edge, from 0 to 1 across the
    /// screen. Mirrored if the screen is held upside down. Ignored in the orientation for which the UI isn't designed.
    static const engine::Vector4& CustomSafeAreaAnchor();
    static void SetCustomSafeAreaAnchor(const engine::Vector4& anchor);
    /// Additional margins inside the safe area: left, bottom, right and top, as fractions (0 to 1) of the screen's width or height.
    static const engine::Vector4& SafeAreaAnchorOffset();
    static void SetSafeAreaAnchorOffset(const engine::Vector4& offset);

    /// Makes a widget fill the safe area (the part of the screen without notches), now and whenever that area changes.
    static void RegisterForSafeAreaAdaptor(UWidget* widget);
    static void UnRegisterForSafeAreaAdaptor(UWidget* widget);
    /// Scales and centres a widget so that it covers the whole screen, now and in each frame in which it is visible.
    static void RegisterForResolutionAdaptor(UWidget* widget);
    static void UnRegisterForResolutionAdaptor(UWidget* widget);

    // --- Screenshots. The textures belong to the caller, who returns them with `Graphics::GiveBack` ---
    /// Takes a screenshot; null if both cameras are null. The caller has to return the texture with `Graphics::GiveBack`. `sortingOrder`: the order
    /// of the canvas that will show the screenshot; only passed on to `onBeforeCaptureUI` and `onAfterCaptureUI`. `downSample`: see
    /// `GetDesamplingSize`.
    static engine::RenderTexture* GetScreenShot(engine::Camera* mainCamera, engine::Camera* uiCamera, int sortingOrder, int downSample);
    static engine::RenderTexture* GetStaticScreenBlur(engine::Camera* mainCamera, engine::Camera* uiCamera, const FBlurSetting& setting,
                                                      int sortingOrder);
    /// Adds commands that blur what the camera has drawn, and returns the texture for the result; null if there is no camera or no blur shader. The
    /// caller gives the commands to the camera, which runs them in each frame, and later returns the texture with `Graphics::GiveBack`. Only one such
    /// blur works at a time.
    static engine::RenderTexture* SetDynamicBlurBuffer(engine::CommandList& commands, engine::Camera* mainCamera, const FBlurSetting& setting);
    /// Returns the size for a texture that shows the screen: the screen's size in pixels times `onCustomRenderScale`, halved `rate` times. If `rate`
    /// is above 0, the longer side is rounded to a power of two.
    static engine::Vector2Int GetDesamplingSize(int rate);

    /// Called before and after the UI is drawn into a screenshot, so that the application can hide parts of the UI meanwhile. `sortingOrder`: the
    /// order of the canvas that will show the screenshot. The functions may be null.
    static std::function<void(int sortingOrder)> onBeforeCaptureUI, onAfterCaptureUI;
    /// If set, `SetDynamicBlurBuffer` calls this function instead of its own code to copy the screen. It has to add commands that copy the screen
    /// into the temporary texture with the id `target`.
    static std::function<void(engine::CommandList& commands, int target)> onCopyScreenTexture;
    /// Set by the application: returns a factor for the size of all screenshots and of the textures of soft masks.
    static std::function<float()> onCustomRenderScale;
    static bool flipCopyScreenTextureY;

    // --- Layers that panels share, one of each kind. They fill `parent`, as its last child or at `siblingIndex` ---
    static EBlurMode BlurMode();
    static void SetBlurMode(EBlurMode mode);
    static UStaticBlur& StaticBlur();
    static void AddScreenBlur(const engine::Color& tint, bool raycast, engine::Object* parent, int siblingIndex = -1);
    static void AddScreenBlurBySortingOrder(const engine::Color& tint, bool raycast, engine::Object* parent, int sortingOrder);
    static void RemoveScreenBlur();
    static void ClearScreenBlur();

    static URawImage& PopupBG();
    static void AddPopupBG(const engine::Color& tint, engine::Texture* texture, EVisibility visibility, engine::Object* parent,
                           int siblingIndex = -1);
    static void AddPopupBGBySortingOrder(const engine::Color& tint, engine::Texture* texture, EVisibility visibility, engine::Object* parent,
                                         int sortingOrder);
    static void SetBGVisibility(EVisibility visibility);
    static void RevertBGVisibility();
    static void RemovePopupBG();
    static void ClearPopupBG();

    static URayBox& RaycastBlock();
    static void AddRaycastBlock(engine::Object* parent, int siblingIndex = -1);
    static void AddRaycastBlockBySortingOrder(engine::Object* parent, int sortingOrder);
    static void RemoveRaycastBlock();
    static void ClearRaycastBlock();

    /// Whether a panel uses the blurred screen, the background, and the layer that takes all touches. Panels share these layers.
    static bool enabledBlur, enabledBG, enabledBlock;
};

}  // namespace Lumora
