// A chest that opens at a number of points, and the bar on which such chests stand. Each chest is paid once: the record keeps a flag for it.
//
//     chests->SetBoxes(Tb::Inst().BoxRewardsTb, BoxAwardMode::ActivitySignin);
//     chests->SetPoints(claims);   // opens what is reached, and moves the bar
#pragma once

#include <string>
#include <vector>

#include "archive/tables/Rewards.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/controls/UProgress.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

/// Whose chests they are, and what their points count.
enum class BoxAwardMode {
    ActivitySignin,  ///< claims of the calendar
    RookieTask,      ///< points of the first week's tasks
};

class BoxAward final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> component;  ///< its own: "icon" 0 empty, 1 closed; "guang" 1 glows
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UText> num;
    ItemBuffGroup items;
    int index = 0;  ///< from 1
    int day = 0;    ///< the points at which it opens
    BoxAwardMode mode{};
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
    engine::Ref<BoxAward> box;    ///< what is copied; hidden
    engine::Ref<BoxAward> below;  ///< the same for every second one, when they stand above and below the bar in turn
    engine::Ref<Lumora::UProgress> progress;

    void SetBoxes(const cfg::Item::BoxRewardsTb& rows, BoxAwardMode mode);
    void SetPoints(int points);
    const std::vector<engine::Ref<BoxAward>>& Boxes() const { return boxes_; }

    /// How full the bar is: each chest owns an equal share of it, whatever its threshold.
    static float ShareOf(int points, const std::vector<int>& thresholds);

    FIELDS(box, below, progress)

private:
    std::vector<engine::Ref<BoxAward>> boxes_;
};

}  // namespace Vantorel
