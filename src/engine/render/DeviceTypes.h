// What drawing is made of: handles of the graphics device, vertices, and the state of a draw.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

enum class PixelFormat { Rgba, Single };  ///< four bytes, or one that reads as white with this alpha

struct DeviceTexture {
    uint32_t id = 0;
};
/// A texture that can be drawn to. Id 0 is the screen.
struct DeviceTarget {
    uint32_t framebuffer = 0, depthStencil = 0;
    Vector2Int size;
};
struct DeviceProgram {
    uint32_t id = 0;
};

/// What every vertex has: its place in the world, a colour that isn't multiplied by alpha, and its place in the texture.
struct Vertex {
    Vector3 position;
    Color::Bytes color;
    Vector2 uv;
};

/// Further values of vertices, for the shaders that name them. They are kept apart from `Vertex`, since few shaders do.
enum class VertexChannel { Uv0, Uv1, Uv2, Uv3, Normal, Tangent };
constexpr int VERTEX_CHANNELS = 6;
struct VertexExtras {
    uint8_t channels = 0;         ///< a bit for each `VertexChannel` that has values
    std::vector<Vector4> values;  ///< all channels of the first vertex, then of the second, and so on
};

enum class Blend { Off, Alpha, Additive };

struct StencilState {
    bool isOn = false;
    int reference = 0, readMask = 255, writeMask = 255;
    int operation = 0;   ///< 0 keep, 1 zero, 2 replace
    int comparison = 8;  ///< 3 equal, 8 always
    bool operator==(const StencilState&) const = default;
};

struct DrawState {
    Blend blend = Blend::Alpha;
    StencilState stencil;
    int colorMask = 15;  ///< channels that are written: 8 red, 4 green, 2 blue, 1 alpha
    bool hasDepth = false;  ///< tests the depth: what lies behind things drawn before stays hidden
    bool operator==(const DrawState&) const = default;
};

}  // namespace engine
