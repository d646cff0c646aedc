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
    float size = 5;  ///< half the height in units
    float fieldOfView = 60;
    float nearPlane = 0.1f, farPlane = 1000;
    float depth = 0;  ///< lower draws first
    uint32_t cullingMask = 0xFFFFFFFF;  ///< a bit for each layer
    bool clears = true;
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
    Vector3 WorldToViewport(const Vector3& world) const;
    Vector3 ViewportToWorld(const Vector3& viewport) const;
    struct Ray {
        Vector3 origin, direction;
    };
    Ray ScreenToRay(Vector2 screen) const;

    /// Once now, also while switched off.
    void RenderInto(RenderTexture& target);

    /// Runs after everything that this camera draws, its passes included, each frame until it is removed.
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

/// A component on a camera's object that takes the camera's picture and draws it on: greys, ripples, covers.
class ImagePass : public Component {
public:
    /// False: the picture goes past it this frame.
    virtual bool HasWork() const { return true; }
    /// Null: the screen.
    virtual void OnImage(RenderTexture& source, RenderTexture* destination) = 0;
};

}  // namespace engine
