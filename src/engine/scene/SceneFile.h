// A scene as written below content/scenes: the trees that it starts with.
//
//     { "objects": [ { "name": "Camera", ... }, { "template": "battle/field" } ] }
//
// Each entry is a template in place. References may lead from one root to another: "/Camera:Camera".
//
// Reading builds all of it on the scene world's shelf, where nothing has a moment yet: a scene that is wrong somewhere is known
// before the old one goes.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

class SceneFile {
public:
    /// Throws `DataError` when there is no such scene or something in it is wrong.
    explicit SceneFile(std::string name);
    ~SceneFile();  ///< with the trees that nobody took
    SceneFile(const SceneFile&) = delete;

    const std::string& Name() const { return name_; }
    std::vector<Object*> TakeRoots() { return std::exchange(roots_, {}); }

private:
    std::string name_;
    std::vector<Object*> roots_;
};

/// Scenes by number, as content/scenes/order.json lists them; empty text for an unknown number.
std::string SceneNameOf(int buildIndex);
/// The other way; -1 for a scene that is not in the list.
int BuildIndexOf(std::string_view scene);

}  // namespace engine
