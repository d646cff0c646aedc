// The base of the panels for achievements, rookie tasks and daily tasks: a list of tasks for each page of the controller "tab". Rows are reused: a
// refresh fills them again, and makes new ones only if there are too few.
#pragma once

#include <functional>
#include <map>
#include <ranges>
#include <type_traits>
#include <vector>

#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"
#include "ui/game/meta/AchievementItem.h"

namespace Vantorel {

class TaskPanel : public BasePanel {
public:
    engine::Ref<Lumora::UScrollRect> scrollRect;
    engine::Ref<AchievementItem> itemPrefab;  ///< copied for each row; hidden itself
    std::vector<engine::Ref<AchievementItem>> achievementItems;

    /// Shows the list of the open tab as it is now.
    virtual void Refresh();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;

protected:
    explicit TaskPanel(AchievementItemMode mode) : mode_(mode) {}

    /// The tasks of a tab, in the order in which it lists them.
    virtual std::vector<TaskData*> DataList(int tab) const = 0;
    /// The visible tasks of a type, in this order: those that can be claimed; those in progress, the furthest first; those that were claimed.
    static std::vector<TaskData*> ByState(TaskType type, int group = 0);
    /// Sorts tasks by `rank`, the highest first. Equal ones keep their order.
    template <class Rank>
    static std::vector<TaskData*> Sorted(const std::vector<TaskData*>& tasks, Rank rank) {
        std::multimap<std::invoke_result_t<Rank, const TaskData&>, TaskData*, std::greater<>> ranked;
        for (TaskData* task : tasks) ranked.emplace(std::invoke(rank, *task), task);
        auto inOrder = std::views::values(ranked);
        return {inOrder.begin(), inOrder.end()};
    }

private:
    void OnPageChanged(const std::string& controller, int page);

    const AchievementItemMode mode_;
};

}  // namespace Vantorel
