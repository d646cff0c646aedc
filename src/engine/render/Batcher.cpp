#include "engine/render/Batcher.h"

#include "engine/render/Device.h"

namespace engine {

namespace {
constexpr size_t MOST_VERTICES = 65536;  // what a 16-bit index reaches
}

void Batcher::Begin(const Matrix4& viewProjection) {
    viewProjection_ = viewProjection;
    material_ = nullptr;
    texture_ = nullptr;
    properties_ = nullptr;
    clip_.reset();
}

void Batcher::SetOverrides(const PropertyBlock* properties) {
    if (properties_ == properties) return;
    Flush();
    properties_ = properties;
}

void Batcher::Use(const Material& material, const Texture& texture, const std::optional<Clip>& clip) {
    if (material_ == &material && texture_ == &texture && clip_ == clip) return;
    Flush();
    clip_ = clip;
    material_ = &material;
    texture_ = &texture;
}

void Batcher::MakeRoom(size_t vertexCount, uint8_t channels) {
    if (vertices_.size() + vertexCount > MOST_VERTICES || channels != extras_.channels) Flush();
    extras_.channels = channels;
}

Vertex* Batcher::AddQuad() {
    MakeRoom(4, 0);
    auto first = static_cast<uint16_t>(vertices_.size());
    for (uint16_t corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(static_cast<uint16_t>(first + corner));
    vertices_.resize(vertices_.size() + 4);
    return &vertices_[first];
}

Vertex* Batcher::AddMesh(size_t vertexCount, std::span<const uint16_t> indices, const VertexExtras& extras) {
    MakeRoom(vertexCount, extras.channels);
    size_t first = vertices_.size();
    for (uint16_t index : indices) indices_.push_back(static_cast<uint16_t>(first + index));
    extras_.values.insert(extras_.values.end(), extras.values.begin(), extras.values.end());
    vertices_.resize(first + vertexCount);
    return vertices_.data() + first;
}

void Batcher::Flush() {
    if (!indices_.empty()) {
        for (int pass = 0; pass < material_->GetShader().PassCount(); ++pass) {
            material_->Use(pass, *texture_, viewProjection_, clip_ ? &*clip_ : nullptr, properties_);
            Device::Draw(vertices_, indices_, extras_);
        }
    }
    vertices_.clear();
    indices_.clear();
    extras_.values.clear();
}

}  // namespace engine
