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
    engine::Ref<AchievementItem> itemPrefab;  ///< the original, hidden row, which is copied for each task
    std::vector<engine::Ref<AchievementItem>> achievementItems;

    /// Updates the rows of the open tab to the present state of its tasks.
    virtual void Refresh();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;

protected:
    explicit TaskPanel(AchievementItemMode mode) : mode_(mode) {}

    /// Returns the tasks that a tab shows, in the order of their rows.
    virtual std::vector<TaskData*> DataList(int tab) const = 0;
    /// Returns the visible tasks of a type: first those that can be claimed, then those in progress, the most advanced first, then the claimed ones.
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
