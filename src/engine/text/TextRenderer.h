// Draws a text in the world, for example the hit points on a brick. Its mesh is kept until the text or its look changes.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/text/TextStyle.h"

namespace engine {

class TextRenderer final : public Renderer {
public:
    TextStyle style;  ///< the look of the text; its sizes are in design pixels, of which `PIXELS_PER_UNIT` make one unit
    Vector2 area;  ///< width and height, in units, of the area in which the text is aligned and wrapped; the object is at its centre

    /// The number of design pixels in one unit. One unit is the width of a cell of the game's field.
    static constexpr float PIXELS_PER_UNIT = 126;

    const std::string& Text() const { return text; }
    void SetText(std::string newText);
    void SetOpacity(float newOpacity) { opacity_ = newOpacity; }  ///< 0 to 1; cheap, because the mesh isn't rebuilt
    /// Marks the mesh to be rebuilt before the next draw. Call this after writing `style` or `area`.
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
