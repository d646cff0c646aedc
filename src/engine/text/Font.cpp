#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_GLYPH_H
#include <hb-ft.h>

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "engine/base/Characters.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/base/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/system/Files.h"
#include "engine/text/GlyphsAhead.h"
#include "engine/text/MarkedLetters.h"

namespace engine {

Signal<Font*> Font::onTextureRebuilt;

struct Font::Face {
    std::string file;  // the library reads from it for as long as the face lives
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;  // for kerning, of which FreeType reads only the table that old fonts have
    ~Face() {
        hb_font_destroy(shaper);
        FT_Done_Face(face);
    }
};

namespace {

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

struct GlyphKey {
    int32_t font;
    char32_t character;
    int size, edge;  // the edge in 64ths
    bool operator==(const GlyphKey&) const = default;
};
struct GlyphKeyHash {
    size_t operator()(const GlyphKey& key) const {
        uint64_t low = static_cast<uint64_t>(key.character) << 32 | static_cast<uint32_t>(key.size << 12 ^ key.edge);
        return std::hash<uint64_t>()(low * 0x9E3779B97F4A7C15u + static_cast<uint32_t>(key.font));
    }
};

/// The texture for glyphs. They stand in rows, each as high as its highest glyph.
struct GlyphAtlas {
    AssetRef<Texture> texture;
    std::unique_ptr<Texture> own;
    std::unordered_map<GlyphKey, Glyph, GlyphKeyHash> glyphs;
    Vector2Int low, high;  // the area for glyphs, in pixels from the texture's upper left corner
    int x = 0, y = 0, rowHeight = 0;
    bool isFull = false;   // a glyph found no room: the atlas is emptied before the next frame
    bool isFresh = false;  // it was emptied for this frame: a glyph that finds no room even so is an error

    void Begin() {
        Vector2Int place, size;
        if (Texture* shared = GlyphPage(place, size)) {
            texture = shared;
        } else {
            size = {1024, 1024};
            own = std::make_unique<Texture>(size);
            texture = own.get();
        }
        low = place;
        high = place + size;
        Empty();
    }
    void Empty() {
        glyphs.clear();
        x = low.x + 1;
        y = low.y + 1;
        rowHeight = 0;
    }
    bool CanHold(int width, int height) const { return low.x + width + 2 <= high.x && low.y + height + 2 <= high.y; }
    /// Puts a glyph into the next free place; returns false if there is none. `framed` has a frame of transparent pixels, which neighbours share, and
    /// which overwrites what was there before the atlas was emptied.
    bool Place(const Image& framed, Rect& uv) {
        const int glyphWidth = framed.width - 2, glyphHeight = framed.height - 2;
        if (x + glyphWidth + 1 > high.x) x = low.x + 1, y += rowHeight + 1, rowHeight = 0;
        if (y + glyphHeight + 1 > high.y) return false;
        texture->Write({x - 1, y - 1}, framed);
        float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
        uv = {static_cast<float>(x) / width, 1 - static_cast<float>(y + glyphHeight) / height, static_cast<float>(glyphWidth) / width,
              static_cast<float>(glyphHeight) / height};
        x += glyphWidth + 1;
        rowHeight = std::max(rowHeight, glyphHeight);
        return true;
    }
};
std::unique_ptr<GlyphAtlas> atlas;
int glyphsVersion = 1;
std::vector<Ref<Font>> fonts;
std::string readersLanguage;
AT_START = RegisterReset([] { readersLanguage.clear(); });

GlyphAtlas& Atlas() {
    if (!atlas) {
        atlas = std::make_unique<GlyphAtlas>();
        atlas->Begin();
    }
    return *atlas;
}

struct GlyphDeleter {
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using OwnedGlyph = std::unique_ptr<std::remove_pointer_t<FT_Glyph>, GlyphDeleter>;

/// Returns null if the font can't provide the glyph.
OwnedGlyph LoadOutline(FT_Face face, uint32_t index, int pixelSize) {
    FT_Glyph outline = nullptr;
    if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelSize)) != 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP) != 0 ||
        FT_Get_Glyph(face->glyph, &outline) != 0)
        return nullptr;
    return OwnedGlyph(outline);
}

