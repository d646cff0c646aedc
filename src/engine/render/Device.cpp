#include "engine/render/Device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>
#include <cstddef>
#include <optional>
#include <utility>

namespace engine {

namespace {

bool hasGraphics = false;
uint32_t lastResource = 0;  // the last id that was handed out without graphics
int drawCount = 0;
GLuint vertexArray = 0, vertexBuffer = 0, indexBuffer = 0, extraBuffer = 0;
std::optional<DrawState> usedState;
std::optional<GLint> clearStencilOf;  // the target whose stencil nothing has touched since the last clear

GLint TargetInUse() {
    GLint target = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    return target;
}

GLenum FormatOf(PixelFormat format) { return format == PixelFormat::Rgba ? GL_RGBA : GL_RED; }

GLuint Compile(GLenum kind, std::string_view source, std::string& problem) {
    GLuint shader = glCreateShader(kind);
    const char* text = source.data();
    auto length = static_cast<GLint>(source.size());
    glShaderSource(shader, 1, &text, &length);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char log[2000] = "";
    glGetShaderInfoLog(shader, sizeof(log), nullptr, log);
    problem = log;
    glDeleteShader(shader);
    return 0;
}

/// Tells the device where an attribute lies within a vertex. `index` is its location in the shaders.
void Describe(GLuint index, GLint count, GLenum type, GLboolean normalized, size_t stride, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, normalized, static_cast<GLsizei>(stride), reinterpret_cast<const void*>(offset));
}

GLuint LocationOf(int channel) { return static_cast<GLuint>(Device::ChannelLocation(channel)); }

}  // namespace

void Device::Begin(bool graphics) {
    hasGraphics = graphics;
    drawCount = 0;
    usedState.reset();
    if (!hasGraphics) return;
    glGenVertexArrays(1, &vertexArray);
    glBindVertexArray(vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glGenBuffers(1, &extraBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    Describe(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), offsetof(Vertex, position));
    Describe(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), offsetof(Vertex, color));
    Describe(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), offsetof(Vertex, uv));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    for (int channel = 0; channel < VERTEX_CHANNELS; ++channel) glVertexAttrib4f(LocationOf(channel), 0, 0, 0, 0);
    glVertexAttrib4f(LocationOf(static_cast<int>(VertexChannel::Normal)), 0, 0, -1, 0);
    glVertexAttrib4f(LocationOf(static_cast<int>(VertexChannel::Tangent)), 1, 0, 0, -1);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glDisable(GL_DEPTH_TEST);
}

void Device::End() {
    if (!hasGraphics) return;
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteBuffers(1, &extraBuffer);
    glDeleteVertexArrays(1, &vertexArray);
    hasGraphics = false;
}

bool Device::HasGraphics() { return hasGraphics; }

// --- Textures and targets ------------------------------------------------------------------------------------------

DeviceTexture Device::MakeTexture(Vector2Int size, PixelFormat format, bool repeats, bool isSmooth) {
    if (!hasGraphics) return {++lastResource};
    DeviceTexture texture;
    glGenTextures(1, &texture.id);
    glBindTexture(GL_TEXTURE_2D, texture.id);
    glTexImage2D(GL_TEXTURE_2D, 0, format == PixelFormat::Rgba ? GL_RGBA8 : GL_R8, size.x, size.y, 0, FormatOf(format), GL_UNSIGNED_BYTE, nullptr);
    GLint wrap = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE, filter = isSmooth ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    if (format == PixelFormat::Single) {
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);  // colours are multiplied by alpha: white with this alpha
    }
    return texture;
}

void Device::WriteTexture(DeviceTexture texture, PixelFormat format, Vector2Int place, Vector2Int size, const uint8_t* pixels) {
    if (!hasGraphics || size.x <= 0 || size.y <= 0) return;
    glBindTexture(GL_TEXTURE_2D, texture.id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, place.x, place.y, size.x, size.y, FormatOf(format), GL_UNSIGNED_BYTE, pixels);
}

void Device::DeleteTexture(DeviceTexture texture) {
    if (hasGraphics) glDeleteTextures(1, &texture.id);
}

DeviceTarget Device::MakeTarget(DeviceTexture texture, Vector2Int size, bool hasDepth) {
    clearStencilOf.reset();  // the new target may get the id of a deleted one
    DeviceTarget target{0, 0, size};
    if (!hasGraphics) {
        target.framebuffer = ++lastResource;
        return target;
    }
    glGenFramebuffers(1, &target.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id, 0);
    if (hasDepth) {
        glGenRenderbuffers(1, &target.depthStencil);
        glBindRenderbuffer(GL_RENDERBUFFER, target.depthStencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, target.depthStencil);
    }
    return target;
}

void Device::DeleteTarget(const DeviceTarget& target) {
    if (!hasGraphics) return;
    glDeleteFramebuffers(1, &target.framebuffer);
    if (target.depthStencil) glDeleteRenderbuffers(1, &target.depthStencil);
}

void Device::UseTarget(const DeviceTarget& target) {
    if (hasGraphics) glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
}

void Device::SetView(Vector2Int place, Vector2Int size) {
    if (hasGraphics) glViewport(place.x, place.y, size.x, size.y);
}

void Device::Clear(const Color& color) {
    if (!hasGraphics) return;
    // The masks of the last draw would apply to the clear as well.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(255);
    usedState.reset();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    clearStencilOf = TargetInUse();
}

void Device::ClearStencil() {
    if (!hasGraphics || clearStencilOf == TargetInUse()) return;
    glStencilMask(255);
    usedState.reset();
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
    clearStencilOf = TargetInUse();
}

