#include "ui/widgets/AttrCtrl.h"

#include <fmt/core.h>

#include <map>

#include "engine/base/Text.h"
#include "ui/controls/UComponent.h"
#include "ui/widgets/FController.h"

namespace Lumora {

namespace {

constexpr char END_OF_ITEM = '|';

std::map<EAttrCtrlType, std::unique_ptr<CT_Base>>& Kinds() {
    static std::map<EAttrCtrlType, std::unique_ptr<CT_Base>> kinds;
    return kinds;
}

}  // namespace

// --- The value of a page -----------------------------------------------------------------------------------------------

std::string_view PageReader::Next() {
    size_t end = std::min(rest_.find(END_OF_ITEM), rest_.size());
    std::string_view item = rest_.substr(0, end);
    rest_.remove_prefix(std::min(end + 1, rest_.size()));
    return item;
}

void PageReader::Get(int& value) { value = static_cast<int>(engine::ParseInteger(Next()).value_or(0)); }
void PageReader::Get(bool& value) { value = engine::ParseInteger(Next()) == 1; }
void PageReader::Get(float& value) { value = static_cast<float>(engine::ParseReal(Next()).value_or(0)); }
void PageReader::Get(std::string& value) { value = Next(); }
void PageReader::Get(engine::Vector2& value) {
    Get(value.x);
    Get(value.y);
}
void PageReader::Get(engine::Vector3& value) {
    Get(value.x);
    Get(value.y);
    Get(value.z);
}
void PageReader::Get(engine::Color& value) {
    Get(value.r);
    Get(value.g);
    Get(value.b);
    Get(value.a);
}

void PageWriter::Add(const std::string& item, bool isItNumber) {
    (text += item) += END_OF_ITEM;
    isNumber.push_back(isItNumber);
}
void PageWriter::Set(const std::string& value) { Add(value, false); }
void PageWriter::Set(int value) { Add(std::to_string(value), true); }
void PageWriter::Set(bool value) { Add(value ? "1" : "0", true); }
void PageWriter::Set(float value) { Add(engine::ToText(value), true); }
void PageWriter::Set(engine::Vector2 value) {
    Set(value.x);
    Set(value.y);
}
void PageWriter::Set(const engine::Vector3& value) {
    Set(value.x);
    Set(value.y);
    Set(value.z);
}
void PageWriter::Set(const engine::Color& value) {
    Set(value.r);
    Set(value.g);
    Set(value.b);
    Set(value.a);
}

// --- Following pages ---------------------------------------------------------------------------------------------------

bool AttrCtrl::HasValue(int pageIndex) const {
    auto page = static_cast<size_t>(pageIndex);
    if (page < paginatedBaseData.size()) return !paginatedBaseData[page].empty();
    return page < paginatedObjectData.size();
}

bool AttrCtrl::TryInvoke(UWidget& widget, const std::string& controller, const FPage& page, bool isInstant) {
    if (onlyEditor || !(controllerName == controller) || !HasValue(page.pageIndex)) return false;
    Apply(widget, page.pageIndex, isInstant);
    return true;
}

void AttrCtrl::Refresh(UWidget& widget) {
    const FController* controller = onlyEditor ? nullptr : FController::Around(widget, controllerName.controllerName);
    if (controller && controller->CurrentPage().IsValid() && HasValue(controller->CurrentPage().pageIndex))
        Apply(widget, controller->CurrentPage().pageIndex, true);
}

void AttrCtrl::Apply(UWidget& widget, int pageIndex, bool isInstant) {
    auto page = static_cast<size_t>(pageIndex);
    PageReader value(page < paginatedBaseData.size() ? std::string_view(paginatedBaseData[page]) : std::string_view(),
                     page < paginatedObjectData.size() ? &paginatedObjectData[page] : nullptr);
    if (CT_Base* kind = AttrCtrlLibrary::Get(classType)) kind->Invoke(widget, *this, value, isInstant);
}

void AttrCtrl::Record(UWidget& widget, int pageIndex) {
    PageWriter value;
    if (CT_Base* kind = AttrCtrlLibrary::Get(classType)) kind->SetData(widget, value);
    auto store = [page = static_cast<size_t>(pageIndex)](auto& pages, auto recorded) {
        if (pages.size() <= page) pages.resize(page + 1);
        pages[page] = std::move(recorded);
    };
    if (!value.text.empty()) store(paginatedBaseData, std::move(value.text));
    if (value.object) store(paginatedObjectData, std::move(value.object));
}

std::string AttrCtrl::FindMistake(UWidget& widget, int pageIndex) const {
    CT_Base* kind = AttrCtrlLibrary::Get(classType);
    PageWriter own;  // the widget's present value shows which items a value has
    if (kind) kind->SetData(widget, own);
    if (!kind || (own.isNumber.empty() && paginatedObjectData.empty()))
        return fmt::format("a {} has no {} that pages can change", widget.Class().name, engine::NameOf(classType));

    const std::string& text = paginatedBaseData[static_cast<size_t>(pageIndex)];
    if (text.empty()) return "";
    if (text.back() != END_OF_ITEM) return fmt::format("expected \"|\" behind each value, also the last one, found \"{}\"", text);
    std::vector<std::string> items = engine::Split(text, END_OF_ITEM);
    items.pop_back();
    if (items.size() != own.isNumber.size())
        return fmt::format("expected {} values for {}, found {} in \"{}\"", own.isNumber.size(), engine::NameOf(classType), items.size(), text);
    for (size_t i = 0; i < items.size(); ++i)
        if (own.isNumber[i] && !engine::ParseReal(items[i])) return fmt::format("expected a number, found \"{}\" in \"{}\"", items[i], text);
    return "";
}

CT_Base* AttrCtrlLibrary::Get(EAttrCtrlType type) {
    auto found = Kinds().find(type);
    return found == Kinds().end() ? nullptr : found->second.get();
}

bool AttrCtrlLibrary::Register(EAttrCtrlType type, std::unique_ptr<CT_Base> kind) { return Kinds().emplace(type, std::move(kind)).second; }

}  // namespace Lumora
