// A view of the world. The main camera is the first active one tagged "MainCamera".
//
// Cameras look along their own z axis: what has a larger z is farther away. All conversions use the current values, also right
// after a change in the same call.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace engine {

class CommandList;

class Camera final : public Component {
public:
    bool isOrthographic = true;
    float size = 5;  ///< half the height of the view in units, if orthographic
    float fieldOfView = 60;  ///< from the lower to the upper edge in degrees, if not orthographic
    float nearPlane = 0.1f, farPlane = 1000;
    float depth = 0;  ///< cameras with a lower one draw first
    uint32_t cullingMask = 0xFFFFFFFF;  ///< a bit for each layer that is drawn
    bool clears = true;  ///< if off, it draws over the picture of the cameras before
    Color clearColor{0, 0, 0, 1};

    /// The main camera; null when there is none.
    static Camera* Main();

    /// Null: the screen.
    void SetTarget(RenderTexture* target) { target_ = target; }
    RenderTexture* Target() const { return target_.Get(); }
    Vector2Int PixelSize() const;
    float Aspect() const;
    /// From the world to the camera's own space, which looks along -z as the device does.
    Matrix4 View() const;
    /// The same for the screen and for textures: the device draws both from the bottom up.
    Matrix4 Projection() const;
    Matrix4 ViewProjection() const { return Projection() * View(); }

    /// Pixels from the lower left corner; z is the distance from the camera.
    Vector3 WorldToScreen(const Vector3& world) const;
    Vector3 ScreenToWorld(const Vector3& screen) const;
    /// The same, with x and y from 0 at the lower left corner to 1 at the upper right one.
    Vector3 WorldToViewport(const Vector3& world) const;
    Vector3 ViewportToWorld(const Vector3& viewport) const;
    struct Ray {
        Vector3 origin, direction;
    };
    Ray ScreenToRay(Vector2 screen) const;

    /// Draws one picture into a texture, at once and even if the camera is disabled.
    void RenderInto(RenderTexture& target);

    /// Runs a list in each frame after this camera has drawn, image passes included, until the list is removed.
    void AddCommands(std::shared_ptr<CommandList> commands) { commands_.push_back(std::move(commands)); }
    void RemoveCommands(const std::shared_ptr<CommandList>& commands) { std::erase(commands_, commands); }
    const std::vector<std::shared_ptr<CommandList>>& Commands() const { return commands_; }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(isOrthographic, size, fieldOfView, nearPlane, farPlane, depth, cullingMask, clears, clearColor)

private:
    Ref<RenderTexture> target_;
    std::vector<std::shared_ptr<CommandList>> commands_;
};

/// A component on a camera's object that changes the camera's finished picture, for example to make it grey or to let it ripple.
class ImagePass : public Component {
public:
    /// If false, this pass is skipped in this frame.
    virtual bool HasWork() const { return true; }
    /// Has to draw `source`, the picture so far, into `destination`; null: the screen.
    virtual void OnImage(RenderTexture& source, RenderTexture* destination) = 0;
};

}  // namespace engine
