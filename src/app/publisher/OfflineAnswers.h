// Without a server the game still asks for three things: who plays, what watched adverts pay, and the rankings. They are answered here.
#pragma once

#include <optional>
#include <string>

#include "engine/system/Http.h"

namespace Vantorel {

struct OfflineAnswers {
    static std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request);
    /// A watched advert: listed until the game says that it was paid.
    static void AddGrant(const std::string& order, int reward, const std::string& message);
};

}  // namespace Vantorel
