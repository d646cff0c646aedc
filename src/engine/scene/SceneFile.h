// Reads a scene file below content/scenes: the object trees that the scene starts with.
//
//     { "objects": [ { "name": "Camera", ... }, { "template": "battle/field" } ] }
//
// Each entry has the form of a template (Template.h). References may lead from one root to another: "/Camera:Camera".
//
// Reading builds the whole scene in `SceneWorld::InactiveScene`, where nothing is active. So errors are found before the current scene is destroyed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

class SceneFile {
public:
    /// Reads content/scenes/`name`.json. Throws `DataError` if there is no such file or something in it is wrong.
    explicit SceneFile(std::string name);
    ~SceneFile();  ///< also destroys the scene's objects, unless `TakeRoots` has given them to the caller
    SceneFile(const SceneFile&) = delete;

    const std::string& Name() const { return name_; }
    std::vector<Object*> TakeRoots() { return std::exchange(roots_, {}); }

private:
    std::string name_;
    std::vector<Object*> roots_;
};

/// Returns the names of the scenes in content/scenes/order.json. Throws `DataError` if the file is missing or isn't a list of names.
std::vector<std::string> SceneOrder();
/// Returns the name of the scene at this index of content/scenes/order.json; empty, with an error in the log, if there is none.
std::string SceneNameOf(int buildIndex);
/// Returns a scene's index in content/scenes/order.json; -1 if the scene isn't listed there.
int BuildIndexOf(std::string_view scene);

}  // namespace engine
