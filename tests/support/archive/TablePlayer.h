// Simulates a player for tests of the tables (prices, rewards, tasks). He wins every battle without playing it, claims every reward and spends all
// that he earns.
#pragma once

#include <functional>
#include <string>

#include "archive/LevelNumber.h"
#include "archive/UnlockArchive.h"
#include "core/PanelPort.h"

namespace test {

class TablePlayer {
public:
    /// What the player gets for adverts, of which he watches the maximum each day: gems and chests, or levels of the training.
    enum class Adverts { None, ForGems, ForTraining };

    explicit TablePlayer(Adverts adverts = Adverts::None);
    ~TablePlayer();
    TablePlayer(const TablePlayer&) = delete;

    struct Done {
        int claimed = 0, bought = 0;
    };
    /// Plays for a while, as after a break of some hours: starts with full stamina, wins `wins` battles, and spends the rest of the stamina. Between
    /// the battles, claims and buys all that is possible.
    Done Visit(int wins);

    /// Called before the first battle in each level.
    std::function<void(const Vantorel::LevelNumber&)> onNewLevel;

    /// Returns what the player owns, in the form that `playtest --owns` reads: the levels of training and focus, and the character's record.
    static std::string Owned();
    static int Counted(const std::string& key);  ///< returns the sum of an event counter since the first day
    static bool IsOpen(Vantorel::ExternalSystem feature);
    /// Whether the player sees an unfinished task with a link to this panel.
    static bool HasWayTo(std::string_view screen);

private:
    struct AllPanels : Vantorel::PanelPort {
        bool HasPanel(std::string_view) override { return true; }
    } panels_;

    /// Returns the level of the next battle: the next one of the main line. Every third battle is in another mode, if one is unlocked: in a level
    /// that wasn't won yet, or else in turn in a gold rush and an endless run.
    const Vantorel::LevelNumber& Choose();
    void Win(const Vantorel::LevelNumber& level);
    int Claim();
    bool TakeNightPay();
    bool TakeQuickNightPay();  ///< buys an offline reward for stamina; false if that isn't possible
    int Spend();
    static void WearChips();  ///< puts the best chips into the character's slots
    /// Watches an advert. Returns false if the player has watched the day's maximum.
    bool Watch();
    /// Removes the event counters of single levels, tasks and items, because each save writes all counters: with these, a simulated month would take
    /// minutes.
    static void ForgetDetails();

    Adverts adverts_;
    int battles_ = 0, watched_ = 0, watchedAt_ = 0;
};

}  // namespace test
