// Compares what is drawn with pictures that are kept in the repository.
#pragma once

#include <filesystem>

#include "engine/system/Image.h"

namespace test {

/// Returns what is wrong, or an empty text if the picture matches. It matches if at most `largestShare` of its pixels differ by more than 8 (of
/// 255) in any channel. If it doesn't, writes the new picture into `folder`, and one of the differences unless the size is wrong.
std::string CompareWithKept(const engine::Image& image, const std::filesystem::path& kept, const std::filesystem::path& folder,
                            float largestShare = 0.002f);

}  // namespace test
