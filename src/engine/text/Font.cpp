#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_GLYPH_H

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/system/Files.h"

namespace engine {

Signal<Font*> Font::onTextureRebuilt;

struct Font::Face {
    std::string file;  // the library reads from it for as long as the face lives
    FT_Face face = nullptr;
    std::map<std::tuple<char32_t, int, int>, Glyph> glyphs;  // character, size, edge in 64ths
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

/// Rows of glyphs, each as high as its highest one.
struct GlyphAtlas {
    AssetRef<Texture> texture;
    std::unique_ptr<Texture> own;
    Vector2Int low, high;  // the area for glyphs, from the upper left corner
    int x = 0, y = 0, rowHeight = 0;
    bool isFull = false;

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
        x = low.x + 1;
        y = low.y + 1;
        rowHeight = 0;
        isFull = false;
    }
    bool Place(const Image& image, Rect& uv) {
        if (x + image.width + 1 > high.x) x = low.x + 1, y += rowHeight + 1, rowHeight = 0;
        if (y + image.height + 1 > high.y) {
            isFull = true;
            return false;
        }
        texture->Write({x, y}, image);
        float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
        uv = {static_cast<float>(x) / width, 1 - static_cast<float>(y + image.height) / height,
              static_cast<float>(image.width) / width, static_cast<float>(image.height) / height};
        x += image.width + 1;
        rowHeight = std::max(rowHeight, image.height);
        return true;
    }
};
std::unique_ptr<GlyphAtlas> atlas;
std::vector<Font*> fonts;

GlyphAtlas& Atlas() {
    if (!atlas) {
        atlas = std::make_unique<GlyphAtlas>();
        atlas->Begin();
    }
    return *atlas;
}

}  // namespace

Font::Font(std::string fileContent, std::vector<AssetRef<Font>> fallbacks, const std::string& source)
    : face_(std::make_unique<Face>()), fallbacks_(std::move(fallbacks)) {
    face_->file = std::move(fileContent);
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(face_->file.data()), static_cast<FT_Long>(face_->file.size()), 0,
                           &face_->face) != 0)
        throw DataError(source, "", "expected a font file");
    fonts.push_back(this);
}

Font::~Font() {
    FT_Done_Face(face_->face);
    std::erase(fonts, this);
}

/// Some fonts list characters that they leave blank.
static bool Draws(FT_Face face, char32_t character) {
    return FT_Get_Char_Index(face, character) != 0 && FT_Load_Char(face, character, FT_LOAD_NO_SCALE) == 0 && face->glyph->outline.n_points > 0;
}

Font::Face* Font::FaceWith(char32_t character) {
    auto [known, isNew] = faces_.try_emplace(character, face_.get());
    if (!isNew || Draws(face_->face, character)) return known->second;
    for (const AssetRef<Font>& fallback : fallbacks_)
        if (fallback && Draws(fallback->face_->face, character)) return known->second = fallback->face_.get();
    return known->second;
}

const Glyph& Font::GetGlyph(char32_t character, int pixelSize, float edge) {
    Face& face = *FaceWith(character);
    auto [place, isNew] = face.glyphs.try_emplace({character, pixelSize, static_cast<int>(edge * 64)});
    Glyph& glyph = place->second;
    if (!isNew) return glyph;

    FT_Set_Pixel_Sizes(face.face, 0, static_cast<FT_UInt>(std::max(pixelSize, 1)));
    if (FT_Load_Char(face.face, character, FT_LOAD_NO_BITMAP) != 0) return glyph;
    glyph.advance = static_cast<float>(face.face->glyph->linearHoriAdvance) / 65536.0f;
    FT_Glyph outline = nullptr;
    FT_Get_Glyph(face.face->glyph, &outline);
    if (edge > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(edge * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&outline, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    FT_Glyph_To_Bitmap(&outline, FT_RENDER_MODE_NORMAL, nullptr, 1);
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(outline);
    const FT_Bitmap& bitmap = drawn->bitmap;
    if (bitmap.width > 0 && bitmap.rows > 0) {
        Image image(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x) {
                uint8_t* pixel = image.At(x, y);
                pixel[0] = pixel[1] = pixel[2] = 255;
                pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
            }
        if (Atlas().Place(image, glyph.uv)) {
            glyph.size = {static_cast<float>(image.width), static_cast<float>(image.height)};
            glyph.offset = {static_cast<float>(drawn->left), static_cast<float>(drawn->top) - glyph.size.y};
        }
    }
    FT_Done_Glyph(outline);
    return glyph;
}

FontMetrics Font::Metrics(int pixelSize) {
    const FT_Face face = face_->face;
    float unit = static_cast<float>(pixelSize) / static_cast<float>(face->units_per_EM);
    return {static_cast<float>(face->ascender) * unit, -static_cast<float>(face->descender) * unit, static_cast<float>(face->height) * unit};
}

float Font::Kerning(char32_t left, char32_t right, int pixelSize) {
    if (!FT_HAS_KERNING(face_->face)) return 0;
    FT_Vector space{};
    FT_Set_Pixel_Sizes(face_->face, 0, static_cast<FT_UInt>(std::max(pixelSize, 1)));
    FT_Get_Kerning(face_->face, FT_Get_Char_Index(face_->face, left), FT_Get_Char_Index(face_->face, right), FT_KERNING_UNFITTED, &space);
    return static_cast<float>(space.x) / 64;
}

Texture& Font::GlyphTexture() { return *Atlas().texture; }

void Font::MakeRoomIfFull() {
    if (!atlas || !atlas->isFull) return;
    // Texts fetch again what they still need; sizes and characters that have gone from the screen do not come back.
    atlas->Empty();
    for (Font* font : fonts) font->face_->glyphs.clear();
    auto told = fonts;
    for (Font* font : told) onTextureRebuilt(font);
}

void Font::DropGlyphs() {
    for (Font* font : fonts) font->face_->glyphs.clear();
    atlas.reset();
}

namespace {

/// content/fonts/<name>.json: { "file": "fonts/display.ttf", "fallbacks": ["text"] }
struct FontFile {
    std::string file;
    std::vector<std::string> fallbacks;
    FIELDS(file, fallbacks)
};

std::unique_ptr<Asset> LoadFont(const std::string& path) {
    std::string source = "fonts/" + path + ".json";
    auto text = ReadFile(FileRoot::Content, source);
    if (!text) return nullptr;
    FontFile read;
    ReadJsonText(*text, read, ReadRules::STRICT, source);
    auto file = ReadFile(FileRoot::Content, read.file);
    if (!file) throw DataError(source, "file", "there is no file " + read.file);
    std::vector<AssetRef<Font>> fallbacks;
    for (const std::string& name : read.fallbacks) fallbacks.emplace_back(Load<Font>(name));
    return std::make_unique<Font>(std::move(*file), std::move(fallbacks), source);
}
const bool registered = RegisterAssetLoader({&typeid(Font), "Font", "fonts/", ".json", LoadFont});

}  // namespace

}  // namespace engine
