// Packs and reads the files of atlas pages. A page is a large image with many sprites. The content baker writes the files, and `Texture` reads them.
//
// A player who opens a panel for the first time waits for its pages. The pixels are therefore stored as the device wants them, and compressed so that
// a page is read in a tenth of the time that a PNG takes.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/system/Image.h"

namespace engine {

/// Converts an image to the form that the graphics device needs: the lowest row first, and colours multiplied by alpha, which avoids dark seams at
/// soft edges.
void TurnForDevice(Image& image);

/// Returns the content of the file for an atlas page: the page's image, converted with `TurnForDevice` and compressed.
std::string PackPage(Image image);
/// Returns the width and height of the atlas page in a file, and reads only the start of the file for that. Returns nothing if the file is missing
/// or isn't a page.
[[nodiscard]] std::optional<Vector2Int> ReadPageSize(const std::string& file);
/// Reads the image of an atlas page from a file, from the bottom up, and calls `take` for one strip of rows after the other. The pixels are in the
/// form that `TurnForDevice` makes. Returns false if the file is missing or broken.
[[nodiscard]] bool ReadPage(const std::string& file, const std::function<void(int bottom, int rows, const uint8_t* pixels)>& take);

}  // namespace engine
