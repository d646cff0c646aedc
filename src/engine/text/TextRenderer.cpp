#include "engine/text/TextRenderer.h"

#include "engine/base/Text.h"
#include "engine/render/Batcher.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(TextRenderer)

void TextRenderer::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    isStale_ = true;
}

void TextRenderer::Build() {
    if (!isStale_ && glyphsVersion_ == Font::GlyphsVersion()) return;
    isStale_ = false;
    glyphsVersion_ = Font::GlyphsVersion();
    TextGenerator generator;
    generator.Generate(ToUtf16(text), style.SettingsFor(area * PIXELS_PER_UNIT));
    mesh_.Clear();
    generator.AppendTo(mesh_, 1 / PIXELS_PER_UNIT);
    size_ = generator.Size() / PIXELS_PER_UNIT;
}

Vector2 TextRenderer::TextSize() {
    Build();
    return size_;
}

void TextRenderer::Draw(Batcher& batcher, const Camera&) {
    Build();
    if (mesh_.IsEmpty() || opacity_ <= 0) return;
    batcher.Use(UsedMaterial(), Font::GlyphTexture());
    mesh_.Draw(batcher, GetTransform().LocalToWorld(), opacity_);
}

}  // namespace engine
