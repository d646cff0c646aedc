#include "app/publisher/LocalPush.h"

#include "engine/base/Log.h"

namespace Vantorel {

engine::JavaValue LocalPush::Call(std::string_view method, const std::vector<engine::JavaValue>& arguments) {
    const std::string* id = arguments.empty() ? nullptr : std::get_if<std::string>(&arguments[0]);
    engine::LogInfo("push service: {} {}", method, id ? *id : "");
    if (method == "getToken") return std::string("this-machine");
    return true;
}

}  // namespace Vantorel
