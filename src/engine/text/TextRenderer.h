// Draws a text in the world, for example the hit points on a brick. Its mesh is built only when the text has changed.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/text/TextStyle.h"

namespace engine {

class TextRenderer final : public Renderer {
public:
    TextStyle style;  ///< sizes in design pixels; `PIXELS_PER_UNIT` of them make one unit
    Vector2 area;     ///< in units around the object, for anchors and wrapping

    /// Design pixels in a unit, which is the size of a cell of the field.
    static constexpr float PIXELS_PER_UNIT = 126;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    void SetColor(const Color& color);
    void SetOpacity(float newOpacity) { opacity_ = newOpacity; }  ///< costs little: the mesh stays as it is
    /// To be called after writing `style` or `area`.
    void Refresh() { isStale_ = true; }
    Vector2 TextSize();  ///< in units

    void Draw(Batcher& batcher, const Camera& camera) override;

    std::string text;
    FIELDS_AND(Renderer, text, style, area)

private:
    void Build();

    Mesh mesh_;
    Vector2 size_;
    float opacity_ = 1;
    bool isStale_ = true;
    int glyphsVersion_ = 0;
};

}  // namespace engine
