// The format in which a control shows its values, such as "{0:0} / {2:0}".
#pragma once

#include <string>
#include <vector>

#include "engine/base/Text.h"
#include "ui/framework/widgets/WidgetCheck.h"

namespace Lumora {

class UWidget;

class ValueFormat {
public:
    explicit ValueFormat(std::string form) : text(std::move(form)) {}

    std::string text;

    /// Puts the values into the format. If it is invalid, returns the first value alone, and warns once.
    std::string Fill(const UWidget& owner, const std::vector<engine::TextArgument>& values) const;

    /// Reports the format if it is invalid for this number of values.
    void ReportMistake(size_t valueCount, const ICheckedWidget::Report& report) const;

private:
    mutable std::string broken_;  ///< the invalid format that was last warned of
};

}  // namespace Lumora
