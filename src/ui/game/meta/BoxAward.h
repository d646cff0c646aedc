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

/// The panel that the chests belong to, and what their points are.
enum class BoxAwardMode {
    ActivitySignin,  ///< claims of the calendar
    RookieTask,      ///< points of the first week's tasks
};

class BoxAward final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> component;  ///< controllers: "icon" 0 empty, 1 closed; "guang" 1 glows
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UText> num;
    ItemBuffGroup items;
    int index = 0;  ///< from 1
    int day = 0;    ///< the points at which it opens
    BoxAwardMode mode{};
    /// Enough points are reached; the chest wasn't opened yet. It can be opened if both are true.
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
    engine::Ref<BoxAward> box;    ///< copied for each chest; hidden itself
    engine::Ref<BoxAward> below;  ///< copied for every second chest, if those stand below the bar; may be null
    engine::Ref<Lumora::UProgress> progress;

    void SetBoxes(const cfg::Item::BoxRewardsTb& rows, BoxAwardMode mode);
    void SetPoints(int points);
    const std::vector<engine::Ref<BoxAward>>& Boxes() const { return boxes_; }

    /// How full the bar is, from 0 to 1. Each chest has an equal share of the bar, whatever its threshold.
    static float ShareOf(int points, const std::vector<int>& thresholds);

    FIELDS(box, below, progress)

private:
    std::vector<engine::Ref<BoxAward>> boxes_;
};

}  // namespace Vantorel
