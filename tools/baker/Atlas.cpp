#include "Atlas.h"

#include <fmt/core.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <thread>

#include "Outline.h"
#include "Tools.h"
#include "engine/base/Json.h"
#include "engine/render/PicturePage.h"
#include "engine/render/Sprite.h"
#include "engine/system/Image.h"

namespace baker {

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr int PAGE_SIZE = 2048;          // maximum width and height of a page, which is only as large as its sprites need
constexpr int GLYPH_PAGE_HEIGHT = 4096;  // of page 0, which glyphs and UI sprites share, so that texts and icons are one draw call
constexpr int GLYPH_ROWS = 1920;         // the part of that page for glyphs: enough for thousands of characters
constexpr int LARGE = 280;               // pixels; sprites with a longer side share a page only with others of their folder
constexpr int LARGE_WITH_GLYPHS = 400;   // the same limit for folders that share the glyphs' page
constexpr int SCENERY = 1000;            // pixels; a sprite with a side of this length or more has a page of its own
constexpr int GAP = 2;                   // pixels between sprites, so that none bleeds into its neighbour

struct Groups {
    float pixelsPerUnit = 100;
    OrderedMap<std::string, float> byFolder;
    std::vector<std::string> withGlyphs;
    FIELDS(pixelsPerUnit, byFolder, withGlyphs)
};

struct Drawing {
    fs::path file;
    SpriteEntry entry;
    Image picture;
    Rect viewBox;
    bool isWithGlyphs = false;
    Vector2Int place;
};

std::vector<float> Numbers(const char* text) {
    std::istringstream stream(text);
    std::vector<float> numbers;
    for (float number; stream >> number;) numbers.push_back(number);
    return numbers;
}

void ReadDrawing(Drawing& drawing, Cache& cache) {
    std::string svg = ReadWhole(drawing.file);
    pugi::xml_document document;
    if (!document.load_string(svg.c_str())) throw std::runtime_error(drawing.file.string() + ": expected an SVG drawing");
    pugi::xml_node root = document.document_element();
    std::vector<float> box = Numbers(root.attribute("viewBox").value());
    if (box.size() != 4) throw std::runtime_error(drawing.file.string() + ": expected a viewBox of four numbers");
    drawing.viewBox = {box[0], box[1], box[2], box[3]};
    float width = root.attribute("width").as_float(box[2]), height = root.attribute("height").as_float(box[3]);

    fs::path png = cache.Get(HashText(svg) + ".png", [&](const fs::path& fresh) {
        Run({"rsvg-convert", "-w", std::to_string(static_cast<int>(width + 0.5f)), "-h", std::to_string(static_cast<int>(height + 0.5f)), "-o",
             fresh.string(), drawing.file.string()});
    });
    auto picture = DecodeImage(ReadWhole(png));
    if (!picture) throw std::runtime_error(drawing.file.string() + ": the drawing cannot be rendered");

    SpriteEntry& entry = drawing.entry;
    float scaleX = width / box[2], scaleY = height / box[3];
    entry.pivot = {-box[0] / box[2], 1 + box[1] / box[3]};
    std::vector<float> border = Numbers(root.attribute("data-border").value());
    if (border.size() == 4) entry.border = {border[0] * scaleX, border[1] * scaleY, border[2] * scaleX, border[3] * scaleY};

    // Cut the transparent edges off.
    int left = picture->width, right = 0, top = picture->height, bottom = 0;
    entry.isOpaque = true;
    for (int y = 0; y < picture->height; ++y)
        for (int x = 0; x < picture->width; ++x) {
            if (picture->At(x, y)[3] > 0)
                left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y), bottom = std::max(bottom, y + 1);
            entry.isOpaque &= picture->At(x, y)[3] == 255;
        }
    if (right <= left) throw std::runtime_error(drawing.file.string() + ": the drawing is empty");
    if (root.attribute("data-outline").as_bool()) entry.outline = OutlineOf(*picture);
    // Nine-slices, such as buttons and cards, keep a transparent pixel on each side. Drawn smaller, they are also sampled beyond their edge,
    // and straight outlines would get thinner.
    if (border.size() == 4) {
        left = std::max(left - 1, 0), top = std::max(top - 1, 0);
        right = std::min(right + 1, picture->width), bottom = std::min(bottom + 1, picture->height);
    }
    drawing.picture = Image(right - left, bottom - top);
    for (int y = top; y < bottom; ++y) std::copy_n(picture->At(left, y), (right - left) * 4, drawing.picture.At(0, y - top));
    entry.padding = {static_cast<float>(left), static_cast<float>(picture->height - bottom), static_cast<float>(picture->width - right),
                     static_cast<float>(top)};
}

