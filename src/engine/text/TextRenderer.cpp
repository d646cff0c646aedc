#include "engine/text/TextRenderer.h"

#include "engine/render/Batcher.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/text/TextMesh.h"

namespace engine {

REGISTER_COMPONENT(TextRenderer)

void TextRenderer::OnCreated() { Font::onTextureRebuilt.Add(this, &TextRenderer::OnFontRebuilt); }
void TextRenderer::OnFontRebuilt(Font*) { isStale_ = true; }

void TextRenderer::SetText(std::string newText) {
    if (newText == text) return;
    text = std::move(newText);
    isStale_ = true;
}

void TextRenderer::SetColor(const Color& color) {
    if (color == style.color) return;
    style.color = color;
    isStale_ = true;
}

void TextRenderer::Build() {
    if (!isStale_) return;
    isStale_ = false;
    mesh_.Clear();
    Vector2 pixels = area * PIXELS_PER_UNIT;
    TextLayout layout = TextLayout::Make(text, style, pixels);
    AppendText(layout, style, mesh_);
    for (Vector3& place : mesh_.positions) place = (place - Vector3(pixels / 2)) / PIXELS_PER_UNIT;
    size_ = layout.size / PIXELS_PER_UNIT;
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
