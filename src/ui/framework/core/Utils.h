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
#include "ui/framework/core/ExtensionMethod.h"
#include "ui/framework/core/FWidgetTemplate.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine

namespace Lumora {

class UWidget;

class Utils {
public:
    // --- Texts ---
    /// Returns the hash of a text, computed over its UTF-16 units. Templates may store hashes, so the result for a text must never change.
    static int32_t GetFNV1aHashCode(std::string_view text);
    /// Also true for "NONE", which designers write for no value.
    static bool IsEmpty(std::string_view text) { return text.empty() || text == "NONE"; }
    /// True if the text can serve as a name: it isn't empty and has neither blanks nor punctuation.
    static bool IsTextValid(std::string_view text);

    // --- Objects and widgets ---
    /// Creates an empty object with a `RectTransform`, in the middle of its parent and on the parent's layer.
    static engine::Object& CreateUIObject(std::string name, engine::Object* parent);
    /// Copies a widget and initialises the copy, even if it is inactive. The copy keeps the local position, rotation and scale. Null if
    /// `source` is null.
    static UWidget* BaseInstantiateWidget(const UWidget* source, engine::Object* parent);
    /// Copies a widget and initialises the copy, even if it is inactive. The copy isn't rotated and has the scale 1. Null if `source` is null.
    static UWidget* InstantiateWidget(const UWidget* source, engine::Object* parent);
    /// `InstantiateWidget` copies the widget that `source` refers to and initialises the copy. Returns null and logs an error if the widget isn't a
    /// `T`.
    template <class T>
    static T* InstantiateWidget(const FWidgetTemplate& source, engine::Object* parent) {
        UWidget* made = InstantiateWidget(source.Source(), parent);
        T* fitting = dynamic_cast<T*>(made);
        if (made && !fitting) RefuseWidget(*made);
        return fitting;
    }
    /// Set by the application. Called for each widget that the framework creates while the game runs.
    static std::function<void(UWidget&)> onInstantiateWidget;

    static void SetLayer(engine::Object& object, engine::Layer layer, bool includeChildren);
    /// Returns the path of object names that leads from `root` to `target`, such as "Panel/Title".
    static std::string GetFindPath(const engine::Object& root, const engine::Object& target);
    static void DestroyAllChildren(engine::Object& object);
    /// `GetAllHoveredComponents` returns the components of class T below `root` whose rectangle contains a position in the world.
    template <class T>
    static std::vector<T*> GetAllHoveredComponents(const engine::Object& root, engine::Vector2 worldPos, engine::Inactive inactive) {
        std::vector<T*> found = root.GetAllInChildren<T>(inactive);
        std::erase_if(found, [&](T* component) { return !IsHovered(component->GetObject(), worldPos); });
        return found;
    }
    /// Returns the rectangle in the world that covers an object's position and the meshes of the object and its children. If `includeChildren`
    /// is false, it covers only the first mesh found. Without a mesh it is empty.
    static engine::Rect GetMeshBounds(const engine::Object& target, bool includeChildren);

    // --- Cameras and canvases ---
    static void SyncUICameraSetting(engine::Camera& camera);
    static void SyncCanvasScalerSetting(engine::Canvas& canvas);
    /// Rebuilds at once what has changed in the interface. Does nothing if that is running already.
    static void ForceUpdateCanvasesSafely();

    // --- Positions ---
    /// Returns the position in the world that lies under a point of the screen, on the plane of the root canvas.
    static engine::Vector3 ScreenToWorldPoint(const engine::Camera* uiCamera, engine::Vector2 screenPos);
    static engine::Vector2 ScreenPointToLocalPoint(const engine::Camera* uiCamera, const engine::RectTransform& rect, engine::Vector2 screenPos);
    /// Converts a position in the game's world to the local space of a rectangle of the interface. Returns false if it lies behind the game's
    /// camera.
    [[nodiscard]] static bool WorldPointToLocalPoint(const engine::Camera& worldCamera, const engine::Camera* uiCamera,
                                                     const engine::Vector3& worldPos, const engine::RectTransform& rect, engine::Vector2& localPos);
    /// Returns the local position that `rect` would have with this anchored position, size, anchor and pivot.
    static engine::Vector3 AnchoredPositionToLocalPosition(const engine::RectTransform& rect, engine::Vector2 anchoredPosition,
                                                           engine::Vector2 sizeDelta, engine::Vector2 anchorMin, engine::Vector2 pivot,
                                                           engine::Vector2 rectSize);
    /// Scales `source` so that its scale in the world equals the local scale of `target`.
    static void MatchScale(engine::Transform& source, const engine::Transform& target);
    /// Moves a rectangle to the nearest place where all of it is within the screen's safe area. If it is too wide or too high for that, it is centred
    /// on that axis.
    static void ConstrainToRootCanvas(engine::RectTransform& target);

    // --- Comparisons with a tolerance ---
    static bool Compare(float a, float b);
    static bool Compare(engine::Vector2 a, engine::Vector2 b);
    static bool Compare(const engine::Vector3& a, const engine::Vector3& b);
    static bool Compare(const engine::Rect& a, const engine::Rect& b);
    /// Returns whether two colours are nearly equal. Ignores the opacity.
    static bool Compare(const engine::Color& a, const engine::Color& b);

    // --- Colours: hue, saturation and value from 0 to 1, in the places of red, green and blue ---
    static engine::Color HSVtoRGB(float h, float s, float v);
    static engine::Color RGBtoHSV(float r, float g, float b);

    /// Returns true if a touch or a mouse button went down in this frame, or the wheel was turned. `position` is set to its place, in screen
    /// pixels.
    [[nodiscard]] static bool IsTouchBegan(engine::Vector2& position);
    /// For popups that close when the player touches beside them. Returns false if the touch hits one of `widgets`. Otherwise closing the popup is
    /// all that the touch does: it is spent (`EventSystem::Spend`).
    [[nodiscard]] static bool TakeTouchBeside(engine::Vector2 position, std::initializer_list<const UWidget*> widgets);

private:
    static bool IsHovered(const engine::Object& object, engine::Vector2 worldPos);
    static void RefuseWidget(UWidget& made);
};

}  // namespace Lumora
