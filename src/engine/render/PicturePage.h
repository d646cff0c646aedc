// The files that hold the pages of an atlas: the baker writes them, and textures read them.
//
// A player who opens a screen for the first time waits for its pages. The pixels are therefore stored as the device wants them, and compressed so
// that a page is read in a tenth of the time that a PNG takes.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/system/Image.h"

namespace engine {

/// Brings an image into the device's form: the lowest row first, and colours multiplied by alpha, which avoids dark seams at soft edges.
void TurnForDevice(Image& image);

/// Returns the content of the file for a page.
std::string PackPage(Image image);
/// Returns a page's width and height, and reads only the start of the file for that. Nothing if the file is missing or isn't a page.
[[nodiscard]] std::optional<Vector2Int> ReadPageSize(const std::string& file);
/// Reads a page from the bottom up, in the device's form, and calls `take` for one strip of rows after the other. Returns false if the file is
/// missing or broken.
[[nodiscard]] bool ReadPage(const std::string& file, const std::function<void(int bottom, int rows, const uint8_t* pixels)>& take);

}  // namespace engine
