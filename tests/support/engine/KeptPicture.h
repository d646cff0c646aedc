// Compares a picture that was drawn with one that is kept in the repository.
#pragma once

#include <filesystem>

#include "engine/system/Image.h"

namespace test {

/// Returns an empty text if the picture matches the file `kept`, or else what is wrong. It matches if at most `largestShare` (0 to 1) of its pixels
/// differ by more than 8 (of 255) in red, green or blue. If it doesn't match, saves the new picture in `folder`, and also a picture of the
/// differences if both pictures have the same size.
std::string CompareWithKept(const engine::Image& image, const std::filesystem::path& kept, const std::filesystem::path& folder,
                            float largestShare = 0.002f);

}  // namespace test
