// The push service, played on this machine. Nobody sends messages, and alarms are only noted: the game is not running when they ring.
#pragma once

#include <string>
#include <vector>

#include "engine/system/JavaBridge.h"

namespace Vantorel {

class LocalPush final : public engine::JavaObject {
public:
    engine::JavaValue Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) override;
};

}  // namespace Vantorel
