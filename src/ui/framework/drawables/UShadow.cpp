#include "ui/framework/drawables/UShadow.h"

#include "engine/scene/ClassRegistry.h"
#include "ui/framework/core/ListPool.h"
#include "ui/framework/drawables/UMatOutline.h"

namespace Lumora {

REGISTER_COMPONENT(UShadow)
REGISTER_COMPONENT(UOutline)

void UBaseShadow::SetEffectColor(const engine::Color& color) {
    effectColor_ = color;
    MarkDirty();
}

void UBaseShadow::SetEffectDistance(Vector2 distance) {
    distance = {engine::Clamp(distance.x, -MAX_EFFECT_DISTANCE, MAX_EFFECT_DISTANCE), engine::Clamp(distance.y, -MAX_EFFECT_DISTANCE, MAX_EFFECT_DISTANCE)};
    if (distance == effectDistance_) return;
    effectDistance_ = distance;
    MarkDirty();
}

void UBaseShadow::SetUseGraphicAlpha(bool isOn) {
    useGraphicAlpha_ = isOn;
    MarkDirty();
}

void UBaseShadow::AddCopy(std::vector<UIVertex>& copies, const std::vector<UIVertex>& source, Vector2 way) const {
    for (UIVertex vertex : source) {
        vertex.position += engine::Vector3(way.x, way.y);
        engine::Color color = effectColor_;
        if (useGraphicAlpha_) color.a *= static_cast<float>(vertex.color.a) / 255;
        vertex.color = color.ToBytes();
        copies.push_back(vertex);
    }
}

void UShadow::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    auto source = ListPool<UIVertex>::Get(), all = ListPool<UIVertex>::Get();
    mesh.GetUIVertexStream(*source);
    AddCopy(*all, *source, EffectDistance());
    if (GetObject().Get<UMatOutline>())
        for (UIVertex& vertex : *all) vertex.uv2.z = vertex.uv2.w = 0;  // the edge throws no edge: its material tells shadows by that
    all->insert(all->end(), source->begin(), source->end());
    mesh.AddUIVertexTriangleStream(*all);
}

void UOutline::SetUseOutline8(bool isOn) {
    useOutline8_ = isOn;
    MarkDirty();
}

void UOutline::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled()) return;
    auto source = ListPool<UIVertex>::Get(), all = ListPool<UIVertex>::Get();
    mesh.GetUIVertexStream(*source);
    float x = EffectDistance().x, y = EffectDistance().y;
    for (Vector2 way : {Vector2{x, y}, Vector2{x, -y}, Vector2{-x, y}, Vector2{-x, -y}}) AddCopy(*all, *source, way);
    if (useOutline8_)
        for (Vector2 way : {Vector2{-x, 0}, Vector2{0, -y}, Vector2{x, 0}, Vector2{0, y}}) AddCopy(*all, *source, way);
    all->insert(all->end(), source->begin(), source->end());
    mesh.AddUIVertexTriangleStream(*all);
}

}  // namespace Lumora
