// The buffs of the run, an icon each, on both sides of the field. A tap tells what it does.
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

    /// One for each buff. It tells of the record that it was made with.
    void AddIcon(const BuffData& buff);
    void RemoveIcon(const BuffData& buff);
    /// Null when there is none.
    Lumora::UButton* GetIcon(const BuffData& buff) const;
    void Clear();

    void OnCreated() override;
    FIELDS(IconTemplate)

private:
    /// The columns end above the pipes at the field's sides: the more icons, the smaller they are.
    void Tighten();

    std::map<int, engine::Ref<Lumora::UButton>> allIcons_;  ///< by the buff's id
};

}  // namespace Vantorel
