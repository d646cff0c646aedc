// Basic types for drawing: handles of the graphics device, vertices, and the state of a draw.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

enum class PixelFormat { Rgba, Single };  ///< Rgba: four bytes per pixel. Single: one byte, the alpha of a white pixel

struct DeviceTexture {
    uint32_t id = 0;
};
/// Something that can be drawn into: a texture, or the screen if `framebuffer` is 0.
struct DeviceTarget {
    uint32_t framebuffer = 0, depthStencil = 0;
    Vector2Int size;
};
struct DeviceProgram {
    uint32_t id = 0;
};

/// A corner of a triangle: position (usually in the world), colour (not premultiplied by alpha) and texture coordinates (`uv`).
struct Vertex {
    Vector3 position;
    Color::Bytes color;
    Vector2 uv;
};

/// Additional vertex attributes that a mesh can have. They are stored apart from `Vertex`, because few shaders read them.
enum class VertexChannel { Uv0, Uv1, Uv2, Uv3, Normal, Tangent };
constexpr int VERTEX_CHANNELS = 6;
struct VertexExtras {
    uint8_t channels = 0;  ///< which channels have values: bit n stands for the `VertexChannel` n
    std::vector<Vector4> values;  ///< the values of all `channels` for the first vertex, then for the second, and so on
};

enum class Blend { Off, Alpha, Additive };

struct StencilState {
    bool isOn = false;
    int reference = 0, readMask = 255, writeMask = 255;
    int operation = 0;  ///< what drawing does to the stencil value: 0 keeps it, 1 sets it to 0, 2 sets it to `reference`
    int comparison = 8;  ///< which pixels are drawn: 3 only those whose stencil value equals `reference`, 8 all
    bool operator==(const StencilState&) const = default;
};

struct DrawState {
    Blend blend = Blend::Alpha;
    StencilState stencil;
    int colorMask = 15;  ///< the colour channels that are written, as a sum: 8 red, 4 green, 2 blue, 1 alpha
    bool hasDepth = false;  ///< whether the depth buffer is used: nearer things then cover farther ones, no matter which is drawn first
    bool operator==(const DrawState&) const = default;
};

}  // namespace engine
