// Templates: trees of objects written as JSON files. `Copy` creates objects from a template, or from another object.
//
//     {
//       "name": "Ball", "layer": "Ball", "position": [0, 0], "angle": 0, "scale": [1, 1, 1],
//       "components": {
//         "SpriteRenderer": { "sprite": "balls/plain" }, "CircleCollider": { "radius": 0.15 },
//         "CircleCollider#2": { "radius": 0.2, "enabled": false }      // a second one of the same class
//       },
//       "children": [
//         { "template": "balls/trail", "name": "Trail",                // a copy of another template ...
//           "components": { "TrailRenderer": { "startWidth": 0.2 } },  // ... with other values,
//           "at": { "Glow": { "active": false } } }                    // also on its children, by path
//       ]
//     }
//
// Further keys are "rotation" (three angles), "tag" and "active". Objects on a canvas have a rectangle instead of "position":
//
//     "rect": "fill"                                                        // as large as the parent
//     "rect": { "anchor": "top", "position": [0, -50], "size": [80, 80] }
//
// Anchors are "fill", "middle", the sides and corners "top", "topLeft" and so on, and "topEdge" and "bottomEdge", which are as wide as the parent.
// Instead of an anchor, "anchorMin" and "anchorMax" give any other part of the parent. "pivot" is the point of the rectangle that "position" places.
//
// A reference to an object is a path that starts at the object with the reference: "../Root/Text", "." for itself, "/" for the tree's root.
// A reference to a component adds the class after a colon: "../Root:Animator". The class may be left out if only one component fits.
// In a copy, references inside the tree lead to the copy's own objects.
//
// Assets are named by path without extension. Unknown keys and wrong values are errors.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/AssetRef.h"
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

namespace engine {

/// A parsed template file: `Load<Template>("bricks/simple")` reads content/templates/bricks/simple.json.
class Template final : public Asset {
public:
    explicit Template(std::shared_ptr<const Json> tree, std::string source);
    ~Template() override;
    /// Returns the object that copies are made from, with its children. It is built at the first call and never active. Null, with an error in the
    /// log, if the template's text is wrong.
    Object* Prototype() const;

private:
    std::shared_ptr<const Json> tree_;
    std::string source_;
    mutable Ref<Object> prototype_;
    mutable bool isBroken_ = false;
};

/// Creates an object with its descendants as a copy of a template. The copy becomes the last child of `parent`; if that is null, a root of the
/// current scene.
///
/// The copy has the name, layer, tag, active flag and local transform of the source, and deep copies of all fields that components list in `FIELDS`.
/// References inside the tree lead to the copy's own objects; others stay as they are. If the source is set inactive, so is the copy, and its
/// components get their `OnCreated` when it is activated. A broken template gives an empty object.
Object& Copy(const Template& source, Object* parent = nullptr);
/// Creates an object with its descendants as a copy of another object. Otherwise the same as `Copy` of a template.
Object& Copy(const Object& source, Object* parent = nullptr);
/// Copies an object with all its descendants, but only those components for which `keep` returns true. Otherwise the same as `Copy`.
Object& CopyParts(const Object& source, Object* parent, const std::function<bool(const Component&)>& keep);

/// Makes a template from text instead of a file. `source` names the text in errors. Throws `DataError` if the text isn't JSON.
std::unique_ptr<Template> ParseTemplate(std::string_view text, std::string source);

}  // namespace engine
