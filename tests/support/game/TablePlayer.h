// A player by the tables alone: battles are won at once, everything that can be claimed is claimed, and all that is earned is spent.
#pragma once

#include <functional>
#include <string>

#include "archive/LevelNumber.h"
#include "archive/UnlockArchive.h"
#include "core/PanelPort.h"

namespace test {

class TablePlayer {
public:
    /// What all adverts of a day are watched for. Both ways empty the shelves, each another one.
    enum class Adverts { None, ForGems, ForTraining };

    explicit TablePlayer(Adverts adverts = Adverts::None);
    ~TablePlayer();
    TablePlayer(const TablePlayer&) = delete;

    struct Done {
        int claimed = 0, bought = 0;
    };
    /// Comes back after some hours, wins so many battles, and leaves when the stamina is used up. All that can be had is had on the way.
    Done Visit(int wins);

    /// Before a level's first battle.
    std::function<void(const Vantorel::LevelNumber&)> onNewLevel;

    /// Training, focus, and the character as the record keeps it: what `playtest --owns` reads.
    static std::string Owned();
    static int Counted(const std::string& key);  ///< since the first day
    static bool IsOpen(Vantorel::ExternalSystem feature);
    /// Whether a task that is listed, and not done yet, leads to this screen.
    static bool HasWayTo(std::string_view screen);

private:
    struct AllPanels : Vantorel::PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels_;

    /// What "Play" offers. Every third battle is another mode's: what is new there, then gold rushes and endless runs in turn.
    const Vantorel::LevelNumber& Choose();
    void Win(const Vantorel::LevelNumber& level);
    int Claim();
    bool TakeNightPay();
    bool TakeQuickNightPay();  ///< for stamina
    int Spend();
    static void WearChips();  ///< the best ones
    /// Whether today has another advert.
    bool Watch();
    /// Each save writes all counters. Those of single levels, tasks and goods would make a month last minutes.
    static void ForgetDetails();

    Adverts adverts_;
    int battles_ = 0, watched_ = 0, watchedAt_ = 0;
};

}  // namespace test
