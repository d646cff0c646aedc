// A window that draws textured triangles with OpenGL alone. Benchmarks use it to measure how fast the same drawing is without the engine.
#pragma once

#include <GLES3/gl3.h>
#include <SDL.h>

#include <array>
#include <cstdint>
#include <stdexcept>
#include <vector>

class BareWindow {
public:
    struct Corner {
        float x, y;
        uint8_t color[4];
        float u, v;
    };

    BareWindow(int width, int height) {
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window_ = SDL_CreateWindow("bare", 0, 0, width, height, SDL_WINDOW_OPENGL);
        context_ = window_ ? SDL_GL_CreateContext(window_) : nullptr;
        if (!context_) throw std::runtime_error("there is no OpenGL ES 3.0 here");
        glViewport(0, 0, width, height);
        MakeProgram();
        glGenBuffers(2, buffers_.data());
        glBindBuffer(GL_ARRAY_BUFFER, buffers_[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers_[1]);
        Describe(0, 2, GL_FLOAT, GL_FALSE, offsetof(Corner, x));
        Describe(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Corner, color));
        Describe(2, 2, GL_FLOAT, GL_FALSE, offsetof(Corner, u));
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    ~BareWindow() {
        SDL_GL_DeleteContext(context_);
        SDL_DestroyWindow(window_);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    BareWindow(const BareWindow&) = delete;

    /// Creates a white texture of this size, which `Draw` uses from then on.
    void MakeTexture(int width, int height) {
        std::vector<uint8_t> pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4, 255);
        GLuint texture = 0;
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    }

    /// Clears the window, draws triangles and waits until they are drawn. The corners have normalised device coordinates, from -1 to 1.
    void Draw(const std::vector<Corner>& corners, const std::vector<uint16_t>& indices) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(Corner)), corners.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint16_t)), indices.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(indices.size()), GL_UNSIGNED_SHORT, nullptr);
        glFinish();
    }

private:
    static void Describe(GLuint place, GLint count, GLenum type, GLboolean isShare, size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, count, type, isShare, sizeof(Corner), reinterpret_cast<const void*>(offset));
    }
    static void MakeProgram() {
        GLuint program = glCreateProgram();
        auto add = [program](GLenum kind, const char* source) {
            GLuint shader = glCreateShader(kind);
            glShaderSource(shader, 1, &source, nullptr);
            glCompileShader(shader);
            glAttachShader(program, shader);
        };
        add(GL_VERTEX_SHADER,
            "#version 300 es\nlayout(location=0) in vec2 p; layout(location=1) in vec4 c; layout(location=2) in vec2 t; out vec4 k; out vec2 u;"
            "void main() { gl_Position = vec4(p, 0.0, 1.0); k = c; u = t; }");
        add(GL_FRAGMENT_SHADER,
            "#version 300 es\nprecision highp float; in vec4 k; in vec2 u; uniform sampler2D s; out vec4 o; void main() { o = texture(s, u) * k; }");
        glLinkProgram(program);
        glUseProgram(program);
    }

    SDL_Window* window_ = nullptr;
    SDL_GLContext context_ = nullptr;
    std::array<GLuint, 2> buffers_{};
};
