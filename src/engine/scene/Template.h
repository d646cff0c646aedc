// Templates: trees of objects written as text, and copies of them or of live objects.
//
//     {
//       "name": "Ball", "layer": "Ball", "tag": "", "active": true,
//       "position": [0, 0, 0], "angle": 0, "scale": [1, 1, 1],
//       "components": [ { "class": "SpriteRenderer", "sprite": "balls/plain" }, ... ],
//       "children": [ { "template": "balls/trail", "name": "Trail",
//                       "set": { "TrailRenderer.width": 0.2, "Glow/SpriteRenderer.color": "#FFE27A" } } ]
//     }
//
// References inside the tree are relative paths ("../Root/Text" or "../Root/Text:TextRenderer") and follow the copy;
// assets are named by path without extension.
#pragma once

#include <initializer_list>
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
    const Json& Tree() const { return *tree_; }
    const std::string& Source() const { return source_; }

private:
    std::shared_ptr<const Json> tree_;
    std::string source_;
};

/// Listed fields are copied deeply; references inside the tree lead into the copy, others stay. Name, layer, tag, active
/// flag and LOCAL place are the source's. An inactive source gives an inactive copy: nothing of it is created yet.
Object& Copy(const Template& source, Object* parent = nullptr);
Object& Copy(const Object& source, Object* parent = nullptr);
/// The tree with only the listed component kinds (derived ones included).
Object& CopyParts(const Object& source, Object* parent, std::initializer_list<const std::type_info*> kinds);

/// A template from text, for tests and small helpers.
std::unique_ptr<Template> ParseTemplate(std::string_view text, std::string source);

}  // namespace engine
