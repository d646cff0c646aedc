// A scene as written below content/scenes: the trees that it starts with.
//
//     { "objects": [ { "name": "Camera", ... }, { "template": "battle/field" } ] }
//
// Each entry is a template in place. References may lead from one root to another: "/Camera:Camera".
#pragma once

#include <memory>
#include <string>

#include "engine/base/Json.h"
#include "engine/scene/Scene.h"

namespace engine {

class SceneFile {
public:
    /// Throws `DataError` when there is no such scene or its text is broken.
    static std::shared_ptr<SceneFile> Read(const std::string& name);

    const std::string& Name() const { return name_; }
    void Build(Scene& scene) const;

private:
    std::string name_;
    std::shared_ptr<const Json> json_;
};

/// Scenes by number, as content/scenes/order.json lists them; empty text for an unknown number.
std::string SceneNameOf(int buildIndex);

}  // namespace engine
