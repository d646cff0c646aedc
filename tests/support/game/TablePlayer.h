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
    /// Watches an advert wherever one pays.
    explicit TablePlayer(bool watchesAdverts = false);
    ~TablePlayer();
    TablePlayer(const TablePlayer&) = delete;

    /// New levels first, every third battle a challenge as long as there are some; then the last level again and again.
    void Win();
    int Claim();  ///< how many things there were to claim
    int Spend();  ///< how many things were bought
    void WearChips();  ///< the best ones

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
    bool watchesAdverts_;
    int battles_ = 0, paidNight_ = 0;
    size_t levels_ = 0, challenges_ = 0;  ///< won
};

}  // namespace test
