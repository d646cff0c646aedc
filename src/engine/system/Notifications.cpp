#include "engine/system/Notifications.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_COMPONENT(NotificationManager)

bool NotificationManager::Schedule(Notification notification) {
    if (std::ranges::find(channels_, notification.group, &NotificationChannel::id) == channels_.end()) return false;
    Cancel(notification.id);
    pending_.push_back(std::move(notification));
    return true;
}

void NotificationManager::Cancel(int id) {
    std::erase_if(pending_, [id](const Notification& one) { return one.id == id; });
}

void NotificationManager::OnFrame() {
    std::erase_if(pending_, [](const Notification& one) {
        if (one.deliveryTime > Time::DeviceUtc()) return false;
        LogInfo("notification: {} - {}", one.title, one.body);
        return true;
    });
}

}  // namespace engine
