// Plays the game by its tables alone: every battle is won at once, everything that can be claimed is claimed, and all that is earned is spent.
#pragma once

#include <functional>
#include <string>

#include "archive/LevelNumber.h"
#include "archive/UnlockArchive.h"
#include "core/PanelPort.h"

namespace test {

class TablePlayer {
public:
    /// What the player watches all adverts of a day for: gems and the shop's eggs, or levels of training.
    enum class Adverts { None, ForGems, ForTraining };

    explicit TablePlayer(Adverts adverts = Adverts::None);
    ~TablePlayer();
    TablePlayer(const TablePlayer&) = delete;

    struct Done {
        int claimed = 0, bought = 0;
    };
    /// Plays once after a break of some hours: wins `wins` battles with full stamina, and spends the rest of it. On the way, claims and buys
    /// all that is possible.
    Done Visit(int wins);

    /// Called before a level's first battle.
    std::function<void(const Vantorel::LevelNumber&)> onNewLevel;

    /// Returns what the player owns, in the form that `playtest --owns` reads: training, focus and the character.
    static std::string Owned();
    static int Counted(const std::string& key);  ///< how often something was counted since the first day
    static bool IsOpen(Vantorel::ExternalSystem feature);
    /// True if a task that is listed and not done yet leads to this screen.
    static bool HasWayTo(std::string_view screen);

private:
    struct AllPanels : Vantorel::PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels_;

    /// Returns the level of the next battle. That is the next one of the main line, but every third battle is in another mode: on a level that
    /// wasn't won yet, or else in the gold rush and the endless run in turn.
    const Vantorel::LevelNumber& Choose();
    void Win(const Vantorel::LevelNumber& level);
    int Claim();
    bool TakeNightPay();
    bool TakeQuickNightPay();  ///< costs stamina
    int Spend();
    static void WearChips();  ///< wears the best ones
    /// Watches an advert. Returns false if today has no more.
    bool Watch();
    /// Removes the counters of single levels, tasks and goods. Each save writes all counters, so with these a month would take minutes.
    static void ForgetDetails();

    Adverts adverts_;
    int battles_ = 0, watched_ = 0, watchedAt_ = 0;
};

}  // namespace test
