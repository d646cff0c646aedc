// A 3D model, read from a glTF file (.glb) below content/models/. `ModelRenderer` draws it.
//
// A model consists of parts, which are meshes, and of a tree of nodes that move them. Most parts move with one node. If a part has a skin, several
// nodes move its vertices; they are called bones. All coordinates are mirrored in z, so that the side that a glTF file defines as the front faces the
// camera.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Mesh.h"

namespace engine {

class Model final : public Asset {
public:
    struct Node {
        std::string name;
        int parent = -1;  ///< index of the parent in `Nodes`, where parents come before their children; -1: none
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };
    struct Part {
        Mesh mesh;  ///< always with normals and colours
        Texture* texture = nullptr;  ///< null: the mesh is drawn in its vertex colours only
        int node = 0;  ///< index of the node that the part moves with, unless it has bones
        /// A node that moves some of the part's vertices, so that its mesh can bend.
        struct Bone {
            int node;
            Matrix4 fromModel;  ///< inverse bind matrix: converts from the part's space to the bone's, in the model's original pose
        };
        /// The bones that move one vertex, as indices in `Part::bones`, and the weight of each one.
        struct Hold {
            std::array<size_t, 4> bones;
            std::array<float, 4> shares;
        };
        std::vector<Bone> bones;
        std::vector<Hold> holds;  ///< the bones of each vertex; empty if the part has no bones
    };

    /// Reads a model from `file`, the content of a binary glTF file (.glb); `source` names it in messages. Throws `DataError` if it's broken, or
    /// needs something that isn't supported here.
    Model(const std::string& source, std::string_view file);

    const std::vector<Node>& Nodes() const { return nodes_; }
    const std::vector<Part>& Parts() const { return parts_; }

private:
    friend class ModelReader;
    std::vector<Node> nodes_;
    std::vector<Part> parts_;
    std::vector<std::unique_ptr<Texture>> textures_;
};

}  // namespace engine
