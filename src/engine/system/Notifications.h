// Notifications that the game plans for a later time. Each belongs to a channel, which says how it is shown.
//
// They are only kept in memory, and no device shows them. One whose time comes while the game runs is written to the log.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// How the notifications of one kind are shown. `Notification::group` names the channel by its id.
struct NotificationChannel {
    enum class Style { None, PopUp };
    enum class Privacy { Public, Private, Secret };
    std::string id, name, description;
    bool showsBadge = false, showsLights = false, vibrates = false, highPriority = false;
    Style style = Style::None;
    Privacy privacy = Privacy::Public;
    std::vector<int> vibrationPattern;  ///< milliseconds of vibration and pause in turn; has no effect here, since no device shows notifications
};

struct Notification {
    int id = 0;
    std::string title, body, group;  ///< `group` is the id of a `NotificationChannel`
    double deliveryTime = 0;  ///< when it is due, in UTC seconds since 1970
    /// True: to be planned again after the device has restarted. Has no effect here, since notifications are only kept in memory.
    bool isRescheduled = false;
};

class NotificationManager : public Component {
public:
    void Initialise(std::vector<NotificationChannel> channels) { channels_ = std::move(channels); }
    const std::vector<NotificationChannel>& Channels() const { return channels_; }

    /// Plans a notification for its `deliveryTime`, in place of an earlier one with the same id. False if its `group` isn't the id of a channel.
    [[nodiscard]] bool Schedule(Notification notification);
    void Cancel(int id);
    void CancelAll() { pending_.clear(); }
    const std::vector<Notification>& Pending() const { return pending_; }

    void OnFrame() override;

private:
    std::vector<NotificationChannel> channels_;
    std::vector<Notification> pending_;
};

}  // namespace engine