FT_Outline& PointsOf(const OwnedGlyph& glyph) { return reinterpret_cast<FT_OutlineGlyph>(glyph.get())->outline; }

void Widen(OwnedGlyph& glyph, float edge) {
    FT_Stroker stroker = nullptr;
    if (edge <= 0 || FT_Stroker_New(Library(), &stroker) != 0) return;
    FT_Stroker_Set(stroker, static_cast<FT_Fixed>(edge * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph outline = glyph.release();
    FT_Glyph_StrokeBorder(&outline, stroker, 0, 1);
    glyph.reset(outline);
    FT_Stroker_Done(stroker);
}

/// Returns a glyph's pixels in a frame of one transparent pixel: drawing the glyph scaled or rotated also reads pixels beside it.
Image FramedPixels(const FT_Bitmap& bitmap) {
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    Image image(width + 2, height + 2);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            uint8_t* pixel = image.At(x + 1, y + 1);
            pixel[0] = pixel[1] = pixel[2] = 255;
            pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
        }
    return image;
}

/// Returns whether a character shows nothing itself: joiners, and those that only change the one before, as in the red heart "\u2764\uFE0F".
bool IsSilent(char32_t c) {
    return (c >= 0x200B && c < 0x2010) || (c >= 0x2060 && c < 0x2070) || (c >= 0xFE00 && c < 0xFE10) || (c >= 0x1F3FB && c < 0x1F400);
}

}  // namespace

Font::Font(std::string fileContent, FontSettings settings, const std::string& source)
    : settings_(std::move(settings)), face_(std::make_unique<Face>()), fallbacks_(settings_.fallbacks.size()) {
    face_->file = std::move(fileContent);
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(face_->file.data()), static_cast<FT_Long>(face_->file.size()), 0,
                           &face_->face) != 0 ||
        !FT_IS_SCALABLE(face_->face))
        throw DataError(source, "", "expected a scalable font file");
    hb_face_t* tables = hb_ft_face_create_referenced(face_->face);
    face_->shaper = hb_font_create(tables);
    hb_face_destroy(tables);
    fonts.emplace_back(this);
}

Font::~Font() {
    std::erase_if(fonts, [this](const auto& font) { return font.Id() == InstanceId(); });
}

std::optional<Font::Source> Font::OwnGlyph(char32_t character) const {
    FT_Face face = face_->face;
    FT_UInt index = FT_Get_Char_Index(face, character);
    if (index == 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0) return std::nullopt;
    bool isSpace = IsWhiteSpace(character);
    if (!isSpace && face->glyph->outline.n_points == 0) return std::nullopt;  // some fonts list characters that they leave blank
    const auto unit = static_cast<float>(face->units_per_EM);
    Source found{this, index, static_cast<float>(face->glyph->metrics.horiAdvance) / unit, !isSpace};
    constexpr float SIDE = 0.08f;
    if (character < 0x10000 && ToUtf16(settings_.left).find(static_cast<char16_t>(character)) != std::u16string::npos)
        found.shift = SIDE - static_cast<float>(face->glyph->metrics.horiBearingX) / unit;
    return found;
}

Font::Source Font::Look(char32_t character) {
    constexpr char32_t BOX = U'□';
    if (auto own = OwnGlyph(character)) return *own;
    if (IsWhiteSpace(character)) return character == U' ' ? Source{this, 0, 0.25f, false} : Look(U' ');

    auto marked = TakeApart(character);
    auto plain = marked ? OwnGlyph(marked->letter) : std::nullopt;
    for (bool isInLanguage : {true, false})
        for (size_t i = 0; i < fallbacks_.size(); ++i) {
            if ((settings_.fallbacks[i] == readersLanguage) != isInLanguage) continue;
            if (!fallbacks_[i]) fallbacks_[i] = Load<Font>(settings_.fallbacks[i]);
            const Font* fallback = fallbacks_[i].Get();
            if (!fallback) continue;
            if (auto mark = plain ? fallback->OwnGlyph(marked->mark) : std::nullopt) {
                plain->markFont = fallback;
                plain->mark = mark->index;
                return *plain;
            }
            if (auto found = fallback->OwnGlyph(character)) return *found;
        }
    Source box = character == BOX ? Source{this, 0, 1, true} : Look(BOX);
    box.isMissing = true;
    return box;
}

