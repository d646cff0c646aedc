#include "engine/base/Statics.h"

#include <vector>

namespace engine {

namespace {
std::vector<std::function<void()>>& Resets() {
    static std::vector<std::function<void()>> resets;
    return resets;
}
}  // namespace

bool RegisterReset(std::function<void()> reset) {
    Resets().push_back(std::move(reset));
    return true;
}

void ResetStatics() {
    for (const auto& reset : Resets()) reset();
}

}  // namespace engine
