// Pages of an atlas, as the baker packs them and textures read them: in the device's own form, and packed so that a page is there in a tenth of
// the time that a PNG takes. A player who opens a screen for the first time waits for its pages.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/system/Image.h"

namespace engine {

/// The device counts rows from the bottom, and wants colours multiplied by alpha: no dark seams at soft edges.
void TurnForDevice(Image& image);

/// The content of a page's file.
std::string PackPage(Image image);
/// What the file says at its start. Nothing when it is missing or no page.
[[nodiscard]] std::optional<Vector2Int> ReadPageSize(const std::string& file);
/// From the bottom up, in the device's form: `take` gets one strip of rows after the other. False when the file is missing or broken.
[[nodiscard]] bool ReadPage(const std::string& file, const std::function<void(int bottom, int rows, const uint8_t* pixels)>& take);

}  // namespace engine
