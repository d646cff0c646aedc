#include "engine/text/TextMesh.h"

namespace engine {

namespace {

void AppendGlyph(const Glyph& glyph, Vector2 pen, float slant, const Color& color, Mesh& mesh) {
    if (glyph.size.x <= 0) return;
    Vector2 low = pen + glyph.offset, high = low + glyph.size;
    float lean = slant * glyph.offset.y, leanTop = slant * (glyph.offset.y + glyph.size.y);
    auto first = static_cast<uint16_t>(mesh.positions.size());
    const Rect& uv = glyph.uv;
    mesh.positions.insert(mesh.positions.end(), {{low.x + lean, low.y}, {high.x + lean, low.y}, {high.x + leanTop, high.y}, {low.x + leanTop, high.y}});
    mesh.uv0.insert(mesh.uv0.end(), {{uv.x, uv.y, 0, 0}, {uv.Right(), uv.y, 0, 0}, {uv.Right(), uv.Top(), 0, 0}, {uv.x, uv.Top(), 0, 0}});
    mesh.colors.insert(mesh.colors.end(), 4, color.ToBytes());
    for (uint16_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(static_cast<uint16_t>(first + corner));
}

}  // namespace

void AppendText(const TextLayout& layout, const TextStyle& style, Mesh& mesh) {
    if (!style.font) return;
    float size = static_cast<float>(style.size), slant = style.isItalic ? 0.2f : 0;
    float bold = style.isBold ? size * 0.03f : 0;
    if (style.edge > 0)
        for (const PlacedCharacter& c : layout.characters) {
            if (c.character == '\n') continue;
            Color color = style.edgeColor.WithAlpha(style.edgeColor.a * c.color.a);
            // Half of the edge lies inside the glyph's face, as with a stroke around it.
            AppendGlyph(style.font->GetGlyph(c.character, style.size, size * style.edge / 2 + bold), c.pen, slant, color, mesh);
        }
    for (const PlacedCharacter& c : layout.characters)
        if (c.character != '\n') AppendGlyph(style.font->GetGlyph(c.character, style.size, bold), c.pen, slant, c.color, mesh);
}

}  // namespace engine
