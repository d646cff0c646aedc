// The rankings of a day: the player's scores go up, the lists come down.
//
// There are two: stars of the challenge levels, and rounds of an endless run. Each region of the world has its own.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"

namespace Vantorel {

class RankUtils {
public:
    /// Best first: its rank is its place in the list, from 1.
    struct Row {
        std::string aid, username, score;
    };
    /// Null while no list has ever come.
    using Answer = std::function<void(const std::vector<Row>* list)>;

    static void UpdateRankData(LevelType type, int score, int time);
    /// Answers at once with the list that is known, and again when the server has sent its own. That is asked every two minutes at most, but
    /// anew for each score and each day; who asks in between hears the answer in place of whoever asked before. Who may have gone meanwhile
    /// captures a `Ref`.
    static void QueryRankData(LevelType type, Answer answer);

    enum class Area { Asia, NorthAmerica, SouthAmericaAndAfrica, Europe };
    static Area GetRankArea();
    static Area AreaOf(std::string_view country);
    /// Seconds until the lists begin anew.
    static int CountDown();
};

}  // namespace Vantorel
