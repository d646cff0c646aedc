// A counter of pending work that the turn has to wait for: animations, delayed damage, flying coins. The turn goes on when the counters of
// `BrickManager`, `CoinManager`, `ElementManager` and `LevelManager` are all 0.
//
// Code that starts such work keeps a `Hold` as long as the work lasts, in a local variable of a routine or in the callback of a tween:
//
//     auto hold = bricks->remainEvent.Take();
//     MoveTo(transform, place, 0.3f).OnComplete([hold] { ... });
//
// When the last copy of a hold is destroyed, the counter goes down again. So the turn also goes on if the work is cancelled.
#pragma once

#include <memory>

#include "engine/scene/Time.h"

namespace Vantorel {

class RemainEvent {
    struct Count {
        int n = 0;
        int cleared = 0;  ///< number of calls of `Clear`; a hold from before the last call doesn't reduce `n` when it is destroyed
        double changeTime = 0;
    };

public:
    class Unit {
    public:
        explicit Unit(std::shared_ptr<Count> count) : count_(std::move(count)), cleared_(count_->cleared) { Change(1); }
        ~Unit() {
            if (count_->cleared == cleared_) Change(-1);
        }
        Unit(const Unit&) = delete;

    private:
        void Change(int by) {
            count_->n += by;
            count_->changeTime = engine::Time::Real();
        }
        std::shared_ptr<Count> count_;
        int cleared_;
    };
    /// Keeps the counter raised by 1 until the last copy of the hold is destroyed. A null pointer holds nothing.
    using Hold = std::shared_ptr<const Unit>;

    [[nodiscard]] Hold Take() { return std::make_shared<const Unit>(count_); }
    int n() const { return count_->n; }
    /// Returns when the counter last changed, in seconds of `engine::Time::Real`.
    double changeTime() const { return count_->changeTime; }
    /// Sets the counter to 0, although holds are still taken. Call it if pending work never ends and would block the turn for ever.
    void Clear() {
        count_->n = 0;
        ++count_->cleared;
        count_->changeTime = engine::Time::Real();
    }
    /// Starts a new counter at 0, for a new battle. Holds from the last battle don't affect it.
    void Renew() { count_ = std::make_shared<Count>(); }

private:
    std::shared_ptr<Count> count_ = std::make_shared<Count>();
};

}  // namespace Vantorel
