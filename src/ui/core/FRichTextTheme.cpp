#include "ui/core/FRichTextTheme.h"

#include <algorithm>

namespace Lumora {

const FRichTextTheme* FRichTextTheme::defaultTheme = nullptr;

namespace {
std::string WithoutAlpha(const engine::Color& color) { return color.ToText().substr(1, 6); }
}  // namespace

void FRichTextTheme::Init() {
    for (FColor& color : colorInfo) color.colorString = WithoutAlpha(color.color);
    linkColorString = WithoutAlpha(linkColor);
    engine::ColorNames names;
    for (const FColor& color : colorInfo) names.emplace_back(color.id, color.color);
    colorNames_ = std::make_shared<engine::ColorNames>(std::move(names));
    sortColorInfo_ = colorInfo;
    std::sort(sortColorInfo_.begin(), sortColorInfo_.end(), [](const FColor& a, const FColor& b) { return a.id.size() > b.id.size(); });
}

const FRichTextTheme::FColor* FRichTextTheme::TryGetColor(std::string_view text) const {
    const FColor* found = Find(text);
    return found || !defaultTheme || defaultTheme == this ? found : defaultTheme->Find(text);
}

const FRichTextTheme::FColor* FRichTextTheme::Find(std::string_view text) const {
    auto found = std::find_if(sortColorInfo_.begin(), sortColorInfo_.end(), [&](const FColor& color) { return text.starts_with(color.id); });
    return found == sortColorInfo_.end() ? nullptr : &*found;
}

}  // namespace Lumora
