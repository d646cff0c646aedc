// Tiny scenes, one for each behaviour. Each file of this folder registers its own:
//
//     SAMPLE(text, 0.1f) { Make(R"({ "components": { ... } })"); }
//
// The number is for how many seconds it runs before it is photographed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Texture.h"
#include "engine/scene/Object.h"

namespace samples {

struct Sample {
    std::string name;
    float seconds;
    void (*build)();
};

bool Register(Sample sample);
/// By name.
const std::vector<Sample>& All();
/// Null when there is none of this name.
const Sample* Find(std::string_view name);

/// Makes the scene, with a main camera that sees 15.2 units from top to bottom.
void Open(const Sample& sample);
/// Before the engine ends.
void Close();

/// A copy of a template written in a few lines.
engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
/// Lives as long as the scene.
engine::Texture& MakeTexture(const engine::Image& image, const engine::TextureOptions& options = {});
/// A canvas that is never smaller than the design's screen.
engine::Object& MakeCanvas();
/// The root canvas of the UI framework, 1080 x 1920 units, with everything that its screens need.
engine::Object& MakeInterface();

}  // namespace samples

#define SAMPLE(name, seconds)                                                            \
    static void Build_##name();                                                          \
    static const bool registered_##name = samples::Register({#name, seconds, Build_##name}); \
    static void Build_##name()
