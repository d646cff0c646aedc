// The simplest shader program that draws coloured, textured triangles. Benchmarks use it to measure how fast drawing can be at best.
#pragma once

#include <string>

#include "engine/render/Device.h"
#include "engine/render/Texture.h"

class BareProgram {
public:
    void Use(const engine::Matrix4& view) const {
        engine::Device::UseProgram(program_);
        engine::Device::SetState({});
        engine::Device::SetUniform(engine::Device::Location(program_, "m"), view);
    }
    void SetTexture(const engine::Texture& texture) const {
        engine::Device::SetTexture(engine::Device::Location(program_, "s"), 0, texture.Handle());
    }

private:
    std::string problem_;
    engine::DeviceProgram program_ = engine::Device::MakeProgram(
        "#version 300 es\nlayout(location=0) in vec3 p; layout(location=1) in vec4 c; layout(location=2) in vec2 t; uniform mat4 m; out vec4 k; out "
        "vec2 u;"
        "void main() { gl_Position = m * vec4(p, 1.0); k = c; u = t; }",
        "#version 300 es\nprecision highp float; in vec4 k; in vec2 u; uniform sampler2D s; out vec4 o; void main() { o = texture(s, u) * k; }",
        problem_);
};
