#include "core/Utils.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Statics.h"
#include "engine/system/Files.h"

namespace Vantorel {

std::string Utils::GetStreamingAssetFilePath(std::string_view fileName) {
    std::string folder = engine::FilePath(engine::FileRoot::Content, "");
    if (fileName.find(folder) != std::string_view::npos) return std::string(fileName);
    std::string address = engine::FilePath(engine::FileRoot::Content, fileName);
    return address.find("://") == std::string::npos ? "file://" + address : address;
}

// --- Growing chance ------------------------------------------------------------------------------------------------

void PRDRandom::Init(float probability) {
    if (std::abs(p - probability) <= 0.001f) return;
    n = 1;
    p = probability;
    c = PRDMap::GetPRDC(probability);
}

bool PRDRandom::PRDRoll() {
    bool isHit = engine::GameRandom().Value() < Chance() || Chance() >= 1;
    n = isHit ? 1 : n + 1;
    return isHit;
}

float PRDMap::PFromC(float constant) {
    int attempts = static_cast<int>(std::ceil(1 / constant));
    float done = 0, expected = 0;
    for (int i = 1; i <= attempts; ++i) {
        float now = (1 - done) * std::min(1.0f, static_cast<float>(i) * constant);
        done += now;
        expected += static_cast<float>(i) * now;
    }
    return 1 / expected;
}

float PRDMap::CFromP(float probability) {
    if (probability <= 0.000001f) return 0;
    // Bisection. It ends when the interval cannot be halved any more, because its ends are neighbouring floats.
    float low = 0, high = probability, middle = 0;
    for (int i = 0; i < 1000; ++i) {
        float before = middle;
        middle = (low + high) * 0.5f;
        if (middle == before) break;
        (PFromC(middle) > probability ? high : low) = middle;
    }
    return middle;
}

float PRDMap::GetPRDC(float probability) {
    static const std::array<float, 101> table = [] {
        std::array<float, 101> made{};
        for (size_t percent = 0; percent < made.size(); ++percent) made[percent] = CFromP(static_cast<float>(percent) / 100);
        return made;
    }();
    int percent = std::clamp(static_cast<int>(std::floor(probability * 100)), 0, 100);
    return table[static_cast<size_t>(percent)];
}

// --- Elements ------------------------------------------------------------------------------------------------------

namespace {
std::array<int, 5> elementPool{};
ElementType lastElemet = ElementType::None;
AT_START = engine::RegisterReset([] { ElementRandomPool::InitPool(); });
}  // namespace

void ElementRandomPool::InitPool() {
    elementPool = {};
    lastElemet = ElementType::None;
}

ElementType ElementRandomPool::GetElement() {
    std::vector<ElementType> candidates;
    int smallest = 0;
    for (int i = 1; i < 5; ++i) {
        auto element = static_cast<ElementType>(i);
        int used = elementPool[static_cast<size_t>(i)];
        if (element == lastElemet || (!candidates.empty() && used > smallest)) continue;
        if (candidates.empty() || used < smallest) candidates.clear(), smallest = used;
        candidates.push_back(element);
    }
    lastElemet = Utils::RandomSelect(candidates);
    ++elementPool[static_cast<size_t>(lastElemet)];
    return lastElemet;
}

void ElementRandomPool::PutElement(ElementType element) {
    if (element > ElementType::None && element < ElementType::End) --elementPool[static_cast<size_t>(element)];
}

}  // namespace Vantorel
