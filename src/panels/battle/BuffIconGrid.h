// The icons of the buffs that the player has picked in this battle, on both sides of the field. A tap on an icon explains the buff.
#pragma once

#include <map>

#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

struct BuffData;

class BuffIconGrid final : public engine::Component {
public:
    Lumora::FWidgetTemplate IconTemplate;  ///< template of the icons: a button with a tooltip
    engine::Ref<Lumora::ULayoutBox> layoutParent;

    /// Adds an icon for a buff, unless the buff has one already. The icon's tooltip explains the buff.
    void AddIcon(const BuffData& buff);
    void RemoveIcon(const BuffData& buff);
    /// Returns the icon of a buff. Null if the buff has none.
    Lumora::UButton* GetIcon(const BuffData& buff) const;
    void Clear();

    void OnCreated() override;
    FIELDS(IconTemplate)

private:
    /// Makes the icons smaller the more there are, so that their two columns end above the portals in the walls of the field.
    void Tighten();

    std::map<int, engine::Ref<Lumora::UButton>> allIcons_;  ///< the icons by the ids of their buffs
};

}  // namespace Vantorel
