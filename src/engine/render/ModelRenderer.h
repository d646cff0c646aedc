// Draws a model where its object stands, and lights it.
//
//     { "components": { "ModelRenderer": { "model": "top" } } }
//
// The model's nodes are objects below this one, by their names: clips and code that move them move the model. Those that the template has are
// used as they stand, the others are made.
#pragma once

#include <optional>

#include "engine/render/Camera.h"
#include "engine/render/Model.h"

namespace engine {

class ModelRenderer final : public Renderer {
public:
    AssetRef<Model> model;
    Color color;  ///< multiplied

    void Draw(Batcher& batcher, const Camera& camera) override;
    /// How far along a ray it begins; nothing when the ray goes past it.
    std::optional<float> Hit(const Camera::Ray& ray) const;

    void OnCreated() override;

    FIELDS_AND(Renderer, model, color)

private:
    /// A part as it stands in the world.
    void Pose(const Model::Part& part, std::vector<Vector3>& positions, std::vector<Vector3>& normals) const;

    std::vector<Ref<Transform>> nodes_;
};

/// A light from afar, along its object's z axis, with the light that comes from everywhere. The first that shines on a model's layer counts; a
/// model without any is lit from above.
class ModelLight final : public Component {
public:
    static constexpr Color PLAIN{0.5f, 0.5f, 0.46f, 1}, PLAIN_AMBIENT{0.58f, 0.58f, 0.64f, 1};
    Color color = PLAIN, ambient = PLAIN_AMBIENT;
    uint32_t cullingMask = 0xFFFFFFFF;  ///< a bit for each layer

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(color, ambient, cullingMask)
};

}  // namespace engine
