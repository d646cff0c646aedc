// The daily rankings: uploads the player's scores and reads the lists from the server.
//
// There are two rankings: by the stars in the challenge levels, and by the rounds of an endless run. Each region of the world has its own lists.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace Vantorel {

class RankUtils {
public:
    /// One player in a ranking list. Lists are sorted, the best player first.
    struct Row {
        std::string aid, username, score;
    };
    /// Receives a ranking list; null if none was received from the server yet.
    using Answer = std::function<void(const std::vector<Row>* list)>;

    static void UpdateRankData(LevelType type, int score, int time);
    /// Calls `answer` immediately with the last known ranking list, or with null if none is known yet. If this list may be outdated, also requests a
    /// new one, and calls `answer` again when it arrives. That may be much later, so capture objects as `Ref`. After several calls, only the last
    /// `answer` gets the new list. `type`: `Endless` or `Challenge`; other types do nothing. `answer`: null only requests the list early, for a later
    /// call.
    static void QueryRankData(LevelType type, Answer answer);

    enum class Area { Asia, NorthAmerica, SouthAmericaAndAfrica, Europe };
    static Area GetRankArea();
    static Area AreaOf(std::string_view country);
    /// Returns the seconds until the ranking lists of the next day begin.
    static int CountDown();
};

}  // namespace Vantorel
