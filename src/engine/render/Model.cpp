#include "engine/render/Model.h"

#include <fmt/core.h>
#include <tiny_gltf.h>

#include <cmath>
#include <cstring>

#include "engine/base/Json.h"
#include "engine/scene/Assets.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

/// Keeps the pictures as they are in the file: `DecodeImage` decodes them later.
bool KeepBytes(tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes, int size, void*) {
    image->image.assign(bytes, bytes + size);
    return true;
}

// In glTF files the camera looks along -z, in the engine along z: everything is mirrored.
Vector3 Mirrored(const Vector3& v) { return {v.x, v.y, -v.z}; }
Matrix4 Mirrored(Matrix4 matrix) {
    for (int i : {2, 6, 8, 9, 11, 14}) matrix.m[i] = -matrix.m[i];
    return matrix;
}

/// Converts a colour channel from linear light, as files have it, to the gamma of screens.
float ToScreen(float light) { return std::pow(Clamp01(light), 1 / 2.2f); }

}  // namespace

/// Fills a model with what a file holds.
class ModelReader {
public:
    ModelReader(Model& model, const std::string& source, std::string_view bytes) : model_(model), source_(source) {
        tinygltf::TinyGLTF loader;
        loader.SetImageLoader(KeepBytes, nullptr);
        std::string problem, warning;
        auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
        if (!loader.LoadBinaryFromMemory(&file_, &problem, &warning, data, static_cast<unsigned>(bytes.size())))
            throw DataError(source_, "", problem);
    }

    void Run() {
        for (const tinygltf::Texture& texture : file_.textures) AddTexture(At(file_.images, texture.source, "textures.source"));
        nodeOf_.assign(file_.nodes.size(), -1);
        for (int root : At(file_.scenes, std::max(file_.defaultScene, 0), "scene").nodes) AddNode(root, -1);
        for (size_t i = 0; i < file_.nodes.size(); ++i) {
            const tinygltf::Node& node = file_.nodes[i];
            if (nodeOf_[i] < 0 || node.mesh < 0) continue;
            for (const tinygltf::Primitive& shape : At(file_.meshes, node.mesh, "nodes.mesh").primitives) AddPart(shape, nodeOf_[i], node.skin);
        }
    }

private:
    [[noreturn]] void Refuse(const std::string& path, const std::string& problem) const { throw DataError(source_, path, problem); }

    template <class T>
    const T& At(const std::vector<T>& list, int index, const char* path) const {
        if (index < 0 || static_cast<size_t>(index) >= list.size())
            Refuse(path, fmt::format("refers to item {} of a list of {}", index, list.size()));
        return list[static_cast<size_t>(index)];
    }

    void AddTexture(const tinygltf::Image& image) {
        auto picture = DecodeImage({reinterpret_cast<const char*>(image.image.data()), image.image.size()});
        if (!picture) Refuse("images", "the image \"" + image.name + "\" can't be decoded");
        model_.textures_.push_back(std::make_unique<Texture>(*picture));
    }

    void AddNode(int index, int parent) {
        const tinygltf::Node& read = At(file_.nodes, index, "nodes.children");
        int& place = nodeOf_[static_cast<size_t>(index)];
        if (place >= 0) Refuse("nodes.children", "node " + std::to_string(index) + " has two parents");
        if (!read.matrix.empty()) Refuse("nodes.matrix", "expected translation, rotation and scale in place of a matrix");
        Model::Node node{read.name.empty() ? "Node" + std::to_string(index) : read.name, parent};
        auto numbers = [](const std::vector<double>& from, size_t i) { return static_cast<float>(from[i]); };
        if (const auto& t = read.translation; t.size() == 3) node.position = {numbers(t, 0), numbers(t, 1), -numbers(t, 2)};
        if (const auto& r = read.rotation; r.size() == 4) node.rotation = {-numbers(r, 0), -numbers(r, 1), numbers(r, 2), numbers(r, 3)};
        if (const auto& s = read.scale; s.size() == 3) node.scale = {numbers(s, 0), numbers(s, 1), numbers(s, 2)};
        place = static_cast<int>(model_.nodes_.size());
        model_.nodes_.push_back(std::move(node));
        for (int child : read.children) AddNode(child, nodeOf_[static_cast<size_t>(index)]);
    }

