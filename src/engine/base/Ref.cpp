#include "engine/base/Ref.h"

namespace engine {

namespace {
int32_t lastId = 0;
}

Handled::Handled() : life_(new LifeRecord{++lastId, true, 1}) {}

Handled::~Handled() {
    life_->readable = false;
    ReleaseLife(life_);
}

void ReleaseLife(LifeRecord* life) {
    if (--life->holders == 0) delete life;
}

}  // namespace engine
