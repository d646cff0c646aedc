// A view of the world. The main camera is the first active one tagged "MainCamera".
//
// Cameras look along their own z axis: what has a larger z is farther away. Conversions such as `WorldToScreen` always use the current values,
// even right after a change.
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
    float fieldOfView = 60;  ///< vertical angle of view in degrees, if not orthographic
    float nearPlane = 0.1f, farPlane = 1000;
    float depth = 0;  ///< cameras with a lower depth draw first
    uint32_t cullingMask = 0xFFFFFFFF;  ///< the layers that this camera draws, one bit each
    bool clears = true;  ///< if false, this camera draws over the picture of the cameras before it
    Color clearColor{0, 0, 0, 1};

    /// Returns the first active camera tagged "MainCamera"; null if there is none.
    static Camera* Main();

    /// Makes the camera draw into a texture; null: onto the screen.
    void SetTarget(RenderTexture* target) { target_ = target; }
    RenderTexture* Target() const { return target_.Get(); }
    Vector2Int PixelSize() const;
    float Aspect() const;
    /// Returns the matrix from world space to the camera's own space, in which it looks along -z, as the graphics device expects.
    Matrix4 View() const;
    /// Returns the projection matrix. One matrix serves the screen and textures, since the device draws both from the bottom up.
    Matrix4 Projection() const;
    Matrix4 ViewProjection() const { return Projection() * View(); }

    /// Converts a point in the world to the screen: x and y in pixels from the lower left corner, z the distance from the camera.
    Vector3 WorldToScreen(const Vector3& world) const;
    Vector3 ScreenToWorld(const Vector3& screen) const;
    /// Converts a point in the world to a place in the camera's picture: x and y from 0 at the lower left corner to 1 at the upper right one, z
    /// the distance from the camera.
    Vector3 WorldToViewport(const Vector3& world) const;
    Vector3 ViewportToWorld(const Vector3& viewport) const;
    struct Ray {
        Vector3 origin, direction;
    };
    Ray ScreenToRay(Vector2 screen) const;

    /// Draws one picture into a texture, at once and even if the camera is disabled.
    void RenderInto(RenderTexture& target);

    /// Runs a list of drawing commands in each frame after this camera has drawn and its `ImagePass`es have run, until the list is removed.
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

/// A component on a camera's object that changes the camera's finished picture, for example makes it grey or ripples it.
class ImagePass : public Component {
public:
    /// Returns false if this pass is to be skipped in this frame.
    virtual bool HasWork() const { return true; }
    /// Draws the changed picture: reads the camera's picture so far from `source`, and draws into `destination`; null: onto the screen.
    virtual void OnImage(RenderTexture& source, RenderTexture* destination) = 0;
};

}  // namespace engine
