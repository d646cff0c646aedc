// Measures lists: long and short ones, and lists that nobody touches beside the same buttons without a list.

#include <benchmark/benchmark.h>

#include <filesystem>
#include <utility>
#include <vector>

#include "Allocations.h"
#include "bench/Stage.h"
#include "engine/Engine.h"
#include "engine/scene/Template.h"
#include "support/ui/UiStage.h"
#include "ui/containers/UList.h"

using namespace engine;

namespace {

struct ListStage : bench::Stage {
    Lumora::UList& AddList(int records) {
        auto& list = *Copy(*Load<Template>("ui/list"), &root).Get<Lumora::UList>();
        list.SetList(Records(records));
        engine.Step(0.01f);
        return list;
    }
    static Lumora::UList::Records Records(int count) {
        Lumora::UList::Records records;
        for (int i = 0; i < count; ++i) {
            records.push_back(std::make_shared<Lumora::FListItem>());
            records.back()->label = "Toy";
        }
        return records;
    }
};

void OpenList(benchmark::State& state) {
    ListStage stage;
    const auto records = ListStage::Records(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        state.PauseTiming();
        auto own = records;
        state.ResumeTiming();
        auto& list = *Copy(*Load<Template>("ui/list"), &stage.root).Get<Lumora::UList>();
        list.SetList(std::move(own));
        stage.engine.Step(0.01f);
        state.PauseTiming();
        list.DestroySafely();
        stage.engine.Step(0.01f);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenList)->Arg(20)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// Measures a frame in which one row leaves the view and another one enters it.
void ScrollList(benchmark::State& state) {
    ListStage stage;
    const int count = static_cast<int>(state.range(0));
    auto& list = stage.AddList(count);
    for (int i = 0; i < 100; ++i) stage.engine.Step(0.01f);
    float place = 0;
    AllocationCount allocations(state);
    for (auto _ : state) {
        place = place + 150 < static_cast<float>(count) * 150 - 1400 ? place + 150 : 0;
        list.GoToPos({0, place - 149}, true);  // the scrolling begins here, so that its own allocations do not count
        allocations.Add([&] { list.GoToPos({0, place}, true); });
        stage.engine.Step(0.01f);
    }
}
BENCHMARK(ScrollList)->Arg(20)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// Measures a frame in which the visible rows only move.
void MoveLines(benchmark::State& state) {
    ListStage stage;
    auto& list = stage.AddList(10000);
    for (int i = 0; i < 100; ++i) stage.engine.Step(0.01f);
    float place = 100;
    AllocationCount allocations(state);
    for (auto _ : state) {
        list.GoToPos({0, 110}, true);  // the scrolling begins here, so that its own allocations do not count
        allocations.Add([&] { list.GoToPos({0, place = 220 - place}, true); });
        stage.engine.Step(0.01f);
    }
}
BENCHMARK(MoveLines)->Unit(benchmark::kMicrosecond);

/// Measures a frame with 500 rows that nobody touches, in 20 lists or in 20 plain panels.
void StillLines(benchmark::State& state, bool inLists) {
    ListStage stage;
    std::vector<Lumora::UList*> lists;
    for (int i = 0; i < 20; ++i) {
        lists.push_back(&stage.AddList(25));
        lists.back()->SetSize({960, 3900});
    }
    for (int i = 0; i < 100; ++i) stage.engine.Step(0.01f);  // until the lists have created all their rows
    for (Lumora::UList* list : lists) {
        if (inLists) continue;
        Object& view = *list->GetObject().FindChild("View");
        view.SetParent(&stage.root);
        dynamic_cast<RectTransform&>(view.GetTransform()).SetSize(list->RectSize());
        list->DestroySafely();
    }
    for (auto _ : state) stage.engine.Step(0.01f);
}
BENCHMARK_CAPTURE(StillLines, without_lists, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(StillLines, in_20_lists, true)->Unit(benchmark::kMicrosecond);

}  // namespace
