#include "core/Statics.h"

#include <vector>

namespace Vantorel {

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

}  // namespace Vantorel
