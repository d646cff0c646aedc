#include "ui/controls/ValueFormat.h"

#include "engine/base/Log.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

std::string ValueFormat::Fill(const UWidget& owner, const std::vector<engine::TextArgument>& values) const {
    std::string filled;
    if (engine::TryFormat(text, values, filled)) return filled;
    if (broken_ != text) engine::LogWarningAt(&owner, "the format \"{}\" is invalid", text);
    broken_ = text;
    return engine::TryFormat("{0}", values, filled) ? filled : "";
}

void ValueFormat::ReportMistake(size_t valueCount, const ICheckedWidget::Report& report) const {
    std::string filled;
    if (!engine::TryFormat(text, std::vector<engine::TextArgument>(valueCount, int64_t(1)), filled))
        report("formatText", "expected a text with gaps such as {0} or {0:D2}, found \"" + text + "\"");
}

}  // namespace Lumora
