// Tiny scenes, one for each behaviour. Each file of this folder registers its own:
//
//     SAMPLE(text, 0.1f) { Make(R"({ "components": { ... } })"); }
//
// The number is for how many seconds it runs before it is photographed.
#pragma once

#include <string>
#include <vector>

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

/// A copy of a template written in a few lines.
engine::Object& Make(const std::string& templateText, engine::Object* parent = nullptr);
void DropTemplates();

/// A canvas that is never smaller than the design's screen.
engine::Object& MakeCanvas();

}  // namespace samples

#define SAMPLE(name, seconds)                                                            \
    static void Build_##name();                                                          \
    static const bool registered_##name = samples::Register({#name, seconds, Build_##name}); \
    static void Build_##name()