    /// Returns all numbers of an accessor, one item after the other; `perItem` tells how many each item has.
    std::vector<float> Numbers(int index, size_t& perItem) const {
        const tinygltf::Accessor& accessor = At(file_.accessors, index, "accessors");
        const tinygltf::BufferView& view = At(file_.bufferViews, accessor.bufferView, "accessors.bufferView");
        const std::vector<unsigned char>& bytes = At(file_.buffers, view.buffer, "bufferViews.buffer").data;
        int parts = tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type)),
            size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(accessor.componentType));
        int stride = accessor.ByteStride(view);
        if (parts <= 0 || size <= 0 || stride <= 0) Refuse("accessors", "accessor " + std::to_string(index) + " has an unknown type");
        perItem = static_cast<size_t>(parts);
        size_t item = perItem * static_cast<size_t>(size), step = static_cast<size_t>(stride), start = view.byteOffset + accessor.byteOffset;
        if (accessor.count && (start > bytes.size() || item > bytes.size() - start || (bytes.size() - start - item) / step < accessor.count - 1))
            Refuse("accessors", "accessor " + std::to_string(index) + " reaches beyond its buffer");

        std::vector<float> numbers;
        numbers.reserve(accessor.count * perItem);
        for (size_t i = 0; i < accessor.count; ++i)
            for (size_t part = 0; part < perItem; ++part)
                numbers.push_back(Number(&bytes[start + i * step + part * static_cast<size_t>(size)], accessor));
        return numbers;
    }

    static float Number(const unsigned char* place, const tinygltf::Accessor& accessor) {
        auto read = [&]<class T>(T value, float whole) {
            std::memcpy(&value, place, sizeof(T));
            return accessor.normalized ? static_cast<float>(value) / whole : static_cast<float>(value);
        };
        switch (accessor.componentType) {
            case TINYGLTF_COMPONENT_TYPE_BYTE: return read(int8_t(), 127);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return read(uint8_t(), 255);
            case TINYGLTF_COMPONENT_TYPE_SHORT: return read(int16_t(), 32767);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return read(uint16_t(), 65535);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return read(uint32_t(), 1);
            default: return read(float(), 1);
        }
    }

    /// Returns the numbers of a vertex attribute; empty if the shape lacks it. Fewer than `smallest` for each vertex are an error.
    std::vector<float> Attribute(const tinygltf::Primitive& shape, const char* name, size_t smallest, size_t& perItem) const {
        auto found = shape.attributes.find(name);
        if (found == shape.attributes.end()) return {};
        std::vector<float> numbers = Numbers(found->second, perItem);
        if (perItem < smallest) Refuse(name, fmt::format("expected at least {} numbers for each vertex", smallest));
        return numbers;
    }

    void AddPart(const tinygltf::Primitive& shape, int node, int skin) {
        constexpr size_t MOST_CORNERS = 65535;
        if (shape.mode != TINYGLTF_MODE_TRIANGLES && shape.mode != -1) Refuse("meshes.primitives.mode", "expected triangles");
        Model::Part part;
        part.node = node;
        size_t width = 3, colorWidth = 0;
        std::vector<float> places = Attribute(shape, "POSITION", 3, width), normals = Attribute(shape, "NORMAL", 3, width);
        size_t count = places.size() / 3;
        if (count == 0 || count > MOST_CORNERS || normals.size() != places.size())
            Refuse("meshes.primitives", "expected 1 to 65535 vertices, each with a normal");
        for (size_t i = 0; i < places.size(); i += 3) {
            part.mesh.positions.push_back(Mirrored(Vector3(places[i], places[i + 1], places[i + 2])));
            part.mesh.normals.push_back(Mirrored(Vector3(normals[i], normals[i + 1], normals[i + 2])));
        }

        std::vector<float> uv = Attribute(shape, "TEXCOORD_0", 2, width), colors = Attribute(shape, "COLOR_0", 3, colorWidth);
        if ((!uv.empty() && uv.size() != count * 2) || colors.size() != count * colorWidth)
            Refuse("meshes.primitives", "expected as many colours and texture coordinates as vertices");
        for (size_t i = 0; i < uv.size(); i += 2) part.mesh.uv0.push_back({uv[i], 1 - uv[i + 1], 0, 0});
        std::vector<double> whole{1, 1, 1, 1};
        if (shape.material >= 0) {
            const auto& material = At(file_.materials, shape.material, "meshes.primitives.material").pbrMetallicRoughness;
            if (material.baseColorFactor.size() == 4) whole = material.baseColorFactor;
            if (int texture = material.baseColorTexture.index; texture >= 0)
                part.texture = At(model_.textures_, texture, "materials.baseColorTexture").get();
        }
        for (size_t i = 0; i < count; ++i) {
            auto channel = [&](size_t c) { return static_cast<float>(whole[c]) * (c < colorWidth ? colors[i * colorWidth + c] : 1); };
            part.mesh.colors.push_back(Color{ToScreen(channel(0)), ToScreen(channel(1)), ToScreen(channel(2)), channel(3)}.ToBytes());
        }

        if (shape.indices >= 0)
            for (float index : Numbers(shape.indices, width)) {
                if (index < 0 || index >= static_cast<float>(count))
                    Refuse("meshes.primitives.indices", fmt::format("refers to vertex {} of {}", index, count));
                part.mesh.indices.push_back(static_cast<uint16_t>(index));
            }
        else
            for (size_t i = 0; i < count; ++i) part.mesh.indices.push_back(static_cast<uint16_t>(i));
        if (part.mesh.indices.size() % 3 != 0) Refuse("meshes.primitives.indices", "expected three indices for each triangle");
        if (skin >= 0) AddSkin(part, shape, At(file_.skins, skin, "nodes.skin"));
        model_.parts_.push_back(std::move(part));
    }

    void AddSkin(Model::Part& part, const tinygltf::Primitive& shape, const tinygltf::Skin& skin) {
        size_t width = 0;
        std::vector<float> matrices;
        if (skin.inverseBindMatrices >= 0) matrices = Numbers(skin.inverseBindMatrices, width);
        if (!matrices.empty() && matrices.size() != skin.joints.size() * 16)
            Refuse("skins.inverseBindMatrices", "expected one matrix for each joint");
        for (size_t i = 0; i < skin.joints.size(); ++i) {
            Model::Part::Bone bone{At(nodeOf_, skin.joints[i], "skins.joints"), {}};
            if (bone.node < 0) Refuse("skins.joints", "a joint is not part of the scene");
            if (!matrices.empty()) std::copy_n(&matrices[i * 16], 16, bone.fromModel.m);
            bone.fromModel = Mirrored(bone.fromModel);
            part.bones.push_back(bone);
        }
        std::vector<float> joints = Attribute(shape, "JOINTS_0", 4, width), weights = Attribute(shape, "WEIGHTS_0", 4, width);
        if (joints.size() != part.mesh.positions.size() * 4 || weights.size() != joints.size())
            Refuse("meshes.primitives", "expected four joints and four weights for each vertex");
        for (size_t i = 0; i < joints.size(); i += 4) {
            Model::Part::Hold hold{};
            for (size_t j = 0; j < 4; ++j) {
                hold.bones[j] = static_cast<size_t>(joints[i + j]);
                hold.shares[j] = weights[i + j];
                if (hold.bones[j] >= part.bones.size()) Refuse("JOINTS_0", "a vertex refers to a joint that the skin does not have");
            }
            part.holds.push_back(hold);
        }
    }

    Model& model_;
    const std::string& source_;
    tinygltf::Model file_;
    std::vector<int> nodeOf_;  ///< for each node of the file its index in the model; -1: not part of the scene
};

Model::Model(const std::string& source, std::string_view file) { ModelReader(*this, source, file).Run(); }

namespace {

std::unique_ptr<Asset> LoadModel(const std::string& path) {
    std::string source = "models/" + path + ".glb";
    auto file = ReadFile(FileRoot::Content, source);
    return file ? std::make_unique<Model>(source, *file) : nullptr;
}
AT_START = RegisterAssetLoader({&typeid(Model), "Model", "models/", ".glb", LoadModel});

}  // namespace

}  // namespace engine
