// A text: words, the framework's markup (see TextMarkup.h), or both in a column.
//
//     text.SetText("#Icon_Coin 250 #L(shop)Open the shop#L");
//
// What is written becomes `RichText`, which the text generator lays out in the rectangle. Each glyph is a quad of the mesh. Icons, lines and
// links lie over it: widgets below this one, placed right after the graphics of the frame were built.
//
// Names that other players have chosen may hold markup. Alone they are shown with markup off, within a sentence they go through `Escape`.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/text/TextGenerator.h"
#include "ui/framework/core/FontData.h"
#include "ui/framework/core/SetPropertyUtility.h"
#include "ui/framework/drawables/TextMarkup.h"
#include "ui/framework/drawables/UBaseText.h"

namespace Lumora {

class FPointerEventData;
class UEmoji;
class USimpleRect;

class UText : public UBaseText {
public:
    // --- Words ---
    const std::string& Text() const override { return text_; }
    void SetText(const std::string& text) override;
    /// The same text without any markup in it, to be put into one that has some.
    static std::string Escape(std::string_view text);
    /// Puts a value into the place of "{ id = old value }".
    void SetTemplate(const std::string& id, const std::string& value);
    /// Splits a long text into such that fill the rectangle's width with so many rows each. With `wordWrap` rows end in line breaks.
    std::vector<std::string> PageText(const std::string& source, int rows, bool wordWrap) const;
    /// The same with a number of rows for each page. Behind them, `keepRow` goes on with the last; otherwise all the rest is one more.
    std::vector<std::string> PageText(const std::string& source, const std::vector<int>& rows, bool keepRow, bool wordWrap) const;

    // --- Letters ---
    const FontData& GetFontData() const { return fontData_; }
    engine::Font* Font() const { return fontData_.font.Get(); }
    void SetFont(engine::Font* font);
    int FontSize() const override { return fontData_.fontSize; }
    void SetFontSize(int size) override { Set(fontData_.fontSize, size); }
    /// The one that its letters have: with a best fit, what the layout has found.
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

    // --- Markup. These count from the next words on, but for the first ---
    bool SupportRichText() const override { return fontData_.richText; }
    void SetSupportRichText(bool isSupported) override;
    const std::u16string& RichText() const { return richText_; }  ///< what is laid out
    void SetRichText(std::u16string text);
    const FRichTextTheme& RichTextTheme() const;
    void SetRichTextTheme(const FRichTextTheme& theme);
    const std::string& RichTextThemeName() const { return richTextThemeName_; }
    void SetRichTextThemeName(const std::string& name);
    bool EnabledVarText() const { return enabledVarText_; }  ///< "{ id = value }" shows its value
    void SetEnabledVarText(bool isOn) { Set(enabledVarText_, isOn); }
    bool AutoOmitText() const { return autoOmitText_; }  ///< without markup: what is too long for one line ends in dots
    void SetAutoOmitText(bool isOn) { Set(autoOmitText_, isOn); }
    bool UseEmojiToText() const { return useEmojiToText_; }  ///< words in place of pictures
    void SetUseEmojiToText(bool isOn) { Set(useEmojiToText_, isOn); }
    bool UseDefaultEmojiText() const { return useDefaultEmojiText_; }
    void SetUseDefaultEmojiText(bool isOn) { Set(useDefaultEmojiText_, isOn); }
    bool EnabledHyperline() const { return enabledHyperline_; }  ///< links are underlined
    void SetEnabledHyperline(bool isOn) { Set(enabledHyperline_, isOn); }

    // --- Columns in place of lines ---
    bool EnabledVertical() const { return enabledVertical_; }
    void SetEnabledVertical(bool isOn) { Set(enabledVertical_, isOn); }
    bool FlipVertical() const { return flipVertical_; }  ///< the first column is the rightmost
    void SetFlipVertical(bool isOn) { Set(flipVertical_, isOn); }
    float VerticalSpacing() const { return verticalSpacing_; }
    void SetVerticalSpacing(float spacing) { Set(verticalSpacing_, spacing); }

