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
    StaticAll,     ///< a still picture of game and interface
    StaticScene,   ///< a still picture of the game
    DynamicScene,  ///< the game as it runs, blurred again in each frame
};
ENUM_NAMES(EBlurMode, StaticAll, StaticScene, DynamicScene)

class ScreenMgr {
public:
    /// Call it once, when configuration, cameras and root canvas are set.
    static void Init();
    /// Called by the frame service once a frame.
    static void UpdateScreen();

    // --- Size ---
    /// The first is raised in the frame in which the screen's size changes, the second when the size has stayed the same for a frame.
    static engine::Signal<> onResolutionChanged, onResolutionChangedNextFrame;
    static engine::Vector2 ScreenSize();  ///< pixels
    static engine::Vector2 CanvasSize();
    static engine::Vector3 CanvasCenter();  ///< in the world

    // --- Safe area ---
    struct Anchors {
        engine::Vector2 min, max{1, 1};
    };
    /// Returns the anchors of the safe area, which is free of notches, within the canvas. An edge whose parameter is false reaches the border
    /// of the screen.
    static Anchors GetSafeAreaAnchor(bool top, bool bottom, bool left, bool right);
    /// A safe area that replaces the one that the device reports: left, bottom, right and top as shares (0 to 1) of a screen that isn't turned
    /// upside down.
    static bool enabledCustomSafeArea;
    static const engine::Vector4& CustomSafeAreaAnchor();
    static void SetCustomSafeAreaAnchor(const engine::Vector4& anchor);
    /// Additional margins inside the safe area, in the same order and unit.
    static const engine::Vector4& SafeAreaAnchorOffset();
    static void SetSafeAreaAnchorOffset(const engine::Vector4& offset);

    /// Fit a widget now and later: to the safe area whenever that changes, or to the whole screen in each frame in which the widget is visible.
    static void RegisterForSafeAreaAdaptor(UWidget* widget);
    static void UnRegisterForSafeAreaAdaptor(UWidget* widget);
    static void RegisterForResolutionAdaptor(UWidget* widget);
    static void UnRegisterForResolutionAdaptor(UWidget* widget);

    // --- Pictures of the screen. The textures belong to the caller, who returns them with `Graphics::GiveBack` ---
    /// Null if there is no camera. `sortingOrder` is passed to `onBeforeCaptureUI` and `onAfterCaptureUI`, so that canvases above this order
    /// can hide for the picture.
    static engine::RenderTexture* GetScreenShot(engine::Camera* mainCamera, engine::Camera* uiCamera, int sortingOrder, int downSample);
    static engine::RenderTexture* GetStaticScreenBlur(engine::Camera* mainCamera, engine::Camera* uiCamera, const FBlurSetting& setting,
                                                      int sortingOrder);
    /// Adds commands that blur the camera's picture in each frame, and returns the texture that will hold the result. Null without a camera.
    static engine::RenderTexture* SetDynamicBlurBuffer(engine::CommandList& commands, engine::Camera* mainCamera, const FBlurSetting& setting);
    /// Returns the screen's size halved `rate` times, with the longer side rounded to a power of two.
    static engine::Vector2Int GetDesamplingSize(int rate);

    /// Called before and after the interface is drawn into a picture.
    static std::function<void(int sortingOrder)> onBeforeCaptureUI, onAfterCaptureUI;
    /// Replaces the built-in copy of the screen: copies it into the temporary texture with the id `target`.
    static std::function<void(engine::CommandList& commands, int target)> onCopyScreenTexture;
    /// Returns a factor for the size of all pictures.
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

    /// True while the layer is in use.
    static bool enabledBlur, enabledBG, enabledBlock;
};

}  // namespace Lumora
