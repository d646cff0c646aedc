// Collects triangles, to draw them in few calls. Triangles that are added one after the other with the same material, property values, texture and
// clip are drawn together.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/render/Material.h"

namespace engine {

class Batcher {
public:
    /// Starts a series of draws. `viewProjection` is applied to all positions that are added afterwards.
    void Begin(const Matrix4& viewProjection);
    void End() { Flush(); }
    /// Draws the triangles that were added so far. Call this before drawing something without the batcher.
    void Flush();

    /// Sets shader property values for all triangles that are added afterwards. They replace the values in the materials. Null: nothing is replaced.
    void SetOverrides(const PropertyBlock* properties);
    void Use(const Material& material, const Texture& texture, const std::optional<Clip>& clip = std::nullopt);
    /// Adds a quad. Returns its four vertices, which the caller has to fill in before adding anything else: lower left, lower right, upper right,
    /// upper left.
    Vertex* AddQuad();
    /// Adds triangles. Returns their `vertexCount` vertices, which the caller has to fill in before adding anything else. `indices`: three for each
    /// triangle, where 0 is the first of these vertices.
    Vertex* AddMesh(size_t vertexCount, std::span<const uint16_t> indices, const VertexExtras& extras = {});
    /// Returns which additional vertex attributes the shader of the current material reads: bit n stands for the `VertexChannel` n.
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
