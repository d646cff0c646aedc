#include "core/TextByKey.h"

#include "core/Language.h"
#include "engine/canvas/Widgets.h"
#include "engine/scene/Object.h"
#include "engine/text/TextRenderer.h"

namespace Vantorel {

REGISTER_COMPONENT(TextByKey)

void TextByKey::OnEnabled() {
    Language::Texts().onSelected.Add(this, &TextByKey::Show);
    Show();
}
void TextByKey::OnDisabled() { Language::Texts().onSelected.Remove(this, &TextByKey::Show); }

void TextByKey::Show() {
    std::string text = Language::GetTextByKey(key);
    if (auto* shown = GetObject().Get<engine::TextRenderer>()) shown->SetText(text);
    if (auto* shown = GetObject().Get<engine::CanvasText>()) shown->SetText(text);
}

}  // namespace Vantorel
