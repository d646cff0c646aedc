// A local stand-in for the publisher's push service. It only logs the calls: it never receives a push message, and shows none of the alarms
// (notifications for times when the game isn't running).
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
