// The screen: what is free of notches, who follows its size, pictures of it, and three layers that panels may borrow.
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
    StaticAll,     ///< a picture of game and interface
    StaticScene,   ///< a picture of the game
    DynamicScene,  ///< the game, anew in each frame
};
ENUM_NAMES(EBlurMode, StaticAll, StaticScene, DynamicScene)

class ScreenMgr {
public:
    /// Once, after configuration, cameras and root canvas are set.
    static void Init();
    /// By the frame service, once a frame.
    static void UpdateScreen();

    // --- Size ---
    /// In the frame in which the screen's size changes, and once it has kept its size for a frame.
    static engine::Signal<> onResolutionChanged, onResolutionChangedNextFrame;
    static engine::Vector2 ScreenSize();  ///< pixels
    static engine::Vector2 CanvasSize();
    static engine::Vector3 CanvasCenter();  ///< in the world

    // --- Safe area ---
    struct Anchors {
        engine::Vector2 min, max{1, 1};
    };
    /// The part of the canvas that a widget should fill. An edge that is off reaches the border of the screen.
    static Anchors GetSafeAreaAnchor(bool top, bool bottom, bool left, bool right);
    /// In place of the device's own answer: left, bottom, right and top as shares of the screen held upright.
    static bool enabledCustomSafeArea;
    static const engine::Vector4& CustomSafeAreaAnchor();
    static void SetCustomSafeAreaAnchor(const engine::Vector4& anchor);
    /// A margin within the safe area, in the same form.
    static const engine::Vector4& SafeAreaAnchorOffset();
    static void SetSafeAreaAnchorOffset(const engine::Vector4& offset);

    /// Widgets that keep within the safe area, and those that cover the screen: fitted now and whenever it changes.
    static void RegisterForSafeAreaAdaptor(UWidget* widget);
    static void UnRegisterForSafeAreaAdaptor(UWidget* widget);
    static void RegisterForResolutionAdaptor(UWidget* widget);
    static void UnRegisterForResolutionAdaptor(UWidget* widget);

    // --- Pictures of the screen. Textures belong to the caller, who gives them back with `Graphics::GiveBack` ---
    /// Null without a camera. `sortingOrder` goes to the two callbacks: whoever stands above it may hide meanwhile.
    static engine::RenderTexture* GetScreenShot(engine::Camera* mainCamera, engine::Camera* uiCamera, int sortingOrder, int downSample);
    static engine::RenderTexture* GetStaticScreenBlur(engine::Camera* mainCamera, engine::Camera* uiCamera, const FBlurSetting& setting,
                                                      int sortingOrder);
    /// Writes down how the camera's picture is blurred in each frame, and answers with the texture that will hold it.
    static engine::RenderTexture* SetDynamicBlurBuffer(engine::CommandList& commands, engine::Camera* mainCamera, const FBlurSetting& setting);
    /// The size of a picture that is halved so often: a power of two along its longer side.
    static engine::Vector2Int GetDesamplingSize(int rate);

    static std::function<void(int sortingOrder)> onBeforeCaptureUI, onAfterCaptureUI;
    /// Copies the screen into a temporary texture of this id, in place of the built-in copy.
    static std::function<void(engine::CommandList& commands, int target)> onCopyScreenTexture;
    static std::function<float()> onCustomRenderScale;
    static bool flipCopyScreenTextureY;

    // --- Layers to borrow, one of each kind. They fill `parent`: as its last child, or at a place among its children ---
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

    /// The layer stands somewhere.
    static bool enabledBlur, enabledBG, enabledBlock;
};

}  // namespace Lumora
