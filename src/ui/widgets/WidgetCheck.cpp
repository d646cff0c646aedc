#include "ui/widgets/WidgetCheck.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"
#include "ui/controls/UContent.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/widgets/AttrCtrl.h"
#include "ui/widgets/FCallback.h"
#include "ui/widgets/URaycastableWidget.h"

namespace Lumora {

namespace {

class Checker {
public:
    Checker(UWidget& widget, const std::string& file) : widget_(widget), file_(file) {}

    void Run() {
        if (!widget_.GetRectTransform()) Report("", "its object needs a \"rect\"");  // without it the game would crash when it draws the widget
        if (auto* component = dynamic_cast<UComponent*>(&widget_)) CheckControllers(*component);
        if (dynamic_cast<UContent*>(&widget_) && widget_.Visibility() != EVisibility::HitTestInvisible) CheckTouches();
        const CT_Active& active = widget_.ActiveCtrl();
        if (const FController* controller = Find(active.controllerName, "activeCtrl.controllerName"))
            if (uint64_t{active.selectPages.selectID} >> controller->PageCount())
                Report("activeCtrl.selectPages", fmt::format("the controller has only {} pages", controller->PageCount()));
        for (size_t i = 0; i < widget_.AttrCtrls().size(); ++i) CheckValues(*widget_.AttrCtrls()[i], fmt::format("attrCtrls[{}]", i));
        for (size_t i = 0; i < widget_.CallbackEvents().size(); ++i)
            CheckMethod(widget_.CallbackEvents()[i]->staticMethod, fmt::format("callbackEvents[{}].staticMethod", i));
        for (const engine::Field& field : widget_.Class().fields()->Fields()) {
            const void* value = field.In(widget_.Class().address(widget_));
            if (field.type->kind == engine::FieldKind::Text) CheckName(engine::TextType::Value(value), field.name);
            if (field.type == &engine::FieldTypeOf<FControllerName>()) Find(*static_cast<const FControllerName*>(value), field.name);
        }
        if (const auto* first = widget_.GetObject().Get<UWidget>(); first != &widget_)
            Report("", fmt::format("needs an object of its own: it doesn't work beside the {}", first->Class().name));
        if (const auto* checked = dynamic_cast<const ICheckedWidget*>(&widget_))
            checked->FindMistakes([this](const std::string& field, const std::string& problem) { Report(field, problem); });
    }

private:
    void Report(const std::string& field, const std::string& problem) const {
        engine::LogError("{}: {}: {}{}{}: {}", file_, widget_.GetObject().Path(), widget_.Class().name, field.empty() ? "" : ".", field, problem);
    }

    void CheckControllers(UComponent& component) const {
        for (size_t i = 0; i < component.GetControllers().size(); ++i) {
            const FController& controller = *component.GetControllers()[i];
            std::string field = fmt::format("controllerList[{}]", i);
            if (controller.PageCount() > FSelectedPages::MAX_PAGES)
                Report(field, fmt::format("expected at most {} pages, found {}", FSelectedPages::MAX_PAGES, controller.PageCount()));
            if (controller.PageCount() > 0 && controller.defaultPageIndex >= controller.PageCount())
                Report(field + ".defaultPageIndex",
                       fmt::format("there is no page {}; the pages are 0 to {}", controller.defaultPageIndex, controller.PageCount() - 1));
            for (size_t act = 0; act < controller.ActEvents().size(); ++act) {
                const FActEvent& event = *controller.ActEvents()[act];
                if (event.enabledMethod) CheckMethod(event.method, fmt::format("{}.actEvents[{}].method", field, act));
                if (event.enabledReverseMethod) CheckMethod(event.reverseMethod, fmt::format("{}.actEvents[{}].reverseMethod", field, act));
            }
        }
    }

