// Shows a text, with or without markup (see TextMarkup.h), in lines or in columns.
//
//     text.SetText("#Icon_Coin 250 #L(shop)Open the shop#L");
//
// `Text` is translated to `RichText`, which the text generator lays out in the rectangle. Each glyph is a quad of the mesh. Icons and
// underlines are child widgets that lie over the letters. They are placed in the same frame, once all meshes are built.
//
// Names that other players have chosen may contain markup. Show them with `SupportRichText` off; within a longer text use `Escape`.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/text/TextGenerator.h"
#include "ui/core/FontData.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/TextMarkup.h"
#include "ui/drawables/UBaseText.h"

namespace Lumora {

class FPointerEventData;
class UEmoji;
class USimpleRect;

class UText : public UBaseText {
public:
    // --- Words ---
    const std::string& Text() const override { return text_; }
    void SetText(const std::string& text) override;
    /// Returns a text with its markup escaped, so that it is shown as written when it becomes part of a text with markup.
    static std::string Escape(std::string_view text);
    /// Replaces the variable with the name `id` in the text, such as "{ count = 5 }", by `value`. Works only once, because the variable is gone then.
    /// A "$" in `value` has to be written as "$$".
    void SetTemplate(const std::string& id, const std::string& value);
    /// Splits a long text into pages of `rows` rows each, as wide as the widget. `wordWrap`: also inserts a line break wherever a row is wrapped.
    std::vector<std::string> PageText(const std::string& source, int rows, bool wordWrap) const;
    /// Splits a long text into pages. `rows` has the number of rows for each page. If the text needs more pages, `keepRow` decides: if true, each of
    /// them has as many rows as the last number in `rows`; if false, the rest of the text becomes one long page. `wordWrap`: also inserts a line
    /// break wherever a row is wrapped.
    std::vector<std::string> PageText(const std::string& source, const std::vector<int>& rows, bool keepRow, bool wordWrap) const;

    // --- Letters ---
    const FontData& GetFontData() const { return fontData_; }
    engine::Font* Font() const { return fontData_.font.Get(); }
    void SetFont(engine::Font* font);
    int FontSize() const override { return fontData_.fontSize; }
    void SetFontSize(int size) override { Set(fontData_.fontSize, size); }
    /// Returns the font size with which the letters are drawn. With `ResizeTextForBestFit`, the layout chooses this size.
    int ShownFontSize() const { return generator_.FontSize() > 0 ? generator_.FontSize() : FontSize(); }
    engine::FontStyle FontStyle() const { return fontData_.fontStyle; }
    void SetFontStyle(engine::FontStyle style) { Set(fontData_.fontStyle, style); }
    float LineSpacing() const { return fontData_.lineSpacing; }
    void SetLineSpacing(float spacing) { Set(fontData_.lineSpacing, spacing); }
    engine::TextAnchor Alignment() const { return fontData_.alignment; }
    void SetAlignment(engine::TextAnchor anchor) { Set(fontData_.alignment, anchor); }
    bool AlignByGeometry() const { return fontData_.alignByGeometry; }
    void SetAlignByGeometry(bool isOn) { Set(fontData_.alignByGeometry, isOn); }
    engine::HorizontalOverflow HorizontalOverflow() const { return fontData_.horizontalOverflow; }
    void SetHorizontalOverflow(engine::HorizontalOverflow overflow) { Set(fontData_.horizontalOverflow, overflow); }
    engine::VerticalOverflow VerticalOverflow() const { return fontData_.verticalOverflow; }
    void SetVerticalOverflow(engine::VerticalOverflow overflow) { Set(fontData_.verticalOverflow, overflow); }
    bool ResizeTextForBestFit() const { return fontData_.bestFit; }
    void SetResizeTextForBestFit(bool isOn) { Set(fontData_.bestFit, isOn); }
    int ResizeTextMinSize() const { return fontData_.minSize; }
    void SetResizeTextMinSize(int size) { Set(fontData_.minSize, size); }
    int ResizeTextMaxSize() const { return fontData_.maxSize; }
    void SetResizeTextMaxSize(int size) { Set(fontData_.maxSize, size); }
    void ApplyStyle() override;
    static Vector2 GetTextAnchorPivot(engine::TextAnchor anchor);

