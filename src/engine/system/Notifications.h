// Local notifications: short notes at a later time, on channels that say how they come. A note whose time comes while the game runs
// is a line in the log; the device shows the others.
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
    bool isRescheduled = false;      ///< planned again when the device plans its notes anew
};

class NotificationManager : public Component {
public:
    void Initialise(std::vector<NotificationChannel> channels) { channels_ = std::move(channels); }
    const std::vector<NotificationChannel>& Channels() const { return channels_; }

    /// In place of an earlier one with its id. False when its group is no channel.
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
