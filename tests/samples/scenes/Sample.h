// Small scenes that show one behaviour each, for the program `samples` and for scripts of `drive`. Each .cpp file of this folder registers scenes:
//
//     SAMPLE(text, 0.1f) { Make(R"({ "components": { ... } })"); }
//
// "text" is the name of the scene. Its picture is taken after 0.1 seconds.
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
/// Returns all scenes, sorted by name.
const std::vector<Sample>& All();
/// Returns the scene with this name, or null if there is none.
const Sample* Find(std::string_view name);

/// Builds the scene, with a main camera whose view is 15.2 units high.
void Open(const Sample& sample);
/// Frees the scene's templates and textures. Call it before you destroy the engine.
void Close();

/// Creates an object from the JSON text of a template, as a child of `parent`. Without `parent` it is a root object of the scene.
engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
/// Creates a texture that exists until `Close`.
engine::Texture& MakeTexture(const engine::Image& image, const engine::TextureOptions& options = {});
/// Creates a canvas of the engine, without the UI framework. It is at least 1080 x 1920 units large.
engine::Object& MakeCanvas();
/// Creates the root canvas of the UI framework, 1080 x 1920 units, with all that widgets need. Returns its object.
engine::Object& MakeInterface();

}  // namespace samples

#define SAMPLE(name, seconds)                                                            \
    static void Build_##name();                                                          \
    static const bool registered_##name = samples::Register({#name, seconds, Build_##name}); \
    static void Build_##name()
