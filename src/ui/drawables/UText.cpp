#include "ui/drawables/UText.h"

#include <cmath>
#include <utility>

#include "engine/base/Regex.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/UIConfig.h"
#include "ui/core/VertexHelper.h"
#include "ui/drawables/TextRuler.h"
#include "ui/drawables/UEmoji.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/widgets/AttrCtrl.h"

namespace Lumora {

using engine::Rect;
using engine::TextGenerator;
using engine::TextQuad;
using engine::TextSettings;
using engine::ToUtf16;
using engine::ToUtf8;

REGISTER_COMPONENT(UText)

namespace {

/// All enabled texts. They are rebuilt when the glyph texture has changed, or the scale of their canvas.
std::vector<UText*> shownTexts;

Vector2 SizeOf(const TextQuad& quad) { return {quad.places[2].x - quad.places[3].x, quad.places[0].y - quad.places[3].y}; }

/// Finds the positions of the glyphs in a column. The text generator has laid the column out as a line: the distance from the line's beginning
/// becomes the distance from the top. Glyphs that are higher than wide need more room than in the line.
class ColumnPen {
public:
    explicit ColumnPen(float spacing) : spacing_(spacing) {}

    /// Returns the upper edge of the next glyph.
    float TopOf(const TextQuad& quad, int line) {
        if (std::exchange(line_, line) != line) extra_ = 0;
        const Vector2 size = SizeOf(quad);
        const float top = -quad.places[3].x - extra_ - std::max(0.0f, size.x - size.y) / 2;
        extra_ += std::max(0.0f, size.y - size.x) + spacing_;
        return top;
    }

private:
    float spacing_, extra_ = 0;
    int line_ = -1;
};

}  // namespace

// --- Words ---------------------------------------------------------------------------------------------------------

void UText::SetText(const std::string& text) {
    if (!SetProperty(text_, text)) return;
    UpdateRichText();
    SetVerticesDirty();
}

std::string UText::Escape(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        escaped += c;
        if (c == '#') escaped += '#';
        if (c == '<') escaped += "\u2060";
    }
    return escaped;
}

void UText::SetTemplate(const std::string& id, const std::string& value) {
    engine::Regex pattern(u"\\{\\s*" + ToUtf16(id) + u"\\s*=\\s*([^\\s{}]+)\\s*\\}");
    SetText(ToUtf8(pattern.Replace(ToUtf16(text_), ToUtf16(value))));
}

void UText::SetSupportRichText(bool isSupported) {
    if (!SetProperty(fontData_.richText, isSupported)) return;
    UpdateRichText();
    SetVerticesDirty();
}

const FRichTextTheme& UText::RichTextTheme() const {
    return richTextTheme_ ? *richTextTheme_ : UIConfig::Instance().GetRichTextTheme(richTextThemeName_);
}

void UText::SetRichTextTheme(const FRichTextTheme& theme) {
    if (&RichTextTheme() == &theme) return;
    richTextTheme_ = &theme;
    UpdateRichText();
    SetVerticesDirty();
}

void UText::SetRichTextThemeName(const std::string& name) {
    richTextTheme_ = &RichTextTheme();  // the theme of the old name
    if (SetProperty(richTextThemeName_, name)) SetRichTextTheme(UIConfig::Instance().GetRichTextTheme(name));
}

void UText::SetRichText(std::u16string text) {
    richText_ = std::move(text);
    isOmitted_ = false;
    emoji_.clear();
    lines_.clear();
    links_.clear();
}

void UText::UpdateRichText() {
    std::u16string source = ToUtf16(text_);
    if (enabledVarText_) {
        static const engine::Regex pattern(u"\\{\\s*([^\\s{}=]+)\\s*=\\s*([^\\s{}]+)\\s*\\}");
        source = pattern.Replace(source, u"$2");
    }
    if (UIConfig::Instance().autoUseNonStopSpace) std::replace(source.begin(), source.end(), u' ', u'\u00A0');
    if (SupportRichText()) {
        InterpretText(source);
        return;
    }
    SetRichText(source);
    isOmitted_ = autoOmitText_;
    if (!isOmitted_) return;
    wholeText_ = std::move(source);
    omittedWidth_ = -1;
    OmitAnew();
}

void UText::InterpretText(std::u16string_view source) {
    FInterpretedText read = InterpretMarkup(source, {RichTextTheme(), useEmojiToText_, useDefaultEmojiText_, enabledHyperline_});
    SetRichText(std::move(read.text));
    emoji_ = std::move(read.emoji);
    lines_ = std::move(read.lines);
    links_ = std::move(read.links);
}

