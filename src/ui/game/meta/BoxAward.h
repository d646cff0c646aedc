// Chests that open at a number of points, and the bar on which they stand. Each chest pays once: the player record keeps a flag for it.
//
//     chests->SetBoxes(Tb::Inst().BoxRewardsTb, BoxAwardMode::ActivitySignin);
//     chests->SetPoints(claims);   // updates the chests and the bar
#pragma once

#include <string>
#include <vector>

#include "archive/tables/Rewards.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/controls/UProgress.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

/// The panel that shows the chests, which decides how the player gets the points that open them.
enum class BoxAwardMode {
    ActivitySignin,  ///< the sign-in calendar: each claimed day is a point
    RookieTask,      ///< the tasks of a new player's first week, which give points
};

class BoxAward final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> component;  ///< the chest; its controllers: "icon" 0: opened, 1: closed; "guang" 1: glows
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UText> num;
    ItemBuffGroup items;
    int index = 0;  ///< number of the chest on its bar, from 1
    int day = 0;    ///< how many points the player needs to open the chest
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
    engine::Ref<BoxAward> box;    ///< the original, hidden chest, which is copied for each chest on the bar
    engine::Ref<BoxAward> below;  ///< the original of every second chest, which stands below the bar; null: all are copies of `box`
    engine::Ref<Lumora::UProgress> progress;

    void SetBoxes(const cfg::Item::BoxRewardsTb& rows, BoxAwardMode mode);
    void SetPoints(int points);
    const std::vector<engine::Ref<BoxAward>>& Boxes() const { return boxes_; }

    /// Returns how full the bar is, from 0 to 1. `thresholds`: the points that each chest needs. The chests stand at equal distances on the bar.
    static float ShareOf(int points, const std::vector<int>& thresholds);

    FIELDS(box, below, progress)

private:
    std::vector<engine::Ref<BoxAward>> boxes_;
};

}  // namespace Vantorel
