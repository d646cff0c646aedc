// Pending work of the turn: animations, delayed damage, flying coins. The turn goes on when all counters are at 0.
//
// Whoever starts such work keeps a `Hold` for as long as it lasts, in a routine's local variable or in a tween's callback:
//
//     auto hold = bricks->remainEvent.Take();
//     MoveTo(transform, place, 0.3f).OnComplete([hold] { ... });
//
// The unit goes back to the counter that it came from, however the work ends: completed, killed, or with its object.
#pragma once

#include <memory>

#include "engine/scene/Time.h"

namespace Vantorel {

class RemainEvent {
    struct Count {
        int n = 0;
        int cleared = 0;  ///< how often it was set to 0 by force; older holds give nothing back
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
    /// Copies share one unit. Null holds nothing.
    using Hold = std::shared_ptr<const Unit>;

    [[nodiscard]] Hold Take() { return std::make_shared<const Unit>(count_); }
    int n() const { return count_->n; }
    /// Real time of the last change.
    double changeTime() const { return count_->changeTime; }
    /// For work that never ended.
    void Clear() {
        count_->n = 0;
        ++count_->cleared;
        count_->changeTime = engine::Time::Real();
    }
    /// A new battle: holds of the old one do not count any more.
    void Renew() { count_ = std::make_shared<Count>(); }

private:
    std::shared_ptr<Count> count_ = std::make_shared<Count>();
};

}  // namespace Vantorel
