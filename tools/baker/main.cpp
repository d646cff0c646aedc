// Bakes what is authored in content/ into the form that the game reads.
//
// Drawings become pages of an atlas, and recipes of sounds become audio files. Levels, tables and buffs are left to the program `scribe`
// (tools/scribe); everything else is copied. Finished pictures and sounds are kept in a cache beside the output, so that a later run only makes
// those whose sources have changed.

#include <fmt/core.h>

#include <set>

#include "Atlas.h"
#include "Tools.h"
#include "engine/base/Options.h"
#include "sound/Sound.h"

namespace fs = std::filesystem;

namespace {

/// The fonts come with Debian packages, which cmake/packages.txt lists.
constexpr std::pair<const char*, const char*> FONTS[] = {
    {"/usr/share/fonts/truetype/woowa-bm/BMJUA_ttf.ttf", "fonts/display.ttf"},
    {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf", "fonts/text.ttf"},
    {"/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf", "fonts/greek_cyrillic.ttf"},
    {"/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf", "fonts/chinese.ttf"},
    {"/usr/share/fonts/truetype/rocknroll/RocknRollOne-Regular.ttf", "fonts/japanese.ttf"},
};

/// True for files that text editors put beside the one that is being edited: locks, unsaved text and backups.
bool IsAnEditors(const std::string& name) { return name.starts_with('.') || name.starts_with('#') || name.ends_with('~'); }

/// Copies what needs no baking, and deletes files from the output whose source is gone.
void CopyPlain(const fs::path& content, const fs::path& out) {
    const std::set<std::string> BAKED = {".svg"}, MADE_FOLDERS = {"atlas", "ConfigDatas"}, MADE_KINDS = {".wav", ".ogg", ".mp4", ".ttf", ".png"};
    std::set<fs::path> kept;
    for (const auto& file : fs::recursive_directory_iterator(content)) {
        fs::path name = file.path().lexically_relative(content);
        if (!file.is_regular_file() || BAKED.contains(file.path().extension()) || *name.begin() == "art") continue;
        if (name.string().starts_with("sounds/recipes/") || *name.begin() == "levels" || *name.begin() == "tables" || name == "buffs.json") continue;
        if (IsAnEditors(name.filename().string())) continue;
        baker::WriteWhole(out / name, baker::ReadWhole(file.path()));
        kept.insert(name);
    }
    std::vector<fs::path> stale;
    for (const auto& file : fs::recursive_directory_iterator(out)) {
        fs::path name = file.path().lexically_relative(out);
        bool isMade = MADE_FOLDERS.contains(name.begin()->string()) || MADE_KINDS.contains(name.extension());
        if (file.is_regular_file() && !isMade && !kept.contains(name)) stale.push_back(file.path());
    }
    for (const fs::path& file : stale) fs::remove(file);
}

}  // namespace

int main(int count, char** arguments) {
    std::string authored, baked;
    engine::Options options("baker", "Turns the drawings and sounds of content/ into the files that the game reads, and copies the rest.");
    options.Add("<content>", authored, "the folder of the sources: content");
    options.Add("<out>", baked, "the folder that the game reads: build/dev/content");
    if (auto result = options.Read(count, arguments)) return *result;
    try {
        fs::path content = authored, out = baked;
        baker::Cache cache(baked + ".cache");
        fs::create_directories(out);
        CopyPlain(content, out);
        for (auto [font, name] : FONTS) baker::WriteWhole(out / name, baker::ReadWhole(font));
        baker::BakeAtlas(content / "art", out, cache);
        // The window's icon. The desktop reduces it to the sizes that it needs.
        baker::Run({"rsvg-convert", "-w", "128", "-h", "128", "-o", (out / "icon.png").string(), (content / "art/icons/skin_tovik.svg").string()});
        baker::BakeSounds(content / "sounds", out, cache);
    } catch (const std::exception& problem) {
        fmt::print(stderr, "content: {}\n", problem.what());
        return 1;
    }
}
