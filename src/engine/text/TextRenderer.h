// Draws a text in the world, for example the hit points on a brick. Its mesh is built only when the text has changed.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/text/TextStyle.h"

namespace engine {

class TextRenderer final : public Renderer {
public:
    TextStyle style;  ///< the look of the text; its sizes are in design pixels, of which `PIXELS_PER_UNIT` make one unit
    Vector2 area;  ///< width and height in units of the area around the object in which the text is aligned and wrapped

    /// The number of design pixels in one unit. One unit is the width of a cell of the game's field.
    static constexpr float PIXELS_PER_UNIT = 126;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    void SetColor(const Color& color);
    void SetOpacity(float newOpacity) { opacity_ = newOpacity; }  ///< 0 to 1; cheap, because the mesh isn't rebuilt
    /// Makes the mesh be rebuilt before it's next drawn. To be called after writing `style` or `area`.
    void Refresh() { isStale_ = true; }
    Vector2 TextSize();  ///< width and height of the text in units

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
