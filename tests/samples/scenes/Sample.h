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
/// All scenes, sorted by name.
const std::vector<Sample>& All();
/// Null when there is none of this name.
const Sample* Find(std::string_view name);

/// Makes the scene, with a main camera that sees 15.2 units from top to bottom.
void Open(const Sample& sample);
/// Frees the scene's templates and textures. Call it before the engine ends.
void Close();

/// Makes an object from the text of a template, below `parent` or, if that is null, in the scene.
engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
/// Makes a texture that lives until `Close`.
engine::Texture& MakeTexture(const engine::Image& image, const engine::TextureOptions& options = {});
/// Makes a canvas that is never smaller than the design's screen, 1080 x 1920 units.
engine::Object& MakeCanvas();
/// Makes the root canvas of the UI framework, 1080 x 1920 units, with everything that its screens need.
engine::Object& MakeInterface();

}  // namespace samples

#define SAMPLE(name, seconds)                                                            \
    static void Build_##name();                                                          \
    static const bool registered_##name = samples::Register({#name, seconds, Build_##name}); \
    static void Build_##name()
