// The text with gaps in which a control shows its values, such as "{0:0} / {2:0}".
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

    /// A broken one shows the plain first value, and warns once.
    std::string Fill(const UWidget& owner, const std::vector<engine::TextArgument>& values) const;

    /// Unless so many numbers can be put into it.
    void ReportMistake(size_t valueCount, const ICheckedWidget::Report& report) const;

private:
    mutable std::string broken_;  ///< the one that was warned of
};

}  // namespace Lumora