    // --- Markup. Except for `SupportRichText` and the theme, changes of these settings take effect only when the text is next changed ---
    bool SupportRichText() const override { return fontData_.richText; }
    void SetSupportRichText(bool isSupported) override;
    /// Returns the text that the text generator lays out. If `SupportRichText`, this is `Text` with its markup translated to the generator's tags;
    /// otherwise the plain text, shortened to fit if `AutoOmitText`.
    const std::u16string& RichText() const { return richText_; }
    void SetRichText(std::u16string text);
    const FRichTextTheme& RichTextTheme() const;
    void SetRichTextTheme(const FRichTextTheme& theme);
    const std::string& RichTextThemeName() const { return richTextThemeName_; }
    void SetRichTextThemeName(const std::string& name);
    /// True: if the text contains a variable, such as "{ count = 5 }", only the value "5" is shown. The name is there for `SetTemplate`, which
    /// replaces the variable.
    bool EnabledVarText() const { return enabledVarText_; }
    void SetEnabledVarText(bool isOn) { Set(enabledVarText_, isOn); }
    /// Cuts off a text that is wider than the widget, and ends it in dots (`UIConfig::defaultOmitText`). No effect while `SupportRichText` is on.
    bool AutoOmitText() const { return autoOmitText_; }
    void SetAutoOmitText(bool isOn) { Set(autoOmitText_, isOn); }
    bool UseEmojiToText() const { return useEmojiToText_; }  ///< shows emoji and icons as words, if the configuration has words for them
    void SetUseEmojiToText(bool isOn) { Set(useEmojiToText_, isOn); }
    bool UseDefaultEmojiText() const { return useDefaultEmojiText_; }
    void SetUseDefaultEmojiText(bool isOn) { Set(useDefaultEmojiText_, isOn); }
    bool EnabledHyperline() const { return enabledHyperline_; }  ///< links are underlined
    void SetEnabledHyperline(bool isOn) { Set(enabledHyperline_, isOn); }

    // --- Columns in place of lines ---
    bool EnabledVertical() const { return enabledVertical_; }
    void SetEnabledVertical(bool isOn) { Set(enabledVertical_, isOn); }
    bool FlipVertical() const { return flipVertical_; }  ///< with `EnabledVertical`: the columns run from right to left
    void SetFlipVertical(bool isOn) { Set(flipVertical_, isOn); }
    float VerticalSpacing() const { return verticalSpacing_; }
    void SetVerticalSpacing(float spacing) { Set(verticalSpacing_, spacing); }

    // --- Links ---
    /// Set by the application. Called when the player taps a link of any text, with the text widget, the link's action and the link's words.
    static engine::Callback<UBaseText&, const std::string&, const std::string&> onHyperlinkClick;
    bool EnabledHyperlink() const override { return enabledHyperlink_; }
    void SetEnabledHyperlink(bool isEnabled) override;
    bool onlyRaycastHyperlink = false;  ///< touches hit only the text's links; elsewhere, they hit the widgets behind the text
    /// Returns the link under a pointer; null if there is none.
    const FHyperlinkInfo* CheckHyperlinkClick(const FPointerEventData& event) const;
    const std::vector<FHyperlinkInfo>& GetAllHyperlinkInfo() const { return links_; }
    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    // --- Size ---
    float GetPreferredWidth(float crossSize) override;
    float GetPreferredHeight(float crossSize) override;
    /// Resizes the widget to fit its text whenever the text changes: the width if `AdaptiveWidth` is on, the height if `AdaptiveHeight` is on.
    bool SelfAdaptive() const { return selfAdaptive_; }
    void SetSelfAdaptive(bool isOn);

    // --- Layout, for text fields and effects ---
    /// The text generator works in pixels. Returns how many of them make up one unit of the widget.
    float PixelsPerUnit() const;
    engine::TextGenerator& CachedTextGenerator() { return generator_; }
    engine::TextSettings GetGenerationSettings(Vector2 extents) const;
    bool isRebuildComplete = false;  ///< the text generator has laid out the current text

    /// A visible letter of the text, or the placeholder of an icon. The rectangles are in the widget's units, relative to its pivot.
    struct FLetter {
        int unit = 0;  ///< position of the letter in `RichText`, in UTF-16 units, tags included
        int line = 0;  ///< index of the letter's line; with `EnabledVertical`, of its column
        int quad = -1;  ///< index of the letter's quad in the mesh; -1 for placeholders
        engine::Rect ink;  ///< the rectangle around the visible glyph, in the widget's units from its pivot
        engine::Rect box;  ///< the part of its line that the letter takes up
    };
    /// Returns the letters of the mesh that was built last, line by line.
    std::vector<FLetter>& Letters() { return letters_; }
    /// Moves a letter in the mesh, for effects. The letter's shadows move along, and so do icons, underlines and links at this place.
    void MoveLetter(VertexHelper& mesh, FLetter& letter, Vector2 way) const;

    void SetVerticesDirty() override;
    engine::Texture* MainTexture() const override;

