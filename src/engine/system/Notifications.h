// Notifications that the game plans for a later time. Each belongs to a channel, which says how it is shown.
//
// They are only kept in memory, and no device shows them. One whose time comes while the game runs is written to the log.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

struct NotificationChannel {
    enum class Style { None, PopUp };
    enum class Privacy { Public, Private, Secret };
    std::string id, name, description;
    bool showsBadge = false, showsLights = false, vibrates = false, highPriority = false;
    Style style = Style::None;
    Privacy privacy = Privacy::Public;
    std::vector<int> vibrationPattern;  ///< milliseconds on and off; empty: the device's own
};

struct Notification {
    int id = 0;
    std::string title, body, group;  ///< the group is a channel's id
    double deliveryTime = 0;         ///< UTC seconds of the device
    bool isRescheduled = false;      ///< for devices that have to plan their notifications anew: plan this one again, too
};

class NotificationManager : public Component {
public:
    void Initialise(std::vector<NotificationChannel> channels) { channels_ = std::move(channels); }
    const std::vector<NotificationChannel>& Channels() const { return channels_; }

    /// Plans a notification, in place of an earlier one with the same id. False if its `group` isn't the id of a channel.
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