/// Places the sprites in rows, each as high as its highest sprite: first below what the last page holds already, then on further pages.
void Pack(std::vector<Drawing*> drawings, std::vector<Vector2Int>& pages, int maxHeight) {
    std::sort(drawings.begin(), drawings.end(), [](const Drawing* a, const Drawing* b) {
        return std::tuple(-a->picture.height, a->entry.name) < std::tuple(-b->picture.height, b->entry.name);
    });
    int x = GAP, y = pages.back().y + GAP, rowHeight = 0;
    for (Drawing* drawing : drawings) {
        int width = drawing->picture.width, height = drawing->picture.height;
        if (width + 2 * GAP > PAGE_SIZE || height + 2 * GAP > PAGE_SIZE)
            throw std::runtime_error(drawing->file.string() + ": the drawing is larger than an atlas page");
        if (x + width + GAP > PAGE_SIZE) x = GAP, y += rowHeight + GAP, rowHeight = 0;
        if (y + height + GAP > maxHeight) pages.emplace_back(), maxHeight = PAGE_SIZE, x = GAP, y = GAP, rowHeight = 0;
        drawing->place = {x, y};
        drawing->entry.page = static_cast<int>(pages.size()) - 1;
        x += width + GAP;
        rowHeight = std::max(rowHeight, height);
        pages.back() = {std::max(pages.back().x, x), y + rowHeight + GAP};
    }
}

}  // namespace

void BakeAtlas(const fs::path& art, const fs::path& out, Cache& cache) {
    Groups groups;
    if (fs::exists(art / "groups.json")) ReadJsonText(ReadWhole(art / "groups.json"), groups, ReadRules::STRICT, (art / "groups.json").string());

    std::vector<Drawing> drawings;
    for (const auto& file : fs::recursive_directory_iterator(art)) {
        if (!file.is_regular_file() || file.path().extension() != ".svg") continue;
        Drawing drawing;
        drawing.file = file.path();
        fs::path name = file.path().lexically_relative(art).replace_extension();
        std::string folder = name.begin()->string();
        drawing.entry.name = name.string();
        drawing.entry.pixelsPerUnit = groups.byFolder.Get(folder, groups.pixelsPerUnit);
        drawing.isWithGlyphs = std::find(groups.withGlyphs.begin(), groups.withGlyphs.end(), folder) != groups.withGlyphs.end();
        drawings.push_back(std::move(drawing));
    }
    std::sort(drawings.begin(), drawings.end(), [](const Drawing& a, const Drawing& b) { return a.entry.name < b.entry.name; });
    InParallel(drawings.size(), [&](size_t i) { ReadDrawing(drawings[i], cache); });

    std::vector<Drawing*> interface;
    std::map<std::string, std::vector<Drawing*>> others;  // by page: a folder, a single sprite, or "" for small sprites
    for (Drawing& drawing : drawings) {
        const std::string& name = drawing.entry.name;
        int side = std::max(drawing.picture.width, drawing.picture.height);
        if (drawing.isWithGlyphs && side <= LARGE_WITH_GLYPHS) interface.push_back(&drawing);
        else others[side <= LARGE ? "" : side < SCENERY ? name.substr(0, name.find('/')) : name].push_back(&drawing);
    }
    std::vector<Vector2Int> pages = {{PAGE_SIZE, GLYPH_ROWS}};
    Pack(interface, pages, GLYPH_PAGE_HEIGHT);
    for (const auto& [shared, together] : others) {
        pages.emplace_back();
        Pack(together, pages, PAGE_SIZE);
    }

    SpriteIndex index;
    index.glyphPage = 0;
    index.glyphArea = {0, 0, PAGE_SIZE, GLYPH_ROWS};
    fs::create_directories(out / "atlas");
    for (size_t page = 0; page < pages.size(); ++page) index.pages.push_back("atlas/page" + std::to_string(page));
    InParallel(pages.size(), [&](size_t page) {
        Image sheet(pages[page].x, pages[page].y);
        for (const Drawing& drawing : drawings) {
            if (drawing.entry.page != static_cast<int>(page)) continue;
            for (int y = 0; y < drawing.picture.height; ++y)
                std::copy_n(drawing.picture.At(0, y), drawing.picture.width * 4, sheet.At(drawing.place.x, drawing.place.y + y));
        }
        WriteWhole(out / (index.pages[page] + ".page"), PackPage(std::move(sheet)));
    });
    for (Drawing& drawing : drawings) {  // sprites are measured from the page's lower left corner
        const Image& picture = drawing.picture;
        int bottom = pages[static_cast<size_t>(drawing.entry.page)].y - drawing.place.y - picture.height;
        drawing.entry.rect = {static_cast<float>(drawing.place.x), static_cast<float>(bottom), static_cast<float>(picture.width),
                              static_cast<float>(picture.height)};
        index.sprites.push_back(drawing.entry);
    }
    WriteWhole(out / "atlas/index.json", WriteJsonText(index));
    fmt::print("{} sprites on {} pages\n", drawings.size(), pages.size());
}

}  // namespace baker
