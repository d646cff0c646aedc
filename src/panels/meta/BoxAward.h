// Chests with rewards, and the progress bar on which they stand. The player can open a chest once, when he has enough points. Opened chests are saved
// in the player record.
//
//     bar->SetBoxes(Tb::Inst().BoxRewardsTb, BoxAwardMode::ActivitySignin);   // `bar` is a `BoxBar`
//     bar->SetPoints(claims);                                                 // updates the chests and the bar
#pragma once

#include <string>
#include <vector>

#include "archive/tables/Rewards.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UProgress.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

/// The panel to which chests belong. Each panel has points of its own, which open its chests.
enum class BoxAwardMode {
    ActivitySignin,  ///< chests of the sign-in calendar; each daily reward that the player claims gives a point towards them
    RookieTask,  ///< chests of the tasks for new players; the points that open them are part of the rewards of these tasks
};

class BoxAward final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> component;  ///< the widget that shows the chest: closed, glowing (it can be opened) or opened
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UText> num;
    ItemBuffGroup items;
    int index = 0;  ///< number of the chest on its progress bar, from 1
    int day = 0;  ///< how many points the player needs to open the chest
    BoxAwardMode mode{};
    /// `isOpen`: the player has enough points. `canReward`: he hasn't opened the chest yet. He can open it if both are true.
    bool isOpen = false, canReward = false;

    void SetItems(const ItemBuffGroup& reward, int number, int threshold, BoxAwardMode owner);
    void SetStatus(int points);
    void OnRewardClick(Lumora::UContent*, Lumora::FPointerEventData&);

    void OnCreated() override;
    FIELDS()

private:
    std::string Flag() const;
};

class BoxBar final : public engine::Component {
public:
    engine::Ref<BoxAward> box;  ///< hidden chest; `SetBoxes` puts copies of it on the bar
    engine::Ref<BoxAward> below;  ///< copied for every second chest, to put it below the bar; null: `box` is copied for all
    engine::Ref<Lumora::UProgress> progress;

    void SetBoxes(const cfg::Item::BoxRewardsTb& rows, BoxAwardMode mode);
    void SetPoints(int points);
    const std::vector<engine::Ref<BoxAward>>& Boxes() const { return boxes_; }

    /// Returns how far the progress bar is filled, from 0 to 1. `thresholds`: the points that each chest needs, in ascending order. The chests stand
    /// at equal distances on the bar, whatever their thresholds are.
    static float ShareOf(int points, const std::vector<int>& thresholds);

    FIELDS(box, below, progress)

private:
    std::vector<engine::Ref<BoxAward>> boxes_;
};

}  // namespace Vantorel