/// Cuts the text off again if the width, the scale or the font has changed since it was last done.
void UText::OmitAnew() {
    float width = RectSize().x, scale = PixelsPerUnit();
    if (!isOmitted_ || (width == omittedWidth_ && scale == omittedScale_ && fontData_ == omittedFont_)) return;
    omittedWidth_ = width;
    omittedScale_ = scale;
    omittedFont_ = fontData_;
    richText_ = InterpretOmitText(wholeText_);
}

std::u16string UText::InterpretOmitText(std::u16string_view source) const {
    std::u16string dots = ToUtf16(UIConfig::Instance().defaultOmitText);
    if (!Font() || dots.empty()) return std::u16string(source);
    TextRuler ruler(*this), dotsRuler(*this);
    for (char16_t dot : dots) dotsRuler.Add(dot);
    size_t kept = 0;  // number of UTF-16 units that fit into the line together with the dots
    for (size_t i = 0, length = 0; i < source.size(); i += length) {
        char32_t character = engine::CharacterAt(source, i, length);
        if (character == U'\n' || character == U'\r') ruler.Restart();
        else ruler.Add(character);
        if (ruler.IsTooLong()) return std::u16string(source.substr(0, kept)) + dots;
        if (ruler.Way() + dotsRuler.Way() <= ruler.Width()) kept = i + length;
    }
    return std::u16string(source);
}

// --- Letters -------------------------------------------------------------------------------------------------------

void UText::SetFont(engine::Font* font) {
    if (fontData_.font == font) return;
    fontData_.font = font;
    SetAllDirty(true, false);
}

void UText::ApplyStyle() {
    const FTextStyle* style = UIConfig::HasInstance() ? UIConfig::Instance().TryGetTextStyle(StyleName()) : nullptr;
    const FTextStyle::FData* data = style ? style->TryGetData() : nullptr;
    if (!data) return;
    if (style->controller.enableFont) SetFont(data->font.Get());
    if (style->controller.enableFontSize) {
        SetFontSize(data->fontSize);
        SetResizeTextForBestFit(false);
    }
    if (style->controller.enableColor) SetColor(data->color);
    if (style->controller.enableLineSpacing) SetLineSpacing(data->lineSpacing);
    // The current page (state) of an `FController` may have other values than the style.
    for (const auto& values : AttrCtrls())
        if (values->classType == EAttrCtrlType::CT_Font || values->classType == EAttrCtrlType::CT_FontSize ||
            (values->classType == EAttrCtrlType::CT_Color && style->controller.enableColor))
            values->Refresh(*this);
}