    FIELDS_AND(UBaseText, text_, hasWords_, fontData_, richTextThemeName_, enabledVarText_, autoOmitText_, useEmojiToText_, useDefaultEmojiText_,
               enabledHyperline_, enabledVertical_, flipVertical_, verticalSpacing_, enabledHyperlink_, onlyRaycastHyperlink, selfAdaptive_,
               emojiPool_, linePool_)

protected:
    void OnInit() override;
    void OnQuickShow() override;
    void OnQuickHide() override;
    void OnDefaultShow() override;
    void OnDefaultHide() override;
    void OnLayoutSizeChanged() override;
    void OnPopulateMesh(VertexHelper& toFill) override;

private:
    friend class RichTextMgr;

    template <class V>
    void Set(V& field, std::type_identity_t<V> value) {
        if (SetProperty(field, value)) SetVerticesDirty();
    }
    static void FollowGlyphs(bool isFollowing);

    // --- UText.cpp ---
    void UpdateRichText();
    void InterpretText(std::u16string_view source);
    std::u16string InterpretOmitText(std::u16string_view source) const;
    void OmitAnew();
    const std::u16string& WholeText() const { return isOmitted_ ? wholeText_ : richText_; }
    float LongestColumn() const;
    void Resizing();
    void OnGlyphsMoved(bool isSizeKept);
    void AddRows(VertexHelper& toFill, float unit, Vector2 offset);
    void AddColumns(VertexHelper& toFill, float unit, Vector2 offset);
    void AddLetter(VertexHelper& toFill, const engine::TextQuad& quad, const engine::Rect& ink, const engine::Rect& box);

    // --- UTextParts.cpp: what lies over the letters ---
    void RequestParts();
    void PlaceParts();
    void PlaceEmoji(const FEmojiInfo& info);
    void PlaceLine(const FUnderlineInfo& info);
    /// Returns where a part of the text is shown, one rectangle for each line. The part reaches from the index `first` in `RichText` up to, but not
    /// including, the index `end`. `part`: which rectangle of each letter counts.
    std::vector<engine::Rect> BoundsOf(int first, int end, engine::Rect FLetter::* part = &FLetter::box) const;
    UEmoji& TakeEmoji(const std::string& id, bool isGray);
    USimpleRect& TakeLine();
    template <class T>
    T& Take(std::vector<Ref<T>>& pool, size_t& taken, const char* name, Vector2 pivot);
    void ListenForLinks();
    void OnHyperLink(FPointerEventData& event);
    const FHyperlinkInfo* LinkAt(Vector2 screenPoint, const engine::Camera* camera) const;

    std::string text_;
    /// True once the text has been looked up by its text id. Copies of the widget then keep the text instead of looking it up again, because its
    /// parameters aren't copied.
    bool hasWords_ = false;
    FontData fontData_;
    std::string richTextThemeName_ = "NONE";
    const FRichTextTheme* richTextTheme_ = nullptr;  ///< the theme in use; null: the one with the name `richTextThemeName_`
    bool enabledVarText_ = false, autoOmitText_ = false, useEmojiToText_ = false, useDefaultEmojiText_ = false, enabledHyperline_ = true;
    bool enabledVertical_ = false, flipVertical_ = false;
    float verticalSpacing_ = 1;
    bool enabledHyperlink_ = false, selfAdaptive_ = false;

    std::u16string richText_;
    std::vector<FEmojiInfo> emoji_;
    std::vector<FUnderlineInfo> lines_;
    std::vector<FHyperlinkInfo> links_;
    std::u16string wholeText_;  ///< the text as it was before `AutoOmitText` cut it off
    bool isOmitted_ = false;
    /// Width and scale for which `AutoOmitText` has cut the text off. When they change, the text is cut off anew.
    float omittedWidth_ = 0, omittedScale_ = 0;
    FontData omittedFont_;

    engine::TextGenerator generator_;
    std::vector<FLetter> letters_;
    int quadCount_ = 0;  ///< number of quads in the mesh, without the copies that shadows add
    bool isWidthDirty_ = true, isHeightDirty_ = true;
    float preferredWidth_ = 0, preferredHeight_ = 0, heightCrossSize_ = 0;
    bool haveGlyphsMoved_ = false;  ///< the font's glyphs have changed while the text was hidden, so the mesh must be rebuilt when it is shown
    bool isResizing_ = false;

    std::vector<Ref<UEmoji>> emojiPool_;
    std::vector<Ref<USimpleRect>> linePool_;
    size_t emojiTaken_ = 0, linesTaken_ = 0;
};

}  // namespace Lumora
