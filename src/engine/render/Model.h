// Things in three dimensions, read from glTF files (.glb) below content/models/: what `ModelRenderer` draws.
//
// A file is a tree of nodes. Parts hang on a node, or are held by several, as a skin by its bones. What faces the reader of the file faces the
// camera here.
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
        int parent = -1;  ///< comes before its children
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };
    struct Part {
        Mesh mesh;  ///< with normals and colours
        Texture* texture = nullptr;
        int node = 0;
        /// For a skin: its bones, and how far each corner follows which.
        struct Bone {
            int node;
            Matrix4 fromModel;
        };
        struct Hold {
            std::array<size_t, 4> bones;
            std::array<float, 4> shares;
        };
        std::vector<Bone> bones;
        std::vector<Hold> holds;
    };

    /// Throws `DataError` when the file is broken, or has what is not supported here.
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