void Device::Copy(const DeviceTarget& from, const DeviceTarget& to, Vector2Int size, Vector2Int fromPlace, Vector2Int toPlace) {
    if (!hasGraphics) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.framebuffer);
    Vector2Int fromEnd = fromPlace + size, toEnd = toPlace + size;
    glBlitFramebuffer(fromPlace.x, fromPlace.y, fromEnd.x, fromEnd.y, toPlace.x, toPlace.y, toEnd.x, toEnd.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, to.framebuffer);
}

Image Device::ReadPixels(Vector2Int size) {
    Image image(size.x, size.y);
    if (!hasGraphics) return image;
    std::vector<uint8_t> rows(image.pixels.size());
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    size_t row = static_cast<size_t>(size.x) * 4;
    for (size_t y = 0; y < static_cast<size_t>(size.y); ++y)  // the device counts rows from the bottom
        std::copy_n(rows.begin() + static_cast<ptrdiff_t>((static_cast<size_t>(size.y) - 1 - y) * row), row,
                    image.pixels.begin() + static_cast<ptrdiff_t>(y * row));
    return image;
}

// --- Programs ------------------------------------------------------------------------------------------------------

DeviceProgram Device::MakeProgram(std::string_view vertexSource, std::string_view fragmentSource, std::string& problem) {
    if (!hasGraphics) return {++lastResource};
    GLuint vertex = Compile(GL_VERTEX_SHADER, vertexSource, problem);
    GLuint fragment = vertex ? Compile(GL_FRAGMENT_SHADER, fragmentSource, problem) : 0;
    if (!fragment) {
        glDeleteShader(vertex);
        return {};
    }
    DeviceProgram program{glCreateProgram()};
    glAttachShader(program.id, vertex);
    glAttachShader(program.id, fragment);
    glLinkProgram(program.id);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint good = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &good);
    if (good) return program;
    char log[2000] = "";
    glGetProgramInfoLog(program.id, sizeof(log), nullptr, log);
    problem = log;
    glDeleteProgram(program.id);
    return {};
}

void Device::DeleteProgram(DeviceProgram program) {
    if (hasGraphics) glDeleteProgram(program.id);
}

int Device::Location(DeviceProgram program, const std::string& uniform) {
    return hasGraphics ? glGetUniformLocation(program.id, uniform.c_str()) : -1;
}

void Device::UseProgram(DeviceProgram program) {
    if (hasGraphics) glUseProgram(program.id);
}

void Device::SetUniform(int location, const Vector4& value) {
    if (hasGraphics && location >= 0) glUniform4f(location, value.x, value.y, value.z, value.w);
}

void Device::SetUniform(int location, const Matrix4& value) {
    if (hasGraphics && location >= 0) glUniformMatrix4fv(location, 1, GL_FALSE, value.m);
}

void Device::SetTexture(int location, int slot, DeviceTexture texture) {
    if (!hasGraphics || location < 0) return;
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(slot));
    glBindTexture(GL_TEXTURE_2D, texture.id);
    glUniform1i(location, slot);
    glActiveTexture(GL_TEXTURE0);
}

// --- Drawing -------------------------------------------------------------------------------------------------------

void Device::SetState(const DrawState& state) {
    if (!hasGraphics || usedState == state) return;
    usedState = state;
    if (state.blend == Blend::Off) {
        glDisable(GL_BLEND);
    } else {
        // Shaders give colours multiplied by alpha.
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, state.blend == Blend::Alpha ? GL_ONE_MINUS_SRC_ALPHA : GL_ONE);
    }
    (state.hasDepth ? glEnable : glDisable)(GL_DEPTH_TEST);
    auto isSet = [&](int bit) { return static_cast<GLboolean>((state.colorMask & bit) != 0); };
    glColorMask(isSet(8), isSet(4), isSet(2), isSet(1));

    const StencilState& stencil = state.stencil;
    if (!stencil.isOn) return glDisable(GL_STENCIL_TEST);
    clearStencilOf.reset();
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(stencil.comparison == 3 ? GL_EQUAL : GL_ALWAYS, stencil.reference, static_cast<GLuint>(stencil.readMask));
    glStencilMask(static_cast<GLuint>(stencil.writeMask));
    constexpr GLenum OPERATIONS[] = {GL_KEEP, GL_ZERO, GL_REPLACE};
    glStencilOp(GL_KEEP, GL_KEEP, OPERATIONS[Clamp(stencil.operation, 0, 2)]);
}

void Device::Draw(std::span<const Vertex> vertices, std::span<const uint16_t> indices, const VertexExtras& extras) {
    ++drawCount;
    if (!hasGraphics) return;
    auto forEachChannel = [&](auto visit) {
        for (int channel = 0; channel < VERTEX_CHANNELS; ++channel)
            if (extras.channels >> channel & 1) visit(LocationOf(channel));
    };
    if (extras.channels) {
        glBindBuffer(GL_ARRAY_BUFFER, extraBuffer);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(extras.values.size() * sizeof(Vector4)), extras.values.data(), GL_STREAM_DRAW);
        size_t stride = static_cast<size_t>(std::popcount(extras.channels)) * sizeof(Vector4), offset = 0;
        forEachChannel([&](GLuint location) { Describe(location, 4, GL_FLOAT, GL_FALSE, stride, std::exchange(offset, offset + sizeof(Vector4))); });
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    }
    // The buffers are allocated anew each time, because the device may still be reading those of the last draw.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices.size()), GL_UNSIGNED_SHORT, nullptr);
    forEachChannel([](GLuint location) { glDisableVertexAttribArray(location); });
}

void Device::BeginFrame() {
    drawCount = 0;
    clearStencilOf.reset();  // what the screen held is gone once it has been shown
}

int Device::DrawCount() { return drawCount; }

}  // namespace engine
