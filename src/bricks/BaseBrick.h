// What every brick is: a kind, a place on the grid, hit points, and the moments in which kinds differ.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class BaseBrick : public engine::Component {
public:
    virtual BrickType brickType() const { return type_; }
    virtual bool isBoss() const { return false; }
    virtual bool isProp() const { return false; }

private:
    BrickType type_ = BrickType::None;
};

}  // namespace Vantorel
