// Pictures that are kept in the repository, to compare what is drawn with them.
#pragma once

#include <filesystem>

#include "engine/system/Image.h"

namespace test {

/// What is wrong, or nothing. Right is a picture of which at most this share of pixels differs by more than 8 in any channel. Otherwise the new
/// one lies in `folder`, and the difference beside it.
std::string CompareWithKept(const engine::Image& image, const std::filesystem::path& kept, const std::filesystem::path& folder,
                            float largestShare = 0.002f);

}  // namespace test
