// The icons of the buffs that the player has picked in this battle, on both sides of the field. A tap on an icon explains the buff.
#pragma once

#include <map>

#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/widgets/ULayoutBox.h"

namespace Vantorel {

struct BuffData;

class BuffIconGrid final : public engine::Component {
public:
    Lumora::FWidgetTemplate IconTemplate;  ///< a button with a tooltip
    engine::Ref<Lumora::ULayoutBox> layoutParent;

    /// Adds an icon, unless the buff has one already. Its tooltip explains the buff with the level that it had at this call.
    void AddIcon(const BuffData& buff);
    void RemoveIcon(const BuffData& buff);
    /// Null if the buff has no icon.
    Lumora::UButton* GetIcon(const BuffData& buff) const;
    void Clear();

    void OnCreated() override;
    FIELDS(IconTemplate)

private:
    /// Makes the icons smaller the more there are: the two columns must end above the pipes at the field's sides.
    void Tighten();

    std::map<int, engine::Ref<Lumora::UButton>> allIcons_;  ///< by the buff's id
};

}  // namespace Vantorel
