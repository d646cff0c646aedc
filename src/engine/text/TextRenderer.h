// Text in the world: hit points on bricks, gate operations. An unchanged text builds nothing.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/text/TextStyle.h"

namespace engine {

class TextRenderer final : public Renderer {
public:
    TextStyle style;  ///< sizes in design pixels; `PIXELS_PER_UNIT` of them make one unit
    Vector2 area;     ///< in units around the object, for anchors and wrapping

    /// One cell of the field on the design screen.
    static constexpr float PIXELS_PER_UNIT = 126;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    void SetColor(const Color& color);
    void SetOpacity(float newOpacity) { opacity_ = newOpacity; }  ///< builds nothing
    /// After writing `style` or `area`.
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
