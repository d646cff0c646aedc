#include "panels/battle/BuffIconGrid.h"

#include <algorithm>
#include <utility>

#include "archive/SoundManager.h"
#include "core/data/BuffData.h"
#include "core/data/DataManager.h"
#include "core/data/DisplayTexts.h"
#include "core/data/GlobalConfig.h"
#include "engine/scene/Object.h"
#include "panels/battle/SkillTooltip.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UImage.h"

namespace Vantorel {

REGISTER_COMPONENT(BuffIconGrid)

using Lumora::UButton, Lumora::UComponent;

namespace {

void ListenToTooltip(UButton& icon, const BuffData& buff) {
    icon.Tooltip().onRenderTooltip.SetListener(engine::Callback<UButton*, UComponent*>([buff](UButton*, UComponent* bubble) {
        if (auto* tooltip = bubble->GetObject().Get<SkillTooltip>()) tooltip->Init(buff);
    }));
    icon.Tooltip().onTooltipPopup.SetListener(engine::Callback<UButton*, bool>(
        [](UButton*, bool isShown) { SoundManager::Play(isShown ? DataManager::global().uiBuffIcon : DataManager::global().uiBuffTooltipHide); }));
}

}  // namespace

void BuffIconGrid::OnCreated() { layoutParent = GetObject().FindChild("View/Content")->Get<Lumora::ULayoutBox>(); }

UButton* BuffIconGrid::GetIcon(const BuffData& buff) const {
    auto found = allIcons_.find(buff.id);
    return found == allIcons_.end() ? nullptr : found->second.Get();
}

void BuffIconGrid::AddIcon(const BuffData& buff) {
    if (GetIcon(buff)) return;
    auto* icon = Lumora::Utils::InstantiateWidget<UButton>(IconTemplate, &layoutParent->GetObject());
    if (!icon) return;
    icon->SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
    if (auto* picture = dynamic_cast<Lumora::UImage*>(icon->Icon())) picture->SetSprite(buff.description().Icon().Get());
    ListenToTooltip(*icon, buff);
    allIcons_[buff.id] = icon;
    Tighten();
}

void BuffIconGrid::Tighten() {
    constexpr float HEIGHT = 364, ROW = 94, PICTURE = 62;
    const size_t rows = std::max<size_t>((allIcons_.size() + 1) / 2, 1);
    const float row = std::min(ROW, HEIGHT / static_cast<float>(rows)), picture = std::min(PICTURE, row);
    for (const auto& [id, icon] : allIcons_) {
        icon->SetSizeY(row);
        icon->Icon()->SetSize({picture, picture});
    }
}

void BuffIconGrid::RemoveIcon(const BuffData& buff) {
    if (UButton* icon = GetIcon(buff)) icon->DestroySafely();
    allIcons_.erase(buff.id);
    Tighten();
}

void BuffIconGrid::Clear() {
    for (const auto& [id, icon] : std::exchange(allIcons_, {}))
        if (icon) icon->DestroySafely();
    Tighten();
}

}  // namespace Vantorel
