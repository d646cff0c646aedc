// A view of the world. The main camera is the first active one tagged "MainCamera".
//
// Cameras look along their own z axis: what has a larger z is farther away. Conversions such as `WorldToScreen` always use the camera's current
// fields and position, even right after a change.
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
    uint32_t cullingMask = 0xFFFFFFFF;  ///< the layers whose objects this camera draws: bit n stands for the `Layer` n
    bool clears = true;  ///< true: fills its image with `clearColor` first; false: draws over the image of cameras with a lower `depth`
    Color clearColor{0, 0, 0, 1};

    /// Returns the first active camera tagged "MainCamera"; null if there is none.
    static Camera* Main();

    /// Makes the camera draw into a texture; null: onto the screen.
    void SetTarget(RenderTexture* target) { target_ = target; }
    RenderTexture* Target() const { return target_.Get(); }
    Vector2Int PixelSize() const;
    float Aspect() const;
    /// Returns the matrix from world space to view space. In view space the camera looks along -z, as the graphics device expects.
    Matrix4 View() const;
    /// Returns the projection matrix, from view space to clip space.
    Matrix4 Projection() const;
    Matrix4 ViewProjection() const { return Projection() * View(); }

    /// Converts a point in the world to screen coordinates: x and y in pixels from the lower left corner, z the distance from the camera along its
    /// viewing direction.
    Vector3 WorldToScreen(const Vector3& world) const;
    Vector3 ScreenToWorld(const Vector3& screen) const;
    /// Converts a point in the world to viewport coordinates: x and y from 0 at the lower left corner of the camera's view to 1 at the upper right
    /// one, z the distance from the camera along its viewing direction.
    Vector3 WorldToViewport(const Vector3& world) const;
    Vector3 ViewportToWorld(const Vector3& viewport) const;
    struct Ray {
        Vector3 origin, direction;
    };
    Ray ScreenToRay(Vector2 screen) const;

    /// Draws the camera's view into a texture, once and immediately, even if the camera is disabled.
    void RenderInto(RenderTexture& target);

    /// Runs these drawing commands each time after this camera and its `ImagePass`es have drawn, until `RemoveCommands` is called.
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

/// Base class of full-screen effects. On a camera's object, such a component changes the image that the camera has drawn, for example makes it grey.
class ImagePass : public Component {
public:
    /// Returns false if this pass is to be skipped in this frame.
    virtual bool HasWork() const { return true; }
    /// Draws the changed image into `destination`, or onto the screen if that is null. `source` holds the camera's image with the changes of earlier
    /// passes.
    virtual void OnImage(RenderTexture& source, RenderTexture* destination) = 0;
};

}  // namespace engine