const Font::Source& Font::Find(char32_t character) {
    auto known = sources_.find(character);
    return known != sources_.end() ? known->second : sources_.emplace(character, Look(character)).first->second;
}

bool Font::Has(char32_t character) {
    if (IsControl(character)) return false;
    return IsWhiteSpace(character) || !Find(character).isMissing;
}

float Font::Advance(char32_t character, int pixelSize, bool isBold) {
    if (character == U'\t') return 4 * Advance(U' ', pixelSize, isBold);
    if (IsControl(character) || IsSilent(character)) return 0;
    return (Find(character).advance + (isBold ? BOLD : 0)) * static_cast<float>(pixelSize);
}

float Font::Kerning(char32_t left, char32_t right, int pixelSize) {
    const uint64_t pair = static_cast<uint64_t>(left) << 32 | right;
    auto known = kerning_.find(pair);
    if (known == kerning_.end()) known = kerning_.emplace(pair, LookUpKerning(left, right)).first;
    return known->second * static_cast<float>(pixelSize);
}

float Font::LookUpKerning(char32_t left, char32_t right) {
    const Source &first = Find(left), &second = Find(right);
    if (first.font != second.font) return 0;
    // A letter whose accent is drawn separately counts as the plain letter.
    const uint32_t letters[] = {first.markFont ? TakeApart(left)->letter : left, second.markFont ? TakeApart(right)->letter : right};
    constexpr hb_feature_t NO_LIGATURE = {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_font_t* shaper = first.font->face_->shaper;
    hb_buffer_t* pair = hb_buffer_create();
    hb_buffer_set_flags(pair, HB_BUFFER_FLAG_PRESERVE_DEFAULT_IGNORABLES);  // soft hyphens are drawn, so they keep their width
    hb_buffer_add_codepoints(pair, letters, 2, 0, 2);
    hb_buffer_guess_segment_properties(pair);
    hb_shape(shaper, pair, &NO_LIGATURE, 1);
    const int width = hb_font_get_glyph_h_advance(shaper, hb_buffer_get_glyph_infos(pair, nullptr)->codepoint);
    const int space = hb_buffer_get_glyph_positions(pair, nullptr)->x_advance - width;
    hb_buffer_destroy(pair);
    return static_cast<float>(space) / static_cast<float>(first.font->face_->face->units_per_EM);
}

const Glyph& Font::GetGlyph(char32_t character, int pixelSize, float edge) {
    auto& glyphs = Atlas().glyphs;
    GlyphKey key{InstanceId(), character, pixelSize, static_cast<int>(edge * 64)};
    if (auto known = glyphs.find(key); known != glyphs.end()) return known->second;

    Glyph glyph;
    const Source& source = Find(character);
    if (!source.isDrawn || IsControl(character) || IsSilent(character) || pixelSize <= 0) return glyphs[key];
    if (FixedSize() > 0 && pixelSize != FixedSize()) {
        float scale = static_cast<float>(pixelSize) / static_cast<float>(FixedSize());
        glyph = GetGlyph(character, FixedSize(), edge / scale);
        glyph.offset *= scale;
        glyph.size *= scale;
    } else {
        glyph = Draw(source, pixelSize, edge);
    }
    return glyphs[key] = glyph;
}

Glyph Font::Draw(const Source& source, int pixelSize, float edge) {
    Glyph glyph;
    const FontSettings& from = source.font->settings_;
    const auto size = static_cast<float>(pixelSize);
    OwnedGlyph outline = LoadOutline(source.font->face_->face, source.index, pixelSize);
    if (OwnedGlyph mark = outline && source.markFont ? LoadOutline(source.markFont->face_->face, source.mark, pixelSize) : nullptr)
        PutMark(Library(), PointsOf(outline), PointsOf(mark), pixelSize * 64);
    if (outline) Widen(outline, edge + from.weight * size);
    FT_BBox box{};
    if (outline) FT_Glyph_Get_CBox(outline.get(), FT_GLYPH_BBOX_PIXELS, &box);
    bool canFit = outline && Atlas().CanHold(static_cast<int>(box.xMax - box.xMin), static_cast<int>(box.yMax - box.yMin));
    if (canFit) {
        FT_Glyph drawn = outline.release();
        bool isDrawn = FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0;
        outline.reset(drawn);
        if (isDrawn) {
            const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(drawn);
            if (bitmap->bitmap.width == 0 || bitmap->bitmap.rows == 0) return glyph;
            if (Atlas().Place(FramedPixels(bitmap->bitmap), glyph.uv)) {
                glyph.size = {static_cast<float>(bitmap->bitmap.width), static_cast<float>(bitmap->bitmap.rows)};
                glyph.offset = {static_cast<float>(bitmap->left), static_cast<float>(bitmap->top) - glyph.size.y};
                glyph.offset.x += std::round(source.shift * size);
                glyph.offset.y += std::round((settings_.baseline - from.baseline) * size);
                return glyph;
            }
            if (!Atlas().isFresh) {
                Atlas().isFull = true;
                return glyph;
            }
        }
    }
    if (refusedSizes_.insert(pixelSize).second)
        LogError("the texture of the font \"{}\" at size {} is full: some characters are not shown", Path(), pixelSize);
    return glyph;
}

FontMetrics Font::Metrics(int pixelSize) const {
    const FT_Face face = face_->face;
    float unit = static_cast<float>(pixelSize) / static_cast<float>(face->units_per_EM);
    return {static_cast<float>(face->ascender) * unit, -static_cast<float>(face->descender) * unit, static_cast<float>(face->height) * unit};
}

Texture& Font::GlyphTexture() { return *Atlas().texture; }
int Font::GlyphsVersion() { return glyphsVersion; }
int Font::GlyphCount() { return atlas ? static_cast<int>(atlas->glyphs.size()) : 0; }

void DrawInAllLooks(std::u32string_view characters) {
    std::set<std::tuple<int32_t, int, int>> looks;
    for (const auto& [key, glyph] : Atlas().glyphs) looks.emplace(key.font, key.size, key.edge);
    for (const Ref<Font>& font : fonts)
        for (auto [id, size, edge] : looks)
            if (font.Id() == id)
                for (char32_t character : characters) font->GetGlyph(character, size, static_cast<float>(edge) / 64);
}

void Font::SetLanguage(std::string_view locale) {
    if (locale == readersLanguage) return;
    readersLanguage = locale;
    for (const Ref<Font>& font : fonts) {
        font->sources_.clear();
        font->kerning_.clear();
    }
    EmptyAtlas();
}

void Font::MakeRoomIfFull() {
    if (!atlas) return;
    atlas->isFresh = std::exchange(atlas->isFull, false);
    if (atlas->isFresh) EmptyAtlas();
}

void Font::EmptyAtlas() {
    if (!atlas) return;
    // Texts fetch again what they still need; sizes and characters that have gone from the screen do not come back.
    atlas->Empty();
    ++glyphsVersion;
    auto told = fonts;
    for (const Ref<Font>& font : told)
        if (font) onTextureRebuilt(font.Get());
}

void Font::DropGlyphs() {
    atlas.reset();
    ++glyphsVersion;
}

namespace {

std::unique_ptr<Asset> LoadFont(const std::string& path) {
    std::string source = "fonts/" + path + ".json";
    auto text = ReadFile(FileRoot::Content, source);
    if (!text) return nullptr;
    FontSettings read;
    ReadJsonText(*text, read, ReadRules::STRICT, source);
    auto file = ReadFile(FileRoot::Content, read.file);
    if (!file) throw DataError(source, "file", "there is no file " + read.file);
    return std::make_unique<Font>(std::move(*file), std::move(read), source);
}
AT_START = RegisterAssetLoader({&typeid(Font), "Font", "fonts/", ".json", LoadFont});

}  // namespace

}  // namespace engine
