#include "panels/Confetti.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"
#include "ui/core/Defines.h"
#include "ui/core/UpdateMgr.h"
#include "ui/core/VertexHelper.h"

namespace Vantorel {

REGISTER_COMPONENT(Confetti)

using engine::Vector2;

engine::Texture* Confetti::MainTexture() const { return &Lumora::Defines::WhiteTexture(); }

void Confetti::OnEnableInRuntime() {
    UMaskableGraphic::OnEnableInRuntime();
    since_ = engine::Time::UnscaledNow();
    auto between = [](float from, float to) { return engine::LooksRandom().Range(from, to); };
    chips_.resize(static_cast<size_t>(count));
    for (Chip& chip : chips_) chip = {between(0, 1), between(0, 1), between(0.7f, 1.3f), between(10, 50), between(1, 4)};
    Lumora::UpdateMgr::RegisterForUpdate(this, &Confetti::Fall);
}

void Confetti::OnDisableInRuntime() {
    Lumora::UpdateMgr::UnRegisterForUpdate(this, &Confetti::Fall);
    UMaskableGraphic::OnDisableInRuntime();
}

void Confetti::OnPopulateMesh(Lumora::VertexHelper& mesh) {
    mesh.Clear();
    const engine::Rect& area = GetRectTransform()->GetRect();
    float time = static_cast<float>(engine::Time::UnscaledNow() - since_);
    for (size_t i = 0; i < chips_.size(); ++i) {
        const Chip& chip = chips_[i];
        float fallen = time * chip.speed / fallTime - chip.start;
        if (fallen < 0) continue;  // not started yet: the chips start one after the other
        float turn = time * chip.spin;
        Vector2 middle{area.x + chip.x * area.width + chip.sway * std::sin(turn), area.Top() - std::fmod(fallen, 1.0f) * area.height};
        // A chip that turns over shows less of its height.
        Vector2 along{std::cos(turn * 0.5f) * size, std::sin(turn * 0.5f) * size};
        Vector2 across = Vector2(-along.y, along.x) * (0.6f * std::cos(turn * 1.7f));
        int first = mesh.CurrentVertCount();
        for (Vector2 corner : {middle - along - across, middle + along - across, middle + along + across, middle - along + across})
            mesh.AddVert(corner, colors[i % colors.size()].ToBytes(), {});
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
}

}  // namespace Vantorel
