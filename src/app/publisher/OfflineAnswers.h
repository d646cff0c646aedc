// Without a server the game still asks for three things: who plays, what watched adverts pay, and the rankings. They are answered here.
#pragma once

#include <optional>
#include <string>

#include "engine/system/Http.h"

namespace Vantorel {

struct OfflineAnswers {
    static std::optional<engine::HttpReply> Answer(const engine::HttpRequest& request);
    /// Listed once, in the next answer about orders.
    static void AddGrant(int reward, const std::string& message);
};

}  // namespace Vantorel
