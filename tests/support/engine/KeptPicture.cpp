#include "support/engine/KeptPicture.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>

namespace test {

namespace fs = std::filesystem;
using engine::Image;

std::string CompareWithKept(const Image& image, const fs::path& kept, const fs::path& folder, float largestShare) {
    std::ifstream file(kept, std::ios::binary);
    std::ostringstream bytes;
    bytes << file.rdbuf();
    auto expected = engine::DecodeImage(bytes.str());
    std::string name = kept.stem().string();
    auto tell = [&](const std::string& why) {
        std::string place = (folder / (name + ".new.png")).string();
        static_cast<void>(engine::SaveImage(image, place));
        return name + ": " + why + "; the new picture is " + place;
    };
    if (!expected) return tell("there is no kept picture " + kept.string());
    if (expected->width != image.width || expected->height != image.height) return tell("the size differs");

    Image difference(image.width, image.height);
    int largest = 0;
    size_t differing = 0;
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        int most = 0;
        for (size_t part = 0; part < 3; ++part) {
            int d = std::abs(image.pixels[i + part] - expected->pixels[i + part]);
            difference.pixels[i + part] = static_cast<uint8_t>(std::min(255, d * 8));
            most = std::max(most, d);
        }
        difference.pixels[i + 3] = 255;
        largest = std::max(largest, most);
        differing += most > 8;
    }
    float share = static_cast<float>(differing) / static_cast<float>(image.width * image.height);
    if (share <= largestShare) return "";
    static_cast<void>(engine::SaveImage(difference, (folder / (name + ".difference.png")).string()));
    return tell("largest difference " + std::to_string(largest) + ", share of differing pixels " + std::to_string(share));
}

}  // namespace test
