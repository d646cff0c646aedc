#include "engine/render/ModelRenderer.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Batcher.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"

namespace engine {

REGISTER_COMPONENT(ModelRenderer)
REGISTER_COMPONENT(ModelLight)

namespace {

std::vector<ModelLight*> lights;

struct Lighting {
    Color color = ModelLight::PLAIN, ambient = ModelLight::PLAIN_AMBIENT;
    Vector3 direction = Vector3(0.35f, -0.55f, 0.76f).Normalized();

    explicit Lighting(int layer) {
        auto shines = [layer](const ModelLight* light) { return light->cullingMask >> layer & 1; };
        auto found = std::ranges::find_if(lights, shines);
        if (found == lights.end()) return;
        color = (*found)->color;
        ambient = (*found)->ambient;
        direction = (*found)->GetTransform().DirectionToWorld({0, 0, 1});
    }
    Color On(const Vector3& normal) const {
        float share = std::max(-Dot(normal, direction), 0.0f);
        return {ambient.r + color.r * share, ambient.g + color.g * share, ambient.b + color.b * share, 1};
    }
};

/// Returns the distance along the ray to a triangle, which may be hit from both sides; nothing if it isn't hit.
std::optional<float> HitTriangle(const Camera::Ray& ray, const Vector3& a, const Vector3& b, const Vector3& c) {
    Vector3 sideB = b - a, sideC = c - a, across = Cross(ray.direction, sideC);
    float area = Dot(sideB, across);
    if (std::abs(area) < 1e-12f) return {};
    Vector3 way = ray.origin - a, turned = Cross(way, sideB);
    float u = Dot(way, across) / area, v = Dot(ray.direction, turned) / area, distance = Dot(sideC, turned) / area;
    return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 ? std::optional(distance) : std::nullopt;
}

}  // namespace

void ModelLight::OnEnabled() { lights.push_back(this); }
void ModelLight::OnDisabled() { std::erase(lights, this); }

void ModelRenderer::OnCreated() {
    if (!model) return;
    for (const Model::Node& node : model->Nodes()) {
        Object& parent = node.parent < 0 ? GetObject() : nodes_[static_cast<size_t>(node.parent)]->GetObject();
        Object* object = parent.FindChild(node.name);
        if (!object) {
            object = &MakeObject(node.name, &parent);
            object->GetTransform().SetLocalPosition(node.position);
            object->GetTransform().SetLocalRotation(node.rotation);
            object->GetTransform().SetLocalScale(node.scale);
        }
        nodes_.emplace_back(&object->GetTransform());
    }
}

void ModelRenderer::Pose(const Model::Part& part, std::vector<Vector3>& positions, std::vector<Vector3>& normals) const {
    auto placeOf = [&](int node) {
        const Transform* transform = nodes_[static_cast<size_t>(node)].Get();
        return transform ? transform->LocalToWorld() : Matrix4::Compose({}, {}, {0, 0, 0});  // destroyed: what it moves has no size
    };
    const Mesh& mesh = part.mesh;
    positions.assign(mesh.positions.size(), {});
    normals.assign(mesh.positions.size(), {});
    if (part.holds.empty()) {
        Matrix4 place = placeOf(part.node);
        for (size_t i = 0; i < positions.size(); ++i) {
            positions[i] = place.Point(mesh.positions[i]);
            normals[i] = place.Direction(mesh.normals[i]).Normalized();
        }
        return;
    }
    std::vector<Matrix4> places;
    for (const Model::Part::Bone& bone : part.bones) places.push_back(placeOf(bone.node) * bone.fromModel);
    for (size_t i = 0; i < positions.size(); ++i) {
        for (size_t j = 0; j < 4; ++j) {
            float share = part.holds[i].shares[j];
            if (share == 0) continue;
            const Matrix4& place = places[part.holds[i].bones[j]];
            positions[i] += place.Point(mesh.positions[i]) * share;
            normals[i] += place.Direction(mesh.normals[i]) * share;
        }
        normals[i] = normals[i].Normalized();
    }
}

void ModelRenderer::Draw(Batcher& batcher, const Camera&) {
    if (!model || nodes_.empty()) return;
    const Material* own = SharedMaterial();
    const Material& used = own ? *own : RenderSystem::Get().ModelMaterial();
    Lighting lighting(GetObject().LayerNumber());
    Mesh shown;
    for (const Model::Part& part : model->Parts()) {
        shown.indices = part.mesh.indices;
        shown.uv0 = part.mesh.uv0;
        shown.colors = part.mesh.colors;
        Pose(part, shown.positions, shown.normals);
        for (size_t i = 0; i < shown.colors.size(); ++i) {
            Color light = lighting.On(shown.normals[i]) * color;
            Color::Bytes& corner = shown.colors[i];
            auto lit = [](uint8_t channel, float share) {
                return static_cast<uint8_t>(std::min(static_cast<float>(channel) * share + 0.5f, 255.0f));
            };
            corner = {lit(corner.r, light.r), lit(corner.g, light.g), lit(corner.b, light.b), lit(corner.a, light.a)};
        }
        batcher.Use(used, part.texture ? *part.texture : Texture::White());
        shown.Draw(batcher, {});
    }
}

std::optional<float> ModelRenderer::Hit(const Camera::Ray& ray) const {
    if (!model || nodes_.empty()) return {};
    std::optional<float> nearest;
    std::vector<Vector3> positions, normals;
    for (const Model::Part& part : model->Parts()) {
        Pose(part, positions, normals);
        const std::vector<uint16_t>& indices = part.mesh.indices;
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            auto distance = HitTriangle(ray, positions[indices[i]], positions[indices[i + 1]], positions[indices[i + 2]]);
            if (distance && (!nearest || *distance < *nearest)) nearest = distance;
        }
    }
    return nearest;
}

}  // namespace engine
