// Collects triangles and draws them in as few calls as possible: as long as material and texture stay the same.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/render/Material.h"

namespace engine {

class Batcher {
public:
    /// All places given from now on are in the space of this matrix.
    void Begin(const Matrix4& viewProjection);
    void End() { Flush(); }
    /// Draws what was added so far, for who then draws something by other means.
    void Flush();

    /// What the renderer that draws now lays over its material; null: nothing.
    void LayOver(const PropertyBlock* properties);
    void Use(const Material& material, const Texture& texture, const std::optional<Clip>& clip = std::nullopt);
    /// Room for four vertices: lower left, lower right, upper right, upper left.
    Vertex* AddQuad();
    /// Room for vertices, with their triangles.
    Vertex* AddMesh(size_t vertexCount, std::span<const uint16_t> indices, const VertexExtras& extras = {});
    /// What the material in use reads of a vertex beside the usual.
    uint8_t Channels() const { return material_->GetShader().Channels(); }

private:
    void MakeRoom(size_t vertexCount, uint8_t channels);

    Matrix4 viewProjection_;
    const Material* material_ = nullptr;
    const Texture* texture_ = nullptr;
    const PropertyBlock* properties_ = nullptr;
    std::optional<Clip> clip_;
    std::vector<Vertex> vertices_;
    std::vector<uint16_t> indices_;
    VertexExtras extras_;
};

}  // namespace engine
