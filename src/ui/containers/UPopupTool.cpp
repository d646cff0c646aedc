#include "ui/containers/UPopupTool.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Time.h"
#include "ui/containers/UList.h"
#include "ui/controls/UComponent.h"
#include "ui/core/AnimMgr.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/ULoader.h"
#include "ui/core/UpdateMgr.h"
#include "ui/core/Utils.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/URayBox.h"

namespace Lumora {

using engine::Canvas;

namespace {
constexpr const char* POPUP_ANIM = "Popup";
}

// --- Places ---

FPopupPlace::FPopupPlace(EDirection side, EHorizontalAlignment horizontal, EVerticalAlignment vertical) {
    bool isUpright = side == EDirection::Up || side == EDirection::Down;
    // Where the popup stands along the side, for each alignment: 0 at the left or lower end, 1 at the right or upper end.
    constexpr float LEVEL[] = {0, 0.5f, 1, 0.5f}, UPRIGHT[] = {1, 0.5f, 0, 0.5f};
    float along = isUpright ? LEVEL[static_cast<int>(horizontal)] : UPRIGHT[static_cast<int>(vertical)];
    bool fills = isUpright ? horizontal == EHorizontalAlignment::Fill : vertical == EVerticalAlignment::Fill;
    float from = fills ? 0 : along, to = fills ? 1 : along;

    float edge = side == EDirection::Up || side == EDirection::Right ? 1.0f : 0.0f;
    float outwards = edge * 2 - 1;
    if (isUpright) anchorMin = {from, edge}, anchorMax = {to, edge}, pivot = {along, 1 - edge}, away = {0, outwards};
    else anchorMin = {edge, from}, anchorMax = {edge, to}, pivot = {1 - edge, along}, away = {outwards, 0};

    switch (side) {
        case EDirection::Up: page = Defines::C_DIRECTION_UP; break;
        case EDirection::Down: page = Defines::C_DIRECTION_DOWN; break;
        case EDirection::Left: page = Defines::C_DIRECTION_LEFT; break;
        case EDirection::Right: page = Defines::C_DIRECTION_RIGHT; break;
    }
}

void UParentPopupTool::SetRect(UComponent& popup) const {
    engine::RectTransform* rect = popup.GetRectTransform();
    if (!widget || !rect) return;
    ExtensionMethod::SetUIParent(popup.GetObject(), &widget->GetObject());
    // The popup of an item is never stretched to the container's size: `Fill` centres it instead.
    auto horizontal = horizontalAlignment == EHorizontalAlignment::Fill ? EHorizontalAlignment::Center : horizontalAlignment;
    auto vertical = verticalAlignment == EVerticalAlignment::Fill ? EVerticalAlignment::Middle : verticalAlignment;
    FPopupPlace place(popupDirection, horizontal, vertical);
    rect->SetPivot(place.pivot);
    rect->SetAnchors(place.anchorMin, place.anchorMax);
    rect->SetAnchoredPosition(offset);
    popup.TryChangePage(Defines::C_DIRECTION, place.page, true);
}

EPopupDirection UPopupTool::ActualDirection() const {
    Vector3 place = widget_->Position(), middle = UWidget::RootPosition();
    if (setting_.popupDirection == EPopupDirection::AutoVertical) return place.y >= middle.y ? EPopupDirection::Down : EPopupDirection::Up;
    if (setting_.popupDirection == EPopupDirection::AutoHorizontal) return place.x > middle.x ? EPopupDirection::Left : EPopupDirection::Right;
    return setting_.popupDirection;
}

void UPopupTool::Place(UComponent& popup) {
    bool isFixed = setting_.popupDirection == EPopupDirection::FixedCenter || setting_.popupDirection == EPopupDirection::FixedFill;
    if (!isFixed && IsPlacedByParent()) return parentPopupTool->SetRect(popup);
    switch (ActualDirection()) {
        case EPopupDirection::Up: return PlaceBeside(popup, EDirection::Up);
        case EPopupDirection::Down: return PlaceBeside(popup, EDirection::Down);
        case EPopupDirection::Left: return PlaceBeside(popup, EDirection::Left);
        case EPopupDirection::Right: return PlaceBeside(popup, EDirection::Right);
        default: break;
    }
    engine::RectTransform* rect = popup.GetRectTransform();
    if (!rect) return;
    if (Canvas* canvas = widget_->ParentCanvas()) ExtensionMethod::SetUIParent(popup.GetObject(), &canvas->GetObject());
    if (setting_.popupDirection == EPopupDirection::FixedFill) {
        ExtensionMethod::AnchorFill(*rect);
    } else {
        rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        rect->SetAnchoredPosition({});
    }
    popup.TryChangePage(Defines::C_DIRECTION, Defines::C_DIRECTION_NONE, true);
}

void UPopupTool::PlaceBeside(UComponent& popup, EDirection side) {
    engine::RectTransform* rect = popup.GetRectTransform();
    if (!rect) return;
    FPopupPlace place(side, setting_.horizontalAlignment, setting_.verticalAlignment);
    bool fills = !(place.anchorMin == place.anchorMax), isUpright = place.away.x == 0;
    Vector2 size = popup.RectSize();
    if (setting_.popupSize > 0) (isUpright ? size.y : size.x) = setting_.popupSize;
    rect->SetPivot(place.pivot);
    rect->SetAnchors(place.anchorMin, place.anchorMax);
    if (fills) rect->SetSizeDelta(isUpright ? Vector2{0, size.y} : Vector2{size.x, 0});
    else rect->SetSize(size);
    rect->SetAnchoredPosition(place.away * static_cast<float>(setting_.padding));
    if (!fills) popup.TryChangePage(Defines::C_DIRECTION, place.page, true);
}

// --- Templates ---

void UPopupTool::Source::Load(UPopupTool& tool, const std::string& newUrl, Callback then) {
    ULoader& loader = ULoader::Instance();
    const std::string id = ULoader::GetLoadingID(tool, name);
    loader.CancelLoading(id);
    isLoading = false;
    if (newUrl == url || newUrl.empty()) {
        if (newUrl != url) loader.UnloadAsset(id, url);
        if (newUrl != url || isDisposable) Take(tool, newUrl, newUrl.empty() ? FWidgetTemplate() : tool.disposableTemplate_);
        if (then) then();
        return;
    }
    isLoading = true;
    loader.LoadAsset<engine::Template>(id, newUrl, [this, &tool, id, newUrl, then](bool success, engine::AssetRef<engine::Template> loaded) {
        isLoading = false;
        if (!url.empty()) ULoader::Instance().UnloadAsset(id, url);
        Take(tool, newUrl, success ? FWidgetTemplate(loaded) : FWidgetTemplate());
        if (then) then();
    });
}

void UPopupTool::Source::Take(UPopupTool& tool, const std::string& newUrl, const FWidgetTemplate& loaded) {
    url = newUrl;
    if (!isDisposable) return tool.SetPopupTemplate(loaded);
    tool.disposableTemplate_ = loaded;
    tool.isDisposableArmed_ = bool(loaded);
}

void UPopupTool::SetPopupTemplate(const FWidgetTemplate& popupTemplate) {
    if (setting_.popupTemplate == popupTemplate) return;
    ClosePopup(true);
    setting_.popupTemplate = popupTemplate;
}

FWidgetTemplate UPopupTool::NextTemplate() {
    isDisposableOpen_ = std::exchange(isDisposableArmed_, false);
    if (isDisposableOpen_) return disposableTemplate_;
    return setting_.popupTemplate ? setting_.popupTemplate : defaultTemplate;
}

// --- Opening ---

UPopupTool::~UPopupTool() {
    for (const Source* source : {&own_, &disposable_}) {
        const std::string id = ULoader::GetLoadingID(*this, source->name);
        ULoader::Instance().CancelLoading(id);
        if (!source->url.empty()) ULoader::Instance().UnloadAsset(id, source->url);
    }
    Clear(true);
}

void UPopupTool::SetOpen(bool isOpen) {
    if (std::exchange(isOpen_, isOpen) != isOpen) onPopup.Invoke(isOpen);
}

void UPopupTool::OpenPopup() {
    const bool isReplacing = isOpen_ && popup_;
    ClosePopup(true);
    if (isOpen_) return;  // a listener has opened the next one
    if (own_.isLoading || disposable_.isLoading || !CreatePopup()) return;
    SetOpen(true);
    if (!isOpen_ || !popup_) return;  // a listener has closed or destroyed it
    if (!isReplacing) Animate("open", 1, nullptr);
    else if (const auto* clip = FindClip("open")) popup_->Anim()->Pose(clip->name, clip->Length());  // a list replaced at each letter would blink
    frameOfOpening_ = engine::Time::Frame();
    UpdateMgr::RegisterForUpdate(this, &UPopupTool::OnFrame);
    onRenderPopup.Invoke(popup_.Get());
}

bool UPopupTool::CreatePopup() {
    UComponent* popup = widget_ ? Utils::InstantiateWidget<UComponent>(NextTemplate(), &widget_->GetObject()) : nullptr;
    if (!popup) return false;
    popup_ = popup;
    popup->SetIgnoreLayoutQuietly(true);

    // Draws the popup above everything that the widget belongs to.
    int ownerOrder = widget_->SortingOrder(), lowest = UIConfig::Instance().popupOrder;
    popup->GetObject().SetLayer(Defines::LAYER_UI);  // cameras choose canvases by the layer of their objects
    Canvas& canvas = popup->GetObject().GetOrAdd<Canvas>();
    engine::SortingLayer layer = canvas.sortingLayer;
    if (const Canvas* root = UWidget::RootCanvas()) layer = root->sortingLayer;
    if (const Canvas* around = widget_->OverrideSortingCanvas()) layer = std::max(layer, around->sortingLayer);  // a panel may have its own layer
    canvas.SortApart(layer, engine::Clamp(std::max(ownerOrder + 1, lowest), 0, Defines::SortingOrderMax));
    popup->GetObject().GetOrAdd<GraphicRaycasterPro>();

    Place(*popup);
    MoveBelowCanvas(*popup, ownerOrder);
    BlockRaycasts(*popup);
    // A popup that covers the whole canvas doesn't fit into the safe area of a screen with a notch, and would be moved off the canvas.
    popup->SetEnabledConstrainToScreen(setting_.enabledConstrainToScreen && setting_.popupDirection != EPopupDirection::FixedFill);
    return true;
}

/// Makes the popup a child of the canvas instead of the widget, so that it doesn't move, scale or fade with the widget.
void UPopupTool::MoveBelowCanvas(UComponent& popup, int ownerOrder) {
    bool stays = IsPlacedByParent() ? parentPopupTool->forceStayHierarchy : setting_.forceStayHierarchy;
    const engine::RectTransform* rect = popup.GetRectTransform();
    Canvas* canvas = widget_->ParentCanvas();
    if (stays || ownerOrder >= Defines::SortingOrderMax || !canvas || !rect || (rect->AnchorMax() - rect->AnchorMin()).SquaredLength() >= 0.0001f)
        return;
    popup.GetObject().SetParent(&canvas->GetObject());
    popup.GetTransform().SetLocalScale({1, 1, 1});  // the press that opens the popup may have shrunk the widget for a moment
    ScreenMgr::onResolutionChanged.Add(this, &UPopupTool::OnResolutionChanged);
}

void UPopupTool::BlockRaycasts(UComponent& popup) {
    if (!(IsPlacedByParent() ? parentPopupTool->blockRaycast : setting_.blockRaycast)) return;
    engine::Object& object = Utils::CreateUIObject("PopupRaycastBlocker", popup.GetObject().Parent());
    URayBox& blocker = object.Add<URayBox>();
    blocker_ = &blocker;
    object.SetSiblingIndex(popup.GetObject().SiblingIndex());
    blocker.SetIgnoreLayoutQuietly(true);
    blocker.SetVisibility(EVisibility::Visible);
    const Canvas& above = *popup.GetObject().Get<Canvas>();
    object.Add<Canvas>().SortApart(above.sortingLayer, above.order);
    object.Add<GraphicRaycasterPro>();
    engine::RectTransform& rect = *blocker.GetRectTransform();
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetSizeDelta(ScreenMgr::CanvasSize() * 2);
    blocker.SetPos(ScreenMgr::CanvasCenter());
}

UList* UPopupTool::ListOf(const UComponent& popup, EGroupType choice, bool cancelSupport) {
    auto* list = popup.GetChild<UList>(Defines::NAME_LIST, 2);
    if (!list) return nullptr;
    list->Selection().groupType = choice;
    list->Selection().cancelSupport = cancelSupport;
    return list;
}

// --- Movement ---

void UPopupTool::Animate(const char* word, float opacity, Callback then) {
    if (TryPlayClip(word, then)) return;
    if (opacity > 0) popup_->SetRenderOpacity(0);
    AnimMgr::Kill(popup_->GetObject(), POPUP_ANIM);
    AnimMgr::DoAlpha(*popup_, POPUP_ANIM, opacity, {UIConfig::Instance().commonFadeDuration, 0, engine::Ease::OutSine}, std::move(then),
                     widget_ && widget_->disableAllTweenEffect);
}

/// Returns the popup's clip for "open" or "close" in its direction; null if it has none.
const engine::ClipPlayer::State* UPopupTool::FindClip(const char* word) const {
    const engine::ClipPlayer* player = popup_->Anim();
    if (!player || !widget_) return nullptr;
    const char* direction = "";
    switch (ActualDirection()) {
        case EPopupDirection::Up: direction = "up"; break;
        case EPopupDirection::Down: direction = "down"; break;
        case EPopupDirection::Left: direction = "left"; break;
        case EPopupDirection::Right: direction = "right"; break;
        case EPopupDirection::FixedCenter: direction = "center"; break;
        case EPopupDirection::FixedFill: direction = "fill"; break;
        default: break;
    }
    const std::string ending = std::string(word) + "_" + direction;
    const auto clip =
        std::find_if(player->clips.begin(), player->clips.end(), [&](const auto& candidate) { return candidate.name.ends_with(ending); });
    return clip == player->clips.end() ? nullptr : &*clip;
}

bool UPopupTool::TryPlayClip(const char* word, Callback then) {
    const engine::ClipPlayer::State* clip = FindClip(word);
    if (!clip) return false;
    AnimMgr::Kill(popup_->GetObject(), POPUP_ANIM);
    ExtensionMethod::PlayAnimationWithSpeed(*popup_->Anim(), clip->name, 1);
    AnimMgr::Scalar(
        popup_->GetObject(), POPUP_ANIM, 0, 1, {clip->Length(), 0, engine::Ease::Linear}, [](float) {}, std::move(then),
        widget_->disableAllTweenEffect);
    return true;
}

// --- Closing ---

void UPopupTool::ClosePopup(bool isForced) {
    if (!isOpen_ && !(isForced && isClosing_)) return;
    isClosing_ = true;  // set first: a listener may open the next popup, which destroys this one only if it is closing
    SetOpen(false);
    if (!isOpen_) Clear(isForced);
}

void UPopupTool::Clear(bool isForced) {
    UpdateMgr::UnRegisterForUpdate(this, &UPopupTool::OnFrame);
    ScreenMgr::onResolutionChanged.Remove(this, &UPopupTool::OnResolutionChanged);
    isDisposableOpen_ = false;
    if (popup_ && !isForced) {
        isClosing_ = true;
        popup_->SetVisibility(EVisibility::HitTestInvisible);  // a popup that closes takes no input
        if (blocker_) blocker_->SetVisibility(EVisibility::HitTestInvisible);
        Animate("close", 0, [self = Ref<UPopupTool>(this)] {
            if (self && self->isClosing_) self->DestroyPopup();
        });
        return;
    }
    if (popup_) AnimMgr::Kill(popup_->GetObject(), POPUP_ANIM);
    DestroyPopup();
}

void UPopupTool::DestroyPopup() {
    isClosing_ = false;
    if (UComponent* popup = std::exchange(popup_, nullptr).Get()) popup->DestroySafely();
    if (URayBox* blocker = std::exchange(blocker_, nullptr).Get()) blocker->DestroySafely();
}

/// Closes the popup if a touch begins outside of it. The touch that has just opened the popup doesn't count, nor does a second one on the same widget
/// that makes it a double click.
void UPopupTool::OnFrame() {
    Vector2 touch;
    const bool closesItself = setting_.enabledAutoClose || isDisposableOpen_;  // nothing else would close a prompt
    if (!isOpen_ || !closesItself || frameOfOpening_ == engine::Time::Frame() || !Utils::IsTouchBegan(touch)) return;
    if (validateTouch && !validateTouch(touch)) return;
    const bool isOwn = setting_.includeSelf || engine::EventSystem::Get().IsSecondHalf(touch);
    if (Utils::TakeTouchBeside(touch, {popup_.Get(), isOwn ? widget_.Get() : nullptr})) ClosePopup(false);
}

}  // namespace Lumora
