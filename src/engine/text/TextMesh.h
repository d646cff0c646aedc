// Quads of a laid-out text: first all edges, then all faces, so that no edge lies over a neighbour.
#pragma once

#include "engine/render/Mesh.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// In pixels from the lower left corner of the layout's area; texture: `Font::GlyphTexture()`.
void AppendText(const TextLayout& layout, const TextStyle& style, Mesh& mesh);

}  // namespace engine
