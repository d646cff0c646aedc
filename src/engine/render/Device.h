// The graphics device. All drawing with OpenGL is done here, and nowhere else. Game code draws with renderers, or with Graphics.h.
//
// After `Begin(false)`, without graphics, every function can be called, but nothing is drawn. Draw calls are still counted.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/render/DeviceTypes.h"
#include "engine/system/Image.h"

namespace engine {

class Device {
public:
    /// Starts the device. If `hasGraphics` is true, an OpenGL context must be current; if false, nothing will be drawn.
    static void Begin(bool hasGraphics);
    static void End();
    static bool HasGraphics();

    static DeviceTexture MakeTexture(Vector2Int size, PixelFormat format, bool repeats, bool isSmooth);
    /// Writes a part of a texture, whose lower left corner is `place`. The lowest row of `pixels` comes first. Each pixel has four bytes, or one in
    /// the format `Single`.
    static void WriteTexture(DeviceTexture texture, PixelFormat format, Vector2Int place, Vector2Int size, const uint8_t* pixels);
    static void DeleteTexture(DeviceTexture texture);
    static DeviceTarget MakeTarget(DeviceTexture texture, Vector2Int size, bool hasDepth);
    static void DeleteTarget(const DeviceTarget& target);

    /// Compiles and links a shader program. If that fails, the result has the id 0, and `problem` says why.
    static DeviceProgram MakeProgram(std::string_view vertexSource, std::string_view fragmentSource, std::string& problem);
    static void DeleteProgram(DeviceProgram program);
    static int Location(DeviceProgram program, const std::string& uniform);  ///< location of a uniform variable; -1 if the program doesn't use it

    static void UseTarget(const DeviceTarget& target);
    static void SetView(Vector2Int place, Vector2Int size);
    static void Clear(const Color& color);  ///< clears the colour, depth and stencil of the current target
    static void ClearStencil();  ///< clears the current target's stencil if it may have been used since the last clear
    /// Copies an area of pixels from one target to another. `fromPlace` and `toPlace` are the lower left corners of this area in the two targets.
    /// Afterwards `to` is the current target.
    static void Copy(const DeviceTarget& from, const DeviceTarget& to, Vector2Int size, Vector2Int fromPlace = {}, Vector2Int toPlace = {});

    static void UseProgram(DeviceProgram program);
    static void SetUniform(int location, const Vector4& value);
    static void SetUniform(int location, const Matrix4& value);
    static void SetTexture(int location, int slot, DeviceTexture texture);
    static void SetState(const DrawState& state);
    /// Draws triangles into the current target. If the shader reads additional vertex attributes that `extras` lacks, they get default values, which
    /// suit a flat image.
    static void Draw(std::span<const Vertex> vertices, std::span<const uint16_t> indices, const VertexExtras& extras = {});
    /// Returns the attribute location of a `VertexChannel`, which is the same in all shaders.
    static constexpr int ChannelLocation(int channel) { return 3 + channel; }

    /// Returns the pixels of the current target, from its lower left corner up to `size`. The top row comes first in the image.
    static Image ReadPixels(Vector2Int size);

    static void BeginFrame();
    static int DrawCount();  ///< number of draw calls since `BeginFrame`
};

}  // namespace engine
