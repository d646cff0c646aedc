// A local stand-in for the publisher's push service. It never gets a message, and only logs the alarms that the game sets: they are meant for times
// when the game doesn't run.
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
