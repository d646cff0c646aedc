// The part of `UText` for icons, lines and links, which lie over the letters.
#include <algorithm>

#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/IndexedSet.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/drawables/RichTextMgr.h"
#include "ui/drawables/UEmoji.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

using engine::Rect;

engine::Callback<UBaseText&, const std::string&, const std::string&> UText::onHyperlinkClick;

// --- When the parts are placed -------------------------------------------------------------------------------------

namespace {
IndexedSet<Ref<UText>> rebuildQueue;
}  // namespace

void RichTextMgr::RegisterForRichTextRebuild(UText& text) {
    static const engine::Callback<> perform = &RichTextMgr::PerformUpdate;
    auto& afterGraphics = CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::TextParts);
    if (rebuildQueue.IsEmpty()) {
        afterGraphics.Remove(perform);
        afterGraphics.Add(perform);
    }
    rebuildQueue.AddUnique(&text);
}

void RichTextMgr::PerformUpdate() {
    auto queue = std::exchange(rebuildQueue, {});
    for (const Ref<UText>& text : queue.Items())
        if (text) engine::Guarded(text.Get(), "placing what lies over a text", [&] { text->PlaceParts(); });
    if (!queue.IsEmpty()) CanvasUpdateMgr::ClipAgain();
}

void UText::RequestParts() {
    bool hasParts = !emoji_.empty() || !lines_.empty() || !links_.empty() || !emojiPool_.empty() || !linePool_.empty();
    if (hasParts) RichTextMgr::RegisterForRichTextRebuild(*this);
}

// --- Where the parts are placed ------------------------------------------------------------------------------------

std::vector<Rect> UText::BoundsOf(int first, int end, Rect FLetter::* part) const {
    std::vector<Rect> bounds;
    int line = -1;
    auto letter = std::lower_bound(letters_.begin(), letters_.end(), first, [](const FLetter& l, int unit) { return l.unit < unit; });
    for (; letter != letters_.end() && letter->unit < end; ++letter) {
        const Rect& box = (*letter).*part;
        if (letter->line != std::exchange(line, letter->line)) {
            bounds.push_back(box);
            continue;
        }
        Rect& all = bounds.back();
        float right = std::max(all.Right(), box.Right()), top = std::max(all.Top(), box.Top());
        all.x = std::min(all.x, box.x);
        all.y = std::min(all.y, box.y);
        all.width = right - all.x;
        all.height = top - all.y;
    }
    return bounds;
}

void UText::PlaceParts() {
    emojiTaken_ = linesTaken_ = 0;
    for (FHyperlinkInfo& link : links_) link.bounds = BoundsOf(link.first, link.end);
    if (IsActiveAndEnabled()) {
        for (const FEmojiInfo& emoji : emoji_) PlaceEmoji(emoji);
        for (const FUnderlineInfo& info : lines_) PlaceLine(info);
    }

    auto endUnused = [isRich = SupportRichText()](auto& pool, size_t taken) {
        for (size_t i = taken; i < pool.size(); ++i)
            if (pool[i] && isRich) pool[i]->SetVisibility(EVisibility::Collapsed);
            else if (pool[i]) pool[i]->DestroySafely();
        if (!isRich) pool.clear();
    };
    endUnused(emojiPool_, emojiTaken_);
    endUnused(linePool_, linesTaken_);
}

void UText::PlaceEmoji(const FEmojiInfo& info) {
    const UIConfig& config = UIConfig::Instance();
    const FEmojiData* data = info.isIcon ? config.TryGetIconData(info.id) : config.TryGetEmojiData(info.id);
    auto letter = std::lower_bound(letters_.begin(), letters_.end(), info.unit, [](const FLetter& l, int unit) { return l.unit < unit; });
    if (!data || letter == letters_.end() || letter->unit != info.unit) return;  // the layout has cut it off
    // Its placeholder has the size of the letters around it.
    const Rect& place = letter->ink;
    bool isAbsolute = data->AbsoluteSize();
    Vector2 size = isAbsolute ? data->size * data->scale : Vector2(place.width, place.height * data->scale);
    Vector2 offset = data->offsetRatio * (isAbsolute ? static_cast<float>(ShownFontSize()) : place.height);
    UEmoji& emoji = TakeEmoji(info.id, info.grayed);
    emoji.SetSizeDelta(size);
    emoji.SetAnchoredPosition({place.x + size.x / 2 + offset.x, place.y + size.y / 2 - offset.y});
}

