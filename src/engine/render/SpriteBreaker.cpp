#include "engine/render/SpriteBreaker.h"

#include "engine/physics/Body.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"

namespace engine {

REGISTER_COMPONENT(SpriteBreaker)

const std::vector<Ref<Object>>& SpriteBreaker::Pieces() {
    auto* whole = GetObject().Get<SpriteRenderer>();
    if (!pieces_.empty() || !whole || !whole->sprite) return pieces_;
    const Sprite& picture = *whole->sprite;
    Vector2 piece{picture.PixelSize().x / static_cast<float>(columns), picture.PixelSize().y / static_cast<float>(rows)};
    Vector2 units = picture.UnitSize();
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            float x = static_cast<float>(column), y = static_cast<float>(row);
            auto sprite = CutSprite(picture, {x * piece.x, y * piece.y, piece.x, piece.y});
            if (!sprite) continue;
            Object& object = MakeObject("Piece", &GetObject());
            object.SetActive(false);
            object.SetLayer(GetObject().LayerNumber());
            object.GetTransform().SetLocalPosition({((x + 0.5f) / static_cast<float>(columns) - picture.Pivot().x) * units.x,
                                                    ((y + 0.5f) / static_cast<float>(rows) - picture.Pivot().y) * units.y});
            auto& renderer = object.Add<SpriteRenderer>();
            renderer.sprite = sprite.get();
            renderer.material = whole->material;
            renderer.color = whole->color;
            renderer.sortingLayer = whole->sortingLayer;
            renderer.order = whole->order;
            object.Add<Body>().gravityFactor = pieceGravity;
            sprites_.push_back(std::move(sprite));
            pieces_.emplace_back(&object);
        }
    return pieces_;
}

void SpriteBreaker::Push(Vector2 place, float force, float radius) {
    for (const Ref<Object>& piece : Pieces()) {
        auto* body = piece ? piece->Get<Body>() : nullptr;
        if (!body) continue;
        Vector2 away = piece->GetTransform().Position().XY() - place;
        float nearness = 1 - away.Length() / radius;
        if (nearness > 0) body->SetVelocity(body->Velocity() + away.Normalized() * (force * nearness / body->mass));
    }
}

}  // namespace engine
