// A counter of pending work that the turn has to wait for: animations, delayed damage, flying coins. The turn goes on when the counters of
// `BrickManager`, `CoinManager`, `ElementManager` and `LevelManager` are all 0.
//
// A `Hold` keeps the turn waiting as long as it exists. Code that starts such work keeps one in a local variable of a routine, or in the callback of
// a tween:
//
//     auto hold = bricks->remainEvent.Take();
//     MoveTo(transform, place, 0.3f).OnComplete([hold] { ... });
//
// When the last copy of the `Hold` is destroyed, the counter goes down again. So the turn also goes on if the work is cancelled.
#pragma once

#include <memory>

#include "engine/scene/Time.h"

namespace Vantorel {

class RemainEvent {
    struct Count {
        int n = 0;
        double changeTime = 0;
    };

public:
    class Unit {
    public:
        explicit Unit(std::shared_ptr<Count> count) : count_(std::move(count)) { Change(1); }
        ~Unit() { Change(-1); }
        Unit(const Unit&) = delete;

    private:
        void Change(int by) {
            count_->n += by;
            count_->changeTime = engine::Time::Real();
        }
        std::shared_ptr<Count> count_;
    };
    /// Keeps the turn waiting until the last copy of this pointer is destroyed. A null pointer has no effect.
    using Hold = std::shared_ptr<const Unit>;

    [[nodiscard]] Hold Take() { return std::make_shared<const Unit>(count_); }
    int n() const { return count_->n; }
    /// Returns when the counter last changed, in seconds of `engine::Time::Real`.
    double changeTime() const { return count_->changeTime; }
    /// Sets the counter to 0: for a new battle, or if some work would block the turn for ever. Work that has not ended yet doesn't change the counter
    /// any more.
    void Clear() { count_ = std::make_shared<Count>(); }

private:
    std::shared_ptr<Count> count_ = std::make_shared<Count>();
};

}  // namespace Vantorel