engine::Vector2 UText::GetTextAnchorPivot(engine::TextAnchor anchor) {
    int place = static_cast<int>(anchor);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

// --- Size ----------------------------------------------------------------------------------------------------------

float UText::PixelsPerUnit() const {
    const engine::Canvas* canvas = GetCanvas();
    if (!canvas) return 1;
    int fixed = Font() ? Font()->FixedSize() : 0;
    if (fixed > 0) return FontSize() > 0 ? static_cast<float>(fixed) / static_cast<float>(FontSize()) : 1;
    return canvas->ScaleFactor();
}

TextSettings UText::GetGenerationSettings(Vector2 extents) const {
    TextSettings settings;
    settings.font = fontData_.font;
    settings.color = GetColor();
    bool hasAnySize = Font() && Font()->FixedSize() == 0;
    settings.fontSize = hasAnySize ? fontData_.fontSize : 0;
    settings.minSize = hasAnySize ? fontData_.minSize : 0;
    settings.maxSize = hasAnySize ? fontData_.maxSize : 0;
    settings.bestFit = fontData_.bestFit;
    settings.fontStyle = fontData_.fontStyle;
    settings.lineSpacing = fontData_.lineSpacing;
    settings.hasKerning = !enabledVertical_;
    settings.isRich = fontData_.richText;
    if (settings.isRich) settings.colorNames = RichTextTheme().ColorNames();
    settings.anchor = fontData_.alignment;
    settings.alignByGeometry = fontData_.alignByGeometry;
    settings.horizontalOverflow = fontData_.horizontalOverflow;
    settings.verticalOverflow = fontData_.verticalOverflow;
    settings.scale = PixelsPerUnit();
    settings.extents = extents;
    settings.pivot = GetRectTransform()->Pivot();
    return settings;
}

float UText::GetPreferredWidth(float) {
    if (!std::exchange(isWidthDirty_, false)) return preferredWidth_;
    if (text_.empty()) return preferredWidth_ = 0;
    // The columns are laid out as lines, so their total width is the height of these lines.
    return preferredWidth_ = (enabledVertical_ ? TextGenerator::PreferredHeight(WholeText(), GetGenerationSettings({GetTargetHeight(-1), 0}))
                                               : TextGenerator::PreferredWidth(WholeText(), GetGenerationSettings({}))) /
                             PixelsPerUnit();
}

float UText::GetPreferredHeight(float crossSize) {
    if (crossSize < 0) crossSize = RectSize().x;
    if (!std::exchange(isHeightDirty_, false) && crossSize == heightCrossSize_) return preferredHeight_;
    heightCrossSize_ = crossSize;
    if (enabledVertical_) return preferredHeight_ = LongestColumn();
    return preferredHeight_ =
               text_.empty() ? 0 : TextGenerator::PreferredHeight(WholeText(), GetGenerationSettings({crossSize, 0})) / PixelsPerUnit();
}

/// Returns the height of the longest column, if only the line breaks in the text itself begin new columns.
float UText::LongestColumn() const {
    TextSettings settings = GetGenerationSettings({});
    settings.anchor = engine::TextAnchor::UpperLeft;
    settings.pivot = {};
    settings.horizontalOverflow = engine::HorizontalOverflow::Overflow;
    settings.generateOutOfBounds = true;
    settings.bestFit = false;
    TextGenerator rows;
    rows.Generate(WholeText(), settings);
    ColumnPen pen(verticalSpacing_ * PixelsPerUnit());
    float lowest = 0;
    for (const TextQuad& quad : rows.Quads())
        lowest = std::min(lowest, pen.TopOf(quad, rows.Characters()[static_cast<size_t>(quad.unit)].line) - SizeOf(quad).y);
    return -lowest / PixelsPerUnit();
}

void UText::SetSelfAdaptive(bool isOn) {
    if (SetProperty(selfAdaptive_, isOn)) Resizing();
}

void UText::Resizing() {
    if (!selfAdaptive_ || isResizing_) return;
    isResizing_ = true;
    if (float width = GetTargetWidth(-1); !engine::Approximately(width, RectSize().x)) SetSizeX(width);
    if (float height = GetTargetHeight(-1); !engine::Approximately(height, RectSize().y)) SetSizeY(height);
    isResizing_ = false;
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UText::OnInit() {
    UBaseText::OnInit();
    if (std::exchange(hasWords_, true)) ApplyStyle();
    else RefreshLocalization();
    ListenForLinks();
}

void UText::OnDefaultShow() {
    if (!HasStarted() && richText_.empty()) UpdateRichText();
    UBaseText::OnDefaultShow();
    if (shownTexts.empty()) FollowGlyphs(true);
    AddSelfToList(shownTexts);
}

void UText::OnDefaultHide() {
    UBaseText::OnDefaultHide();
    RemoveSelfFromList(shownTexts);
    if (shownTexts.empty()) FollowGlyphs(false);
}

void UText::OnQuickShow() {
    UBaseText::OnQuickShow();
    RequestParts();
    if (std::exchange(haveGlyphsMoved_, false)) SetAllDirty();
}

void UText::OnQuickHide() {
    UBaseText::OnQuickHide();
    RequestParts();  // hides the icons and lines, too
}

void UText::OnLayoutSizeChanged() {
    Resizing();
    UBaseText::OnLayoutSizeChanged();
}

void UText::SetVerticesDirty() {
    UBaseText::SetVerticesDirty();
    isWidthDirty_ = isHeightDirty_ = true;
    if (!SupportsRebuild()) return;
    isRebuildComplete = false;
    Resizing();
}

// --- Mesh ----------------------------------------------------------------------------------------------------------

engine::Texture* UText::MainTexture() const { return Font() ? &engine::Font::GlyphTexture() : UBaseText::MainTexture(); }

void UText::OnPopulateMesh(VertexHelper& toFill) {
    toFill.Clear();
    letters_.clear();
    isRebuildComplete = true;
    OmitAnew();
    TextSettings settings = GetGenerationSettings(RectSize());
    if (enabledVertical_) {  // columns are laid out as lines, so width and height are swapped
        settings.extents = {settings.extents.y, settings.extents.x};
        settings.pivot = {1 - settings.pivot.y, flipVertical_ ? settings.pivot.x : 1 - settings.pivot.x};
    }
    generator_.Generate(richText_, settings);
    float unit = 1 / PixelsPerUnit();
    Vector2 offset;
    if (!generator_.Quads().empty()) {
        Vector2 first = generator_.Quads()[0].places[0] * unit;
        offset = PixelAdjustPoint(first) - first;
    }
    if (enabledVertical_) AddColumns(toFill, unit, offset);
    else AddRows(toFill, unit, offset);
    quadCount_ = toFill.CurrentVertCount() / 4;
    RequestParts();
}

void UText::AddLetter(VertexHelper& toFill, const TextQuad& quad, const Rect& ink, const Rect& box) {
    FLetter letter{quad.unit, generator_.Characters()[static_cast<size_t>(quad.unit)].line, -1, ink, box};
    if (!quad.IsPlaceholder()) {
        int first = toFill.CurrentVertCount();
        letter.quad = first / 4;
        // The quad of an italic glyph is slanted: its upper corners are moved to the side.
        float lean = (quad.places[0].x - quad.places[3].x) / (quad.places[0].y - quad.places[3].y) * ink.height;
        const Vector2 places[] = {{ink.x + lean, ink.Top()}, {ink.Right() + lean, ink.Top()}, {ink.Right(), ink.y}, {ink.x, ink.y}};
        for (size_t i = 0; i < 4; ++i) toFill.AddVert(places[i], quad.color, {quad.uvs[i].x, quad.uvs[i].y, 0, 0});
        toFill.AddTriangle(first, first + 1, first + 2);
        toFill.AddTriangle(first + 2, first + 3, first);
    }
    letters_.push_back(letter);
}

void UText::AddRows(VertexHelper& toFill, float unit, Vector2 offset) {
    for (const TextQuad& quad : generator_.Quads()) {
        const engine::TextCharacter& character = generator_.Characters()[static_cast<size_t>(quad.unit)];
        const engine::TextLine& line = generator_.Lines()[static_cast<size_t>(character.line)];
        float height = line.height - line.leading;
        Vector2 low = quad.places[3] * unit + offset, size = Vector2(quad.places[2].x - quad.places[3].x, quad.places[0].y - quad.places[3].y) * unit;
        AddLetter(toFill, quad, {low.x, low.y, size.x, size.y},
                  {character.x * unit + offset.x, (line.top - height) * unit + offset.y, character.advance * unit, height * unit});
    }
}

/// Each line becomes a column, with upright glyphs from top to bottom.
void UText::AddColumns(VertexHelper& toFill, float unit, Vector2 offset) {
    ColumnPen pen(verticalSpacing_ / unit);
    for (const TextQuad& quad : generator_.Quads()) {
        const int column = generator_.Characters()[static_cast<size_t>(quad.unit)].line;
        const engine::TextLine& line = generator_.Lines()[static_cast<size_t>(column)];
        const float middle = (flipVertical_ ? 1.0f : -1.0f) * (line.top - line.height / 2), width = line.height - line.leading;
        const Vector2 size = SizeOf(quad);
        const float top = pen.TopOf(quad, column);
        AddLetter(toFill, quad, {(middle - size.x / 2) * unit + offset.x, (top - size.y) * unit + offset.y, size.x * unit, size.y * unit},
                  {(middle - width / 2) * unit + offset.x, (top - size.y) * unit + offset.y, width * unit, size.y * unit});
    }
}

void UText::MoveLetter(VertexHelper& mesh, FLetter& letter, Vector2 way) const {
    letter.ink.x += way.x, letter.ink.y += way.y;
    letter.box.x += way.x, letter.box.y += way.y;
    if (letter.quad < 0) return;
    std::vector<engine::Vector3>& places = mesh.Streams().positions;
    for (size_t first = static_cast<size_t>(letter.quad) * 4; first + 3 < places.size(); first += static_cast<size_t>(quadCount_) * 4)
        for (size_t i = first; i < first + 4; ++i) places[i] = {places[i].x + way.x, places[i].y + way.y, 0};
}

// --- Changes of the glyphs -----------------------------------------------------------------------------------------

void UText::OnGlyphsMoved(bool isSizeKept) {
    if (IsDeactiveByVisibility()) haveGlyphsMoved_ = true;
    else SetAllDirty(isSizeKept);
}

/// Starts or stops listening for changes of the glyphs, for all enabled texts together.
void UText::FollowGlyphs(bool isFollowing) {
    static const engine::Callback<engine::Font*> onFont = [](engine::Font* font) {
        for (size_t i = shownTexts.size(); i-- > 0;)
            if (shownTexts[i]->Font() == font) shownTexts[i]->OnGlyphsMoved(true);
    };
    // Glyphs are rendered for their size on the screen, in whole pixels. With another scale a text may need slightly more or less room.
    static const engine::Callback<engine::Canvas*> onScale = [](engine::Canvas* canvas) {
        for (size_t i = shownTexts.size(); i-- > 0;)
            if (engine::Canvas* own = shownTexts[i]->GetCanvas(); own && own->Root() == canvas) shownTexts[i]->OnGlyphsMoved(false);
    };
    engine::Font::onTextureRebuilt.Remove(onFont);
    engine::Canvases::onScaleChanged.Remove(onScale);
    if (!isFollowing) return;
    engine::Font::onTextureRebuilt.Add(onFont);
    engine::Canvases::onScaleChanged.Add(onScale);
}

}  // namespace Lumora
