// Helpers of the framework: creating objects and widgets, converting positions, comparing with a tolerance. More helpers for rectangles are in
// ExtensionMethod.h.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Object.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/FWidgetTemplate.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine

namespace Lumora {

class UWidget;

class Utils {
public:
    // --- Texts ---
    /// Returns a hash of a text, computed over its UTF-16 units. Templates may contain such hashes, so the result must never change. Differs from the
    /// standard FNV-1a hash, because it starts with the length of the text.
    static int32_t GetFNV1aHashCode(std::string_view text);
    /// Returns whether a text is empty or "NONE", which designers write in place of an empty text.
    static bool IsEmpty(std::string_view text) { return text.empty() || text == "NONE"; }
    /// Returns whether a text can serve as a name: it isn't empty or "NONE", and has neither spaces nor punctuation, except for _ ' / \ | { }.
    static bool IsTextValid(std::string_view text);

    // --- Objects and widgets ---
    /// Creates an empty object with a `RectTransform`, in the middle of its parent and on the parent's layer.
    static engine::Object& CreateUIObject(std::string name, engine::Object* parent);
    /// Copies a widget and initialises the copy, even if it is inactive. The copy has the same local position, rotation and scale as `source`. Null
    /// if `source` is null.
    static UWidget* BaseInstantiateWidget(const UWidget* source, engine::Object* parent);
    /// Copies a widget, and initialises and activates the copy, even if `source` is inactive. Only the page of an `FController` around the new place
    /// may hide the copy of an active widget. The copy isn't rotated and has the scale 1. Null if `source` is null.
    static UWidget* InstantiateWidget(const UWidget* source, engine::Object* parent);
    /// `InstantiateWidget<T>` does the same with the widget that `source` refers to. If the widget isn't a `T`, logs an error and returns null. Also
    /// null if there is no widget.
    template <class T>
    static T* InstantiateWidget(const FWidgetTemplate& source, engine::Object* parent) {
        UWidget* made = InstantiateWidget(source.Source(), parent);
        T* fitting = dynamic_cast<T*>(made);
        if (made && !fitting) RefuseWidget(*made);
        return fitting;
    }
    /// Set by the application. Called with each widget that `InstantiateWidget` has copied, and with the icons and lines that texts create.
    static std::function<void(UWidget&)> onInstantiateWidget;

    static void SetLayer(engine::Object& object, engine::Layer layer, bool includeChildren);
    /// Returns the path of object names that leads from `root` to its descendant `target`, such as "Panel/Title". Doesn't contain the name of `root`.
    static std::string GetFindPath(const engine::Object& root, const engine::Object& target);
    static void DestroyAllChildren(engine::Object& object);
    /// `GetAllHoveredComponents` returns the components of class T on `root` and its descendants whose rectangle contains the world position
    /// `worldPos`.
    template <class T>
    static std::vector<T*> GetAllHoveredComponents(const engine::Object& root, engine::Vector2 worldPos, engine::Inactive inactive) {
        std::vector<T*> found = root.GetAllInChildren<T>(inactive);
        std::erase_if(found, [&](T* component) { return !IsHovered(component->GetObject(), worldPos); });
        return found;
    }
    /// Returns the rectangle, in world space, around all meshes on an object and its descendants. It also contains the object's position. If
    /// `includeChildren` is false, returns the rectangle of the first mesh alone.
    static engine::Rect GetMeshBounds(const engine::Object& target, bool includeChildren);

    // --- Cameras and canvases ---
    static void SyncUICameraSetting(engine::Camera& camera);
    static void SyncCanvasScalerSetting(engine::Canvas& canvas);
    /// Immediately rebuilds the parts of the UI that have changed, instead of before the next draw. A re-entrant call does nothing.
    static void ForceUpdateCanvasesSafely();

    // --- Positions ---
    /// Converts a point of the screen, in pixels, to the world position under it on the plane of the root canvas.
    static engine::Vector3 ScreenToWorldPoint(const engine::Camera* uiCamera, engine::Vector2 screenPos);
    static engine::Vector2 ScreenPointToLocalPoint(const engine::Camera* uiCamera, const engine::RectTransform& rect, engine::Vector2 screenPos);
    /// Converts a world position in the game to the local space of a rectangle of the UI. Returns false if the position lies behind the game's
    /// camera.
    [[nodiscard]] static bool WorldPointToLocalPoint(const engine::Camera& worldCamera, const engine::Camera* uiCamera,
                                                     const engine::Vector3& worldPos, const engine::RectTransform& rect, engine::Vector2& localPos);
    /// Returns the local position that `rect` would get from these values. Doesn't move `rect`. The values are the same as in a `RectTransform`;
    /// `rectSize` is the size in units.
    static engine::Vector3 AnchoredPositionToLocalPosition(const engine::RectTransform& rect, engine::Vector2 anchoredPosition,
                                                           engine::Vector2 sizeDelta, engine::Vector2 anchorMin, engine::Vector2 pivot,
                                                           engine::Vector2 rectSize);
    /// Scales `source` so that its scale in the world equals the local scale of `target`.
    static void MatchScale(engine::Transform& source, const engine::Transform& target);
    /// Moves a rectangle to the nearest position at which all of it is within the screen's safe area. If it is too wide or too high for that, it is
    /// centred on that axis.
    static void ConstrainToRootCanvas(engine::RectTransform& target);

    // --- Comparisons with a tolerance ---
    static bool Compare(float a, float b);
    static bool Compare(engine::Vector2 a, engine::Vector2 b);
    static bool Compare(const engine::Vector3& a, const engine::Vector3& b);
    static bool Compare(const engine::Rect& a, const engine::Rect& b);
    /// Returns whether two colours are nearly equal. Ignores their opacity.
    static bool Compare(const engine::Color& a, const engine::Color& b);

    // --- Colours: hue, saturation and value from 0 to 1, in the places of red, green and blue ---
    static engine::Color HSVtoRGB(float h, float s, float v);
    static engine::Color RGBtoHSV(float r, float g, float b);

    /// Returns whether a touch or a press of a mouse button has begun in this frame, or the mouse wheel was turned. Sets `position` to where that
    /// happened, in screen pixels.
    [[nodiscard]] static bool IsTouchBegan(engine::Vector2& position);
    /// For popups that close when the player presses beside them. Returns false if the press at `position` hits one of `widgets`. Otherwise returns
    /// true, and the caller should close the popup. The press then doesn't count as a tap on the field, but can still click a button or begin a drag.
    [[nodiscard]] static bool TakeTouchBeside(engine::Vector2 position, std::initializer_list<const UWidget*> widgets);

private:
    static bool IsHovered(const engine::Object& object, engine::Vector2 worldPos);
    static void RefuseWidget(UWidget& made);
};

}  // namespace Lumora