void UText::PlaceLine(const FUnderlineInfo& info) {
    const UIConfig& config = UIConfig::Instance();
    auto fontSize = static_cast<float>(ShownFontSize());
    const FEmojiData* icon = info.type == ELineType::Icon ? config.TryGetIconData(info.data) : nullptr;
    if (info.type == ELineType::Icon && !icon) return;
    const std::vector<Rect> inks = BoundsOf(info.first, info.end, &FLetter::ink);
    auto ink = inks.begin();
    for (Rect place : BoundsOf(info.first, info.end)) {
        const Rect& letters = *ink++;
        if (icon) {
            UEmoji& emoji = TakeEmoji(icon->id, false);
            emoji.SetPreserveAspect(false);
            std::string id = icon->id;
            std::transform(id.begin(), id.end(), id.begin(), [](unsigned char c) { return std::tolower(c); });
            bool keepsSize = id.find("note") != std::string::npos;
            Vector2 ownSize = icon->AbsoluteSize() ? icon->size : Vector2(icon->aspectRatio, 1) * fontSize;
            emoji.SetSizeDelta((keepsSize ? ownSize : place.Size()) * icon->scale);
            emoji.SetAnchoredPosition(place.Center() + Vector2(icon->offsetRatio.x, -icon->offsetRatio.y) * fontSize);
            continue;
        }
        // An underline runs along the lower side of the letters, in columns along their right side.
        const float lineHeight = enabledVertical_ ? place.width : place.height;
        float thickness = lineHeight, indentation = config.markIndentation, below = 0;
        if (info.type == ELineType::Underline) {
            thickness *= config.underlineHeight;
            indentation = config.underlineIndentation;
            below = thickness * config.underlineOffset;
        } else if (info.type == ELineType::Strikeline) {
            thickness *= config.strikelineHeight;
            indentation = config.strikelineIndentation;
            below = -(lineHeight - thickness) / 2;
            // Beside larger letters, the middle of the line lies too high to strike these letters through.
            const bool isTooHigh = !enabledVertical_ && place.Center().y > letters.y + letters.height * 0.75f;
            if (isTooHigh) below = place.y - letters.Center().y + thickness / 2;
        }
        indentation *= fontSize;
        if (enabledVertical_) place = {place.Right() + below - thickness, place.y + indentation, thickness, place.height - 2 * indentation};
        else place = {place.x + indentation, place.y - below, place.width - 2 * indentation, thickness};
        USimpleRect& line = TakeLine();
        line.SetColor(info.color ? *info.color : GetColor().WithAlpha(1));
        line.SetSizeDelta(place.Size());
        line.SetAnchoredPosition({place.x, place.y});
    }
}

// --- Pools of widgets for icons and lines --------------------------------------------------------------------------

template <class T>
T& UText::Take(std::vector<Ref<T>>& pool, size_t& taken, const char* name, Vector2 pivot) {
    std::erase_if(pool, [](const Ref<T>& widget) { return !widget; });
    if (taken == pool.size()) {
        T& made = Utils::CreateUIObject(name, &GetObject()).template Add<T>();
        made.TryInit();
        if (Utils::onInstantiateWidget) Utils::onInstantiateWidget(made);
        pool.emplace_back(&made);
    }
    T& widget = *pool[taken++];
    engine::RectTransform& rect = *widget.GetRectTransform();
    Vector2 anchor = GetRectTransform()->Pivot();
    rect.SetPivot(pivot);
    rect.SetAnchors(anchor, anchor);
    widget.SetVisibility(EVisibility::HitTestInvisible);
    return widget;
}

UEmoji& UText::TakeEmoji(const std::string& id, bool isGray) {
    UEmoji& emoji = Take(emojiPool_, emojiTaken_, "Emoji", {0.5f, 0.5f});
    emoji.SetEmojiUrl(id);
    emoji.SetGrayed(isGray);
    emoji.SetPreserveAspect(true);
    return emoji;
}

USimpleRect& UText::TakeLine() { return Take(linePool_, linesTaken_, "Line", {0, 0}); }

// --- Links ---------------------------------------------------------------------------------------------------------

void UText::SetEnabledHyperlink(bool isEnabled) {
    if (SetProperty(enabledHyperlink_, isEnabled)) ListenForLinks();
}

void UText::ListenForLinks() {
    if (enabledHyperlink_) ClickEventListener::Get(GetObject()).onClick = {this, &UText::OnHyperLink};
    else if (HasStarted()) ClickEventListener::Remove(GetObject());
}

const FHyperlinkInfo* UText::LinkAt(Vector2 screenPoint, const engine::Camera* camera) const {
    Vector2 local;
    if (!GetRectTransform()->ScreenToLocal(screenPoint, camera, local)) return nullptr;
    for (const FHyperlinkInfo& link : links_)
        for (const Rect& bounds : link.bounds)
            if (bounds.Contains(local)) return &link;
    return nullptr;
}

const FHyperlinkInfo* UText::CheckHyperlinkClick(const FPointerEventData& event) const { return LinkAt(event.Position(), event.PressEventCamera()); }

void UText::OnHyperLink(FPointerEventData& event) {
    const FHyperlinkInfo* link = enabledHyperlink_ ? CheckHyperlinkClick(event) : nullptr;
    if (!link) return;
    FHyperlinkInfo tapped = *link;  // a copy, because the callback may change the text
    onHyperlinkClick(*this, tapped.action, tapped.text);
}

bool UText::Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    if (!UBaseText::Raycast(screenPoint, eventCamera)) return false;
    return !SupportRichText() || !onlyRaycastHyperlink || LinkAt(screenPoint, eventCamera);
}

}  // namespace Lumora
