// The format in which a control shows its values. With "{0:0} / {2:0}", a progress bar shows "30 / 100": {0} is its value, {2} the maximum, and ":0"
// leaves out decimals. Each control says at its `formatText` what the numbers in braces stand for.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Text.h"
#include "ui/widgets/WidgetCheck.h"

namespace Lumora {

class UWidget;

class ValueFormat {
public:
    explicit ValueFormat(std::string form) : text(std::move(form)) {}

    std::string text;

    /// Returns the format's text with the values filled in. If the format is invalid, returns only the first value, and logs a warning once.
    std::string Fill(const UWidget& owner, const std::vector<engine::TextArgument>& values) const;

    /// Reports a mistake if the format is invalid. `valueCount`: how many values the control fills in.
    void ReportMistake(size_t valueCount, const ICheckedWidget::Report& report) const;

private:
    mutable std::string broken_;  ///< the invalid format that the last warning was about, so that it isn't repeated
};

}  // namespace Lumora
