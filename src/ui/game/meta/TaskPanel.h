// What the screens of achievements, rookie and daily tasks have in common: a list of tasks for each page of the controller "tab". Rows are
// made once, as many as were ever needed, and filled again.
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
    engine::Ref<AchievementItem> itemPrefab;  ///< what rows are copies of; hidden
    std::vector<engine::Ref<AchievementItem>> achievementItems;

    /// Shows the list of the open tab as it is now.
    virtual void Refresh();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnRequest(PanelRequest request) override;

protected:
    explicit TaskPanel(AchievementItemMode mode) : mode_(mode) {}

    /// What this tab lists, in this order.
    virtual std::vector<TaskData*> DataList(int tab) const = 0;
    /// Of the tasks that the player may see: what can be claimed, what is on the way, the nearest to its end first, and what was claimed.
    static std::vector<TaskData*> ByState(TaskType type, int group = 0);
    /// The highest first. Equal ones keep the order of the table.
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
