// The screen: its size and its safe area, widgets that adapt to both, screenshots with and without blur, and three layers that panels share.
#pragma once

#include <functional>
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/base/Signal.h"
#include "ui/framework/core/FBlurSetting.h"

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
    StaticAll,     ///< blurs a still picture of game and interface
    StaticScene,   ///< blurs a still picture of the game, without the interface
    DynamicScene,  ///< blurs the game as it runs, again in each frame
};
ENUM_NAMES(EBlurMode, StaticAll, StaticScene, DynamicScene)

class ScreenMgr {
public:
    /// Call it once, after configuration, cameras and root canvas were set.
    static void Init();
    /// Notices changes of the screen's size and safe area, and adapts widgets to them. Called by `UpdateMgr` once a frame.
    static void UpdateScreen();

    // --- Size ---
    /// `onResolutionChanged` is raised in the frame in which the screen's size changes, `onResolutionChangedNextFrame` when the size has stayed the
    /// same for a frame.
    static engine::Signal<> onResolutionChanged, onResolutionChangedNextFrame;
    static engine::Vector2 ScreenSize();  ///< size of the screen in pixels
    static engine::Vector2 CanvasSize();
    static engine::Vector3 CanvasCenter();  ///< middle of the root canvas, in world space

    // --- Safe area ---
    struct Anchors {
        engine::Vector2 min, max{1, 1};
    };
    /// Returns the safe area, the part of the screen without notches, as anchors within the canvas. An edge whose parameter is false reaches the
    /// border of the screen.
    static Anchors GetSafeAreaAnchor(bool top, bool bottom, bool left, bool right);
    /// Whether `CustomSafeAreaAnchor` replaces the safe area that the device reports.
    static bool enabledCustomSafeArea;
    /// Left, bottom, right and top edge of a safe area, as parts (0 to 1) of a screen that isn't turned upside down. Used with
    /// `enabledCustomSafeArea`.
    static const engine::Vector4& CustomSafeAreaAnchor();
    static void SetCustomSafeAreaAnchor(const engine::Vector4& anchor);
    /// Additional margins inside the safe area: left, bottom, right and top, as parts (0 to 1) of the screen.
    static const engine::Vector4& SafeAreaAnchorOffset();
    static void SetSafeAreaAnchorOffset(const engine::Vector4& offset);

    /// Fits a widget to the safe area, the part of the screen without notches, now and whenever that area changes.
    static void RegisterForSafeAreaAdaptor(UWidget* widget);
    static void UnRegisterForSafeAreaAdaptor(UWidget* widget);
    /// Makes a widget cover the whole screen, now and in each frame in which it is visible.
    static void RegisterForResolutionAdaptor(UWidget* widget);
    static void UnRegisterForResolutionAdaptor(UWidget* widget);

    // --- Pictures of the screen. The textures belong to the caller, who returns them with `Graphics::GiveBack` ---
    /// Returns a picture of the screen; null if there is no camera. `sortingOrder` is passed to `onBeforeCaptureUI` and `onAfterCaptureUI`, so that
    /// canvases above this order can hide for the picture.
    static engine::RenderTexture* GetScreenShot(engine::Camera* mainCamera, engine::Camera* uiCamera, int sortingOrder, int downSample);
    static engine::RenderTexture* GetStaticScreenBlur(engine::Camera* mainCamera, engine::Camera* uiCamera, const FBlurSetting& setting,
                                                      int sortingOrder);
    /// Adds commands that blur the camera's picture in each frame, and returns the texture that will hold the result. Null without a camera.
    static engine::RenderTexture* SetDynamicBlurBuffer(engine::CommandList& commands, engine::Camera* mainCamera, const FBlurSetting& setting);
    /// Returns the size of the screen in pixels, halved `rate` times, with the longer side rounded to a power of two.
    static engine::Vector2Int GetDesamplingSize(int rate);

    /// Called before and after the interface is drawn into a picture of the screen.
    static std::function<void(int sortingOrder)> onBeforeCaptureUI, onAfterCaptureUI;
    /// Replaces the built-in copy of the screen: copies it into the temporary texture with the id `target`.
    static std::function<void(engine::CommandList& commands, int target)> onCopyScreenTexture;
    /// Set by the application: returns a factor for the size of all pictures that are taken of the screen.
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

    /// True while a panel uses the shared blur, background or touch blocker.
    static bool enabledBlur, enabledBG, enabledBlock;
};

}  // namespace Lumora
