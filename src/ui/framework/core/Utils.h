// Small helpers of the framework: making objects and widgets, turning places into one another, tolerant comparisons.
// What can be asked of a rectangle stands in ExtensionMethod.h.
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
    /// The number of a text; stored in templates, so it never changes. Counts in 16-bit units.
    static int32_t GetFNV1aHashCode(std::string_view text);
    /// Also for "NONE", which designers write for no value.
    static bool IsEmpty(std::string_view text) { return text.empty() || text == "NONE"; }
    /// Fit for a name: not empty, without blanks and punctuation.
    static bool IsTextValid(std::string_view text);

    // --- Objects and widgets ---
    /// An empty rectangle in the middle of its parent, on the parent's layer.
    static engine::Object& CreateUIObject(std::string name, engine::Object* parent);
    /// A copy, ready to be used though it may be inactive; at the template's own place and scale. Null without a template.
    static UWidget* BaseInstantiateWidget(const UWidget* source, engine::Object* parent);
    /// The same, upright and in its natural size.
    static UWidget* InstantiateWidget(const UWidget* source, engine::Object* parent);
    /// Null, with an error in the log, when the template is no T.
    template <class T>
    static T* InstantiateWidget(const FWidgetTemplate& source, engine::Object* parent) {
        UWidget* made = InstantiateWidget(source.Source(), parent);
        T* fitting = dynamic_cast<T*>(made);
        if (made && !fitting) RefuseWidget(*made);
        return fitting;
    }
    /// Told of every widget that is made here.
    static std::function<void(UWidget&)> onInstantiateWidget;

    static void SetLayer(engine::Object& object, engine::Layer layer, bool includeChildren);
    /// "Panel/Title": from below `root` down to `target`.
    static std::string GetFindPath(const engine::Object& root, const engine::Object& target);
    static void DestroyAllChildren(engine::Object& object);
    /// Components below `root` whose rectangle lies under a place in the world.
    template <class T>
    static std::vector<T*> GetAllHoveredComponents(const engine::Object& root, engine::Vector2 worldPos, engine::Inactive inactive) {
        std::vector<T*> found = root.GetAllInChildren<T>(inactive);
        std::erase_if(found, [&](T* component) { return !IsHovered(component->GetObject(), worldPos); });
        return found;
    }
    /// What the meshes of an object cover in the world, or the first one found; without any, nothing at its place.
    static engine::Rect GetMeshBounds(const engine::Object& target, bool includeChildren);

    // --- Cameras and canvases ---
    static void SyncUICameraSetting(engine::Camera& camera);
    static void SyncCanvasScalerSetting(engine::Canvas& canvas);
    /// Builds what changed now; not again from inside.
    static void ForceUpdateCanvasesSafely();

    // --- Places ---
    /// Onto the plane of the root canvas.
    static engine::Vector3 ScreenToWorldPoint(const engine::Camera* uiCamera, engine::Vector2 screenPos);
    static engine::Vector2 ScreenPointToLocalPoint(const engine::Camera* uiCamera, const engine::RectTransform& rect, engine::Vector2 screenPos);
    /// A place of the game in a rectangle of the interface; false when it lies behind the game's camera.
    [[nodiscard]] static bool WorldPointToLocalPoint(const engine::Camera& worldCamera, const engine::Camera* uiCamera,
                                                     const engine::Vector3& worldPos, const engine::RectTransform& rect, engine::Vector2& localPos);
    /// Where a rectangle would stand in its parent with these values.
    static engine::Vector3 AnchoredPositionToLocalPosition(const engine::RectTransform& rect, engine::Vector2 anchoredPosition,
                                                           engine::Vector2 sizeDelta, engine::Vector2 anchorMin, engine::Vector2 pivot,
                                                           engine::Vector2 rectSize);
    /// Gives `source` the size in the world that `target`'s scale stands for.
    static void MatchScale(engine::Transform& source, const engine::Transform& target);
    /// Moves a rectangle to the nearest place where all of it is within the screen's safe area. On an axis on which it is too large for
    /// that, it is centred.
    static void ConstrainToRootCanvas(engine::RectTransform& target);

    // --- Comparisons that forgive small differences ---
    static bool Compare(float a, float b);
    static bool Compare(engine::Vector2 a, engine::Vector2 b);
    static bool Compare(const engine::Vector3& a, const engine::Vector3& b);
    static bool Compare(const engine::Rect& a, const engine::Rect& b);
    /// Without opacity.
    static bool Compare(const engine::Color& a, const engine::Color& b);

    // --- Colours: hue, saturation and value from 0 to 1, in the places of red, green and blue ---
    static engine::Color HSVtoRGB(float h, float s, float v);
    static engine::Color RGBtoHSV(float r, float g, float b);

    /// A finger, mouse button or wheel went down in this frame, and where.
    [[nodiscard]] static bool IsTouchBegan(engine::Vector2& position);
    /// For what closes by a touch elsewhere: it has begun on none of these widgets. Closing is then all that it does, `EventSystem::Spend`.
    [[nodiscard]] static bool TakeTouchBeside(engine::Vector2 position, std::initializer_list<const UWidget*> widgets);

private:
    static bool IsHovered(const engine::Object& object, engine::Vector2 worldPos);
    static void RefuseWidget(UWidget& made);
};

}  // namespace Lumora
