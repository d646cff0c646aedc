#include "app/Confetti.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(Confetti)

void Confetti::OnEnabled() {
    CanvasPicture::OnEnabled();
    since_ = engine::Time::UnscaledNow();
    auto between = [](float from, float to) { return engine::LooksRandom().Range(from, to); };
    chips_.resize(static_cast<size_t>(count));
    for (Chip& chip : chips_) chip = {between(0, 1), between(0, 1), between(0.7f, 1.3f), between(10, 50), between(1, 4)};
}

void Confetti::Build(engine::CanvasRenderer& renderer) {
    engine::Mesh mesh;
    const engine::Sprite& white = engine::Sprite::White();
    engine::Vector2 paper = white.OuterUv().Center();
    engine::Rect area = GetRectTransform().GetRect();
    float time = static_cast<float>(engine::Time::UnscaledNow() - since_);
    for (size_t i = 0; i < chips_.size(); ++i) {
        const Chip& chip = chips_[i];
        float fallen = time * chip.speed / fallTime - chip.start;
        if (fallen < 0) continue;  // they come in one after the other
        float turn = time * chip.spin;
        engine::Vector2 middle{area.x + chip.x * area.width + chip.sway * std::sin(turn), area.Top() - std::fmod(fallen, 1.0f) * area.height};
        // A chip that turns over shows less of its height.
        engine::Vector2 along{std::cos(turn * 0.5f) * size, std::sin(turn * 0.5f) * size};
        engine::Vector2 across = engine::Vector2(-along.y, along.x) * (0.6f * std::cos(turn * 1.7f));
        auto first = static_cast<uint16_t>(mesh.positions.size());
        for (engine::Vector2 corner : {middle - along - across, middle + along - across, middle + along + across, middle - along + across})
            mesh.positions.push_back({corner.x, corner.y});
        mesh.uv0.insert(mesh.uv0.end(), 4, {paper.x, paper.y, 0, 0});
        mesh.colors.insert(mesh.colors.end(), 4, colors[i % colors.size()].ToBytes());
        for (uint16_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(static_cast<uint16_t>(first + corner));
    }
    renderer.SetTexture(&white.GetTexture());
    renderer.SetMesh(mesh);
}

}  // namespace Vantorel
