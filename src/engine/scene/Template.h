// Templates: trees of objects written as text, and copies of them or of live objects.
//
//     {
//       "name": "Ball", "layer": "Ball", "position": [0, 0], "angle": 0, "scale": [1, 1, 1],
//       "components": {
//         "SpriteRenderer": { "sprite": "balls/plain" }, "CircleCollider": { "radius": 0.15 },
//         "CircleCollider#2": { "radius": 0.2, "enabled": false }      // a second one of the same class
//       },
//       "children": [
//         { "template": "balls/trail", "name": "Trail",                // a copy of another template ...
//           "components": { "TrailRenderer": { "width": 0.2 } },       // ... with other values,
//           "at": { "Glow": { "active": false } } }                    // also on its children, by path
//       ]
//     }
//
// Beside "position", "angle" and "scale": "rotation" (three angles), "tag", "active", and for a rectangle of a canvas "rect": "fill",
// or "rect": { "anchor": "top", "position": [0, -50], "size": [80, 80] }. Anchors: "fill", "top", "topLeft" and so on round to "left",
// "middle", "topEdge" and "bottomEdge" for what is as wide as its parent; or any "anchorMin" and "anchorMax", and a "pivot".
// A reference to an object is a path from the object that holds it ("../Root/Text", "." for itself, "/" for the tree's root);
// to a component, the same with the class behind a colon ("../Root:Animator"), which may be left out where only one can be
// meant. What a button does is a component and one of its listed operations: { "component": "..:PausePanel", "name": "Close" }.
// References follow the copy. Assets are named by path without extension. Unknown keys and wrong values are errors.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/AssetRef.h"
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

namespace engine {

/// A parsed template file. Content: read by `Load<Template>("bricks/simple")`.
class Template final : public Asset {
public:
    explicit Template(std::shared_ptr<const Json> tree, std::string source);
    ~Template() override;
    /// The tree that copies are made from: built from the text once, never active. Null, with an error in the log, when
    /// the text is wrong.
    Object* Prototype() const;

private:
    std::shared_ptr<const Json> tree_;
    std::string source_;
    mutable Ref<Object> prototype_;
    mutable bool isBroken_ = false;
};

/// Listed fields are copied deeply; references inside the tree lead into the copy, others stay. Name, layer, tag, active
/// flag and LOCAL place are the source's. An inactive source gives an inactive copy: nothing of it is created yet.
/// A broken template gives an empty object.
Object& Copy(const Template& source, Object* parent = nullptr);
Object& Copy(const Object& source, Object* parent = nullptr);
/// The tree with only the components that `keep` accepts.
Object& CopyParts(const Object& source, Object* parent, const std::function<bool(const Component&)>& keep);

/// A template from text, for tests and small helpers.
std::unique_ptr<Template> ParseTemplate(std::string_view text, std::string source);

}  // namespace engine