    // --- Links ---
    /// The one receiver of all taps on links.
    static engine::Callback<UBaseText&, const std::string&, const std::string&> onHyperlinkClick;  ///< text, action, words
    bool EnabledHyperlink() const override { return enabledHyperlink_; }
    void SetEnabledHyperlink(bool isEnabled) override;
    bool onlyRaycastHyperlink = false;  ///< touches beside links go to what lies behind
    /// The link under a pointer; null when there is none.
    const FHyperlinkInfo* CheckHyperlinkClick(const FPointerEventData& event) const;
    const std::vector<FHyperlinkInfo>& GetAllHyperlinkInfo() const { return links_; }
    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    // --- Size ---
    float GetPreferredWidth(float crossSize) override;
    float GetPreferredHeight(float crossSize) override;
    bool SelfAdaptive() const { return selfAdaptive_; }  ///< its rectangle follows its words
    void SetSelfAdaptive(bool isOn);

    // --- Layout, for text fields and effects ---
    /// How many pixels of the generator make one unit.
    float PixelsPerUnit() const;
    engine::TextGenerator& CachedTextGenerator() { return generator_; }
    engine::TextSettings GetGenerationSettings(Vector2 extents) const;
    bool isRebuildComplete = false;  ///< the generator holds what is shown

    /// A letter or placeholder that shows. In units, from the pivot.
    struct FLetter {
        int unit = 0;   ///< of `RichText`
        int line = 0;   ///< or column
        int quad = -1;  ///< of the mesh; -1 for placeholders
        engine::Rect ink;
        engine::Rect box;  ///< its share of the line
    };
    /// Of the mesh that was built last, line by line.
    std::vector<FLetter>& Letters() { return letters_; }
    /// How effects move a letter: icons, lines and links go with it, and the copies that shadows have made of it.
    void MoveLetter(VertexHelper& mesh, FLetter& letter, Vector2 way) const;

    void SetVerticesDirty() override;
    engine::Texture* MainTexture() const override;

    FIELDS_AND(UBaseText, text_, fontData_, richTextThemeName_, enabledVarText_, autoOmitText_, useEmojiToText_, useDefaultEmojiText_,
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
    void PlaceLine(const FUnderlineInfo& info, float lineHeight);
    /// What a span covers, one rectangle for each line in which it has letters.
    std::vector<engine::Rect> BoundsOf(int first, int end) const;
    UEmoji& TakeEmoji(const std::string& id, bool isGray);
    USimpleRect& TakeLine();
    template <class T>
    T& Take(std::vector<Ref<T>>& pool, size_t& taken, const char* name, Vector2 pivot);
    void ListenForLinks();
    void OnHyperLink(FPointerEventData& event);
    const FHyperlinkInfo* LinkAt(Vector2 screenPoint, const engine::Camera* camera) const;

    std::string text_;
    FontData fontData_;
    std::string richTextThemeName_ = "NONE";
    const FRichTextTheme* richTextTheme_ = nullptr;  ///< null: not looked up yet
    bool enabledVarText_ = false, autoOmitText_ = false, useEmojiToText_ = false, useDefaultEmojiText_ = false, enabledHyperline_ = true;
    bool enabledVertical_ = false, flipVertical_ = false;
    float verticalSpacing_ = 1;
    bool enabledHyperlink_ = false, selfAdaptive_ = false;

    std::u16string richText_;
    std::vector<FEmojiInfo> emoji_;
    std::vector<FUnderlineInfo> lines_;
    std::vector<FHyperlinkInfo> links_;
    /// What dots were put for, and the width and letters that they were measured with.
    std::u16string wholeText_;
    bool isOmitted_ = false;
    float omittedWidth_ = 0, omittedScale_ = 0;
    FontData omittedFont_;

    engine::TextGenerator generator_;
    std::vector<FLetter> letters_;
    int quadCount_ = 0;  ///< of the mesh, without copies
    bool isWidthDirty_ = true, isHeightDirty_ = true;
    float preferredWidth_ = 0, preferredHeight_ = 0, heightCrossSize_ = 0;
    bool haveGlyphsMoved_ = false;  ///< while its visibility hid it
    bool isResizing_ = false;

    std::vector<Ref<UEmoji>> emojiPool_;
    std::vector<Ref<USimpleRect>> linePool_;
    size_t emojiTaken_ = 0, linesTaken_ = 0;
};

}  // namespace Lumora
