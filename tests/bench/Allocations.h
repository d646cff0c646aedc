// Counts heap allocations. A benchmark can print how many allocations a part of its loop makes in each iteration, on average:
//
//     AllocationCount count(state);
//     for (auto _ : state) {
//         count.Add([&] { list.GoToPos(place, true); });
//         engine.Step(0.01f);
//     }
#pragma once

#include <benchmark/benchmark.h>

#include <cstddef>

size_t AllocationsSoFar();

class AllocationCount {
public:
    explicit AllocationCount(benchmark::State& state) : state_(state) {}
    ~AllocationCount() { state_.counters["allocations"] = benchmark::Counter(static_cast<double>(count_), benchmark::Counter::kAvgIterations); }

    template <class F>
    void Add(F&& step) {
        const size_t before = AllocationsSoFar();
        step();
        count_ += AllocationsSoFar() - before;
    }

private:
    benchmark::State& state_;
    size_t count_ = 0;
};
