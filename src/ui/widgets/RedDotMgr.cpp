#include "ui/widgets/RedDotMgr.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/Statics.h"
#include "engine/base/Text.h"
#include "ui/controls/UComponent.h"
#include "ui/core/ListPool.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/widgets/IRedDot.h"

using engine::Ref;

namespace Lumora {

FAction<const std::string&, const std::string&, UComponent*> RedDotMgr::onRenderRedDot;

namespace {

std::map<std::string, std::vector<Ref<UWidget>>, std::less<>> widgets;    // the widgets that follow each node, by its key
std::map<std::string, std::vector<Ref<UComponent>>, std::less<>> markers;  // the pool: unused badges, by their key in `redDotInfo`

void Tell(UWidget& widget, bool isShown) {
    Ref<UWidget> present = &widget;
    dynamic_cast<IRedDot&>(widget).SetRedDot(isShown);
    if (!isShown || !present) return;
    auto& redDot = dynamic_cast<IRedDot&>(*present);
    RedDotMgr::onRenderRedDot.Invoke(redDot.RedKey(), redDot.TemplateKey(), redDot.RedDot());
}

/// A node of the tree: one segment of a path.
class FRedDot {
public:
    FRedDot(std::string key, FRedDot* parent) : key(std::move(key)), parent_(parent) {}

    const std::string key;
    bool IsShown() const { return isShown_; }

    FRedDot& GetChild(const std::string& name) {
        for (const auto& child : children_)
            if (child->key == name) return *child;
        return *children_.emplace_back(std::make_unique<FRedDot>(name, this));
    }
    /// Shows or hides the badge as the game asks. Does nothing if the node has children, because it then follows those.
    void Set(bool isShown) {
        if (children_.empty()) Change(isShown);
    }
    const FRedDot* Find(std::string_view wanted) const {
        if (key == wanted) return this;
        for (const auto& child : children_)
            if (const FRedDot* found = child->Find(wanted)) return found;
        return nullptr;
    }

private:
    void Change(bool isShown) {
        if (isShown_ == isShown) return;
        isShown_ = isShown;
        if (parent_) parent_->FollowChildren();
        auto found = widgets.find(key);
        if (found == widgets.end()) return;
        auto present = ListPool<Ref<UWidget>>::Get();
        *present = found->second;
        for (const Ref<UWidget>& widget : present)
            if (widget) Tell(*widget, isShown_);  // the current state, because a listener may have changed the badge again
    }
    void FollowChildren() {
        Change(std::any_of(children_.begin(), children_.end(), [](const auto& child) { return child->isShown_; }));
    }

    FRedDot* parent_;
    bool isShown_ = false;
    std::vector<std::unique_ptr<FRedDot>> children_;
};
std::vector<std::unique_ptr<FRedDot>> roots;  // nodes are never removed

AT_START = engine::RegisterReset([] {
    widgets.clear();
    markers.clear();
    roots.clear();
    RedDotMgr::onRenderRedDot.ClearListener();
});

}  // namespace

// --- The tree ------------------------------------------------------------------------------------------------------------

void RedDotMgr::SetRedDot(bool isShown, const std::vector<std::string>& path) {
    if (path.empty()) return;
    auto root = std::find_if(roots.begin(), roots.end(), [&](const auto& known) { return known->key == path[0]; });
    if (root == roots.end()) {
        if (!isShown) return;
        root = roots.insert(roots.end(), std::make_unique<FRedDot>(path[0], nullptr));
    }
    FRedDot* node = root->get();
    for (size_t i = 1; i < path.size(); ++i) node = &node->GetChild(path[i]);
    node->Set(isShown);
}

void RedDotMgr::LuaSetRedDot(bool isShown, std::string_view path) { SetRedDot(isShown, engine::Split(path, '/')); }

bool RedDotMgr::GetRedDotIsShown(std::string_view key) {
    for (const auto& root : roots)
        if (const FRedDot* found = root->Find(key)) return found->IsShown();
    return false;
}

void RedDotMgr::RegisterWidgetForRedDot(UWidget* widget, const std::string& key) {
    if (!dynamic_cast<IRedDot*>(widget)) return;
    std::vector<Ref<UWidget>>& followers = widgets[key];
    if (std::find(followers.begin(), followers.end(), widget) == followers.end()) followers.emplace_back(widget);
    Tell(*widget, GetRedDotIsShown(key));
}

void RedDotMgr::UnRegisterWidgetForRedDot(UWidget* widget, const std::string& key) {
    auto followers = widgets.find(key);
    if (followers == widgets.end()) return;
    std::erase(followers->second, Ref<UWidget>(widget));
    if (followers->second.empty()) widgets.erase(followers);
}

// --- Badges --------------------------------------------------------------------------------------------------------------

UComponent* RedDotMgr::TryGetFromPool(std::string_view key, engine::Object* parent, const FRedDotData* customData) {
    const FRedDotInfo* info = UIConfig::Instance().TryGetRedDotInfo(key);
    if (!info) return nullptr;
    UComponent* marker = nullptr;
    std::vector<Ref<UComponent>>& free = markers[std::string(key)];
    while (!marker && !free.empty()) {
        marker = free.back().Get();
        free.pop_back();
    }
    if (!marker) marker = Utils::InstantiateWidget<UComponent>(info->prefab, parent);
    if (marker) SetRedDotTrans(*marker, parent, customData ? *customData : info->data);
    return marker;
}

void RedDotMgr::SetToPool(std::string_view key, UComponent* redDot) {
    if (!redDot || !UIConfig::Instance().TryGetRedDotInfo(key)) return;
    ExtensionMethod::SetUIParent(redDot->GetObject(), &PoolMgr::Pool());
    markers[std::string(key)].emplace_back(redDot);
    static const engine::Callback<> clear = &ClearPool;
    PoolMgr::Register(clear);
}

void RedDotMgr::SetRedDotTrans(UComponent& redDot, engine::Object* parent, const FRedDotData& info) {
    // A badge can't fill its parent: `Fill` stands for left, or top.
    int column = info.horizontalAlignment == EHorizontalAlignment::Fill ? 0 : static_cast<int>(info.horizontalAlignment);
    int row = info.verticalAlignment == EVerticalAlignment::Fill ? 0 : static_cast<int>(info.verticalAlignment);
    engine::Vector2 place{static_cast<float>(column) * 0.5f, 1 - static_cast<float>(row) * 0.5f};
    ExtensionMethod::SetUIParent(redDot.GetObject(), parent);
    engine::RectTransform* rect = redDot.GetRectTransform();
    if (!rect) return;
    rect->SetAnchors(place, place);
    rect->SetPivot(place);
    rect->SetAnchoredPosition(info.offset);
}

void RedDotMgr::ClearPool() {
    for (const auto& [key, free] : std::exchange(markers, {}))
        for (const Ref<UComponent>& marker : free)
            if (marker) marker->DestroySafely();
}

}  // namespace Lumora
