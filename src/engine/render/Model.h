// A model in three dimensions, read from a glTF file (.glb) below content/models/. `ModelRenderer` draws it.
//
// A model is a tree of nodes, which places its parts: each part moves with one node, or if it has a skin with several nodes, its bones. All places
// are mirrored in z, so that the side that a glTF file defines as the front faces the camera.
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
        int parent = -1;  ///< index in `Nodes`, where parents come before their children; -1: none
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };
    struct Part {
        Mesh mesh;  ///< with normals and colours
        Texture* texture = nullptr;  ///< null: plain
        int node = 0;                ///< the part moves with this one, unless it has bones
        /// A node that moves vertices of a skin.
        struct Bone {
            int node;
            Matrix4 fromModel;  ///< from the part's space to that of the bone, as they stand in the file
        };
        /// The bones that move a vertex, as indices in `bones`, and how much each of them counts.
        struct Hold {
            std::array<size_t, 4> bones;
            std::array<float, 4> shares;
        };
        std::vector<Bone> bones;
        std::vector<Hold> holds;  ///< one for each vertex; empty: no skin
    };

    /// Throws `DataError` if the file is broken, or needs something that isn't supported here.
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
