// Draws a model where its object stands, and lights it.
//
//     { "components": { "ModelRenderer": { "model": "top" } } }
//
// Each node of the model has an object of the same name among the descendants of this component's object. Animation clips and code move the model by
// moving these objects. Objects that the template already has are used as they are. The missing ones are made when the component is created, so
// `model` has to be set before.
#pragma once

#include <optional>

#include "engine/render/Camera.h"
#include "engine/render/Model.h"

namespace engine {

class ModelRenderer final : public Renderer {
public:
    AssetRef<Model> model;
    Color color;  ///< the model's colours are multiplied by this one

    void Draw(Batcher& batcher, const Camera& camera) override;
    /// Returns the distance from a ray's origin to the point where it first hits the model; nothing if it misses.
    std::optional<float> Hit(const Camera::Ray& ray) const;

    void OnCreated() override;

    FIELDS_AND(Renderer, model, color)

private:
    /// Computes the positions of a part's vertices in the world, and their normals.
    void Pose(const Model::Part& part, std::vector<Vector3>& positions, std::vector<Vector3>& normals) const;

    std::vector<Ref<Transform>> nodes_;  ///< the transforms of the objects that stand for the model's nodes, in the order of `Model::Nodes`
};

/// A directional light for models, which shines along its object's z axis, together with ambient light. Only one light acts on each model: the first
/// enabled one whose `cullingMask` includes the model's layer. If there is none, the model is lit from the front and above.
class ModelLight final : public Component {
public:
    static constexpr Color PLAIN{0.5f, 0.5f, 0.46f, 1}, PLAIN_AMBIENT{0.58f, 0.58f, 0.64f, 1};
    Color color = PLAIN, ambient = PLAIN_AMBIENT;
    uint32_t cullingMask = 0xFFFFFFFF;  ///< the layers whose models are lit: bit n stands for the `Layer` n

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(color, ambient, cullingMask)
};

}  // namespace engine
