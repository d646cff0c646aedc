// The base class of the panels with lists of tasks (achievements, tasks for new players, daily and weekly tasks). Each tab of such a panel has its
// own list. The tabs share their rows: a refresh fills the existing rows, and adds rows only if there are too few.
#pragma once

#include <functional>
#include <map>
#include <ranges>
#include <type_traits>
#include <vector>

#include "panels/BasePanel.h"
#include "panels/meta/AchievementItem.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class TaskPanel : public BasePanel {
public:
    engine::Ref<Lumora::UScrollRect> scrollRect;
    engine::Ref<AchievementItem> itemPrefab;  ///< hidden row, of which the visible rows are copies
    std::vector<engine::Ref<AchievementItem>> achievementItems;

    /// Updates the states of all tasks, and then the rows of the open tab.
    virtual void Refresh();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;

protected:
    explicit TaskPanel(AchievementItemMode mode) : mode_(mode) {}

    /// Returns the tasks that a tab of the panel shows, from top to bottom.
    virtual std::vector<TaskData*> DataList(int tab) const = 0;
    /// Returns the unlocked tasks of a type: first the tasks with a reward to claim, then the unfinished ones, then the claimed ones. `group`: the
    /// day, from 1, for tasks for new players; 0 for all other tasks.
    static std::vector<TaskData*> ByState(TaskType type, int group = 0);
    /// Returns the tasks sorted by the value that `rank` returns for each, the highest first. Tasks with equal values keep their order.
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
