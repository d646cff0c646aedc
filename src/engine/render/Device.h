// The graphics device: everything that OpenGL is asked for, and the only place that knows it.
//
// Without a renderer every call works and does nothing but count; ids are handed out all the same.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Math.h"
#include "engine/system/Image.h"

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

/// What every drawn thing shares: place in the world, colour not multiplied by alpha, place in the texture.
struct Vertex {
    Vector3 position;
    Color::Bytes color;
    Vector2 uv;
};

/// Further values of vertices, for the shaders that name them; beside `Vertex`, not in it, since few do.
enum class VertexChannel { Uv0, Uv1, Uv2, Uv3, Normal, Tangent };
constexpr int VERTEX_CHANNELS = 6;
struct VertexExtras {
    uint8_t channels = 0;         ///< a bit for each that there is
    std::vector<Vector4> values;  ///< vertex by vertex, in that order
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
    int colorMask = 15;
    bool hasDepth = false;  ///< what lies behind what was drawn before stays hidden
    bool operator==(const DrawState&) const = default;
};

class Device {
public:
    /// Needs a current context when `hasGraphics`.
    static void Begin(bool hasGraphics);
    static void End();
    static bool HasGraphics();

    static DeviceTexture MakeTexture(Vector2Int size, PixelFormat format, bool repeats, bool isSmooth);
    /// Rows from the top, as many bytes a pixel as the format has.
    static void WriteTexture(DeviceTexture texture, PixelFormat format, Vector2Int place, Vector2Int size, const uint8_t* pixels);
    static void DeleteTexture(DeviceTexture texture);
    static DeviceTarget MakeTarget(DeviceTexture texture, Vector2Int size, bool hasDepth);
    static void DeleteTarget(const DeviceTarget& target);

    /// Id 0 and a problem when the source is wrong.
    static DeviceProgram MakeProgram(std::string_view vertexSource, std::string_view fragmentSource, std::string& problem);
    static void DeleteProgram(DeviceProgram program);
    static int Location(DeviceProgram program, const std::string& uniform);

    static void UseTarget(const DeviceTarget& target);
    static void SetView(Vector2Int place, Vector2Int size);
    static void Clear(const Color& color);  ///< and depth and stencil
    static void ClearStencil();  ///< costs nothing while nobody has drawn with it
    /// The whole picture of a target into another one of the same size.
    static void Copy(const DeviceTarget& from, const DeviceTarget& to);

    static void UseProgram(DeviceProgram program);
    static void SetUniform(int location, const Vector4& value);
    static void SetUniform(int location, const Matrix4& value);
    static void SetTexture(int location, int slot, DeviceTexture texture);
    static void SetState(const DrawState& state);
    /// A channel that is missing has the same value everywhere: that of a flat picture.
    static void Draw(std::span<const Vertex> vertices, std::span<const uint16_t> indices, const VertexExtras& extras = {});
    /// Where shaders find a channel.
    static constexpr int ChannelLocation(int channel) { return 3 + channel; }

    /// Of the target in use; the top row first.
    static Image ReadPixels(Vector2Int size);

    static void BeginFrame();
    static int DrawCount();  ///< since the frame began
};

}  // namespace engine