    /// A control has no area of its own: it receives the touches that hit a widget inside it.
    void CheckTouches() const {
        const auto parts = widget_.GetObject().GetAllInChildren<URaycastableWidget>(engine::Inactive::Included);
        if (std::ranges::none_of(parts, [](const UWidget* part) { return part->Visibility() == EVisibility::Visible; }))
            Report("", "can't be touched: add a child with the template \"ui/touch\", or set visibility to \"HitTestInvisible\"");
    }

    /// Checks a text field that names something, such as a sound, a controller or a text style, and reports a name that doesn't exist.
    void CheckName(const std::string& name, const std::string& field) const {
        if (Utils::IsEmpty(name)) return;
        const char* missing = nullptr;
        if (field.ends_with("ControllerName")) Find({name}, field);
        else if (field.ends_with("SoundUrl") && !engine::FileExists(engine::FileRoot::Content, "sounds/" + name + ".json")) missing = "sound";
        else if (field == "titlePath" && name != Defines::NAME_TITLE && !widget_.GetObject().FindChild(name)) missing = "child";
        else if (field == "styleName" && !UIConfig::Instance().TryGetTextStyle(name)) missing = "style";
        else if (field == "richTextThemeName" && UIConfig::Instance().GetRichTextTheme(name).id != name) missing = "theme";
        else if (field == "renderModelUrl" && !engine::HasAsset(typeid(engine::Template), name)) missing = "template";
        else if (field == "templateKey" && !UIConfig::Instance().TryGetRedDotInfo(name)) missing = "badge";
        if (missing) Report(field, fmt::format("there is no {} \"{}\"", missing, name));
    }

    void CheckMethod(const FStaticMethod& method, const std::string& field) const {
        if (std::string mistake = method.FindMistake(); !mistake.empty()) Report(field, mistake);
    }

    void CheckValues(const AttrCtrl& values, const std::string& field) const {
        const FController* controller = Find(values.controllerName, field + ".controllerName");
        int pages = static_cast<int>(std::max(values.paginatedBaseData.size(), values.paginatedObjectData.size()));
        if (controller && pages > controller->PageCount())
            Report(field, fmt::format("has values for {} pages, but the controller has only {}", pages, controller->PageCount()));
        for (size_t page = 0; page < values.paginatedBaseData.size(); ++page)
            if (std::string mistake = values.FindMistake(widget_, static_cast<int>(page)); !mistake.empty())
                Report(fmt::format("{}.paginatedBaseData[{}]", field, page), mistake);
    }

    /// Finds the controller that the widget follows, and reports a name that doesn't exist. Null if the field names none, or if the component
    /// that has the controller belongs to another template.
    const FController* Find(const FControllerName& name, const std::string& field) const {
        const engine::Object* parent = widget_.GetObject().Parent();
        auto* component = parent ? parent->GetInParents<UComponent>(engine::Inactive::Included) : nullptr;
        if (name.IsNone() || !component) return nullptr;
        const FController* controller = component->GetController(name.controllerName);
        if (!controller) Report(field, fmt::format("{} has no controller \"{}\"", component->GetObject().Path(), name.controllerName));
        return controller;
    }

    UWidget& widget_;
    const std::string& file_;
};

void CheckTemplates() {
    engine::AssetRef<UIConfig> config = engine::Load<UIConfig>("Lumora/Config/UIConfig");
    if (!config) return;
    UIConfig::SetConfig(config);
    engine::ForEachTemplate(&CheckWidgets);
    if (!FTextPool::Clashes().empty())
        engine::LogError("these texts have the same hash, so the interface takes one for the other. Change one of each pair:\n{}",
                         FTextPool::Clashes());
}

AT_START = engine::RegisterContentCheck("interface", CheckTemplates, engine::CheckTime::Last);

}  // namespace

void CheckWidgets(const engine::Object& tree, const std::string& file) {
    for (UWidget* widget : tree.GetAllInChildren<UWidget>(engine::Inactive::Included)) Checker(*widget, file).Run();
}

}  // namespace Lumora
