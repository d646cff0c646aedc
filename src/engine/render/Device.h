// The graphics device: everything that OpenGL is asked for, and the only place that knows it.
//
// Without a renderer every call works and does nothing but count; ids are handed out all the same.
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
    /// A picture of this size, from a place in a target to a place in another one; both count from the lower left corner.
    static void Copy(const DeviceTarget& from, const DeviceTarget& to, Vector2Int size, Vector2Int fromPlace = {}, Vector2Int toPlace = {});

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
