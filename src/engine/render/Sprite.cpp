#include "engine/render/Sprite.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"

namespace engine {

Signal<const std::string&, const std::function<void(Asset*)>&> onAtlasRequested;

Sprite::Sprite(AssetRef<Texture> texture, const SpriteEntry& entry) : texture_(std::move(texture)), entry_(entry) {
    const Vector4& padding = entry.padding;
    size_ = {entry.rect.width + padding.x + padding.z, entry.rect.height + padding.y + padding.w};
    float width = static_cast<float>(texture_->Width()), height = static_cast<float>(texture_->Height());
    const Rect& r = entry.rect;
    outerUv_ = {r.x / width, r.y / height, r.width / width, r.height / height};
    const Vector4& border = entry.border;
    float left = std::max(border.x - padding.x, 0.0f), bottom = std::max(border.y - padding.y, 0.0f);
    float right = std::max(border.z - padding.z, 0.0f), top = std::max(border.w - padding.w, 0.0f);
    innerUv_ = {(r.x + left) / width, (r.y + bottom) / height, (r.width - left - right) / width, (r.height - bottom - top) / height};
}

Sprite& Sprite::White() { return RenderSystem::Get().WhiteSprite(); }

std::unique_ptr<Sprite> CutSprite(const Sprite& sprite, const Rect& part) {
    Texture& texture = sprite.GetTexture();
    const Rect& uv = sprite.OuterUv();
    float width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
    Rect picture{uv.x * width, uv.y * height, uv.width * width, uv.height * height};
    float left = std::max(part.x, sprite.Padding().x), bottom = std::max(part.y, sprite.Padding().y);
    float right = std::min(part.Right(), sprite.Padding().x + picture.width);
    float top = std::min(part.Top(), sprite.Padding().y + picture.height);
    if (right <= left || top <= bottom) return nullptr;  // nothing is drawn there

    SpriteEntry entry;
    entry.name = sprite.Name();
    entry.rect = {picture.x + left - sprite.Padding().x, picture.y + bottom - sprite.Padding().y, right - left, top - bottom};
    entry.padding = {left - part.x, bottom - part.y, part.Right() - right, part.Top() - top};
    entry.pixelsPerUnit = sprite.PixelsPerUnit();
    return std::make_unique<Sprite>(&texture, entry);
}

namespace {

constexpr const char* INDEX_FILE = "atlas/index.json";

/// The index of the sprite atlas, which is read when first needed. `byName` points into `index`.
struct SpriteAtlas {
    SpriteIndex index;
    std::unordered_map<std::string, const SpriteEntry*> byName;
};
std::unique_ptr<SpriteAtlas> spriteAtlas;

const SpriteAtlas& GetAtlas() {
    if (spriteAtlas) return *spriteAtlas;
    spriteAtlas = std::make_unique<SpriteAtlas>();
    auto text = ReadFile(FileRoot::Content, INDEX_FILE);
    if (!text) {
        LogError("{} is missing: build the target \"content\" first", INDEX_FILE);
        return *spriteAtlas;
    }
    try {
        ReadJsonText(*text, spriteAtlas->index, ReadRules::STRICT, INDEX_FILE);
    } catch (const DataError& problem) {
        LogError("{}", problem.what());
    }
    for (const SpriteEntry& entry : spriteAtlas->index.sprites) spriteAtlas->byName.emplace(entry.name, &entry);
    return *spriteAtlas;
}

std::unique_ptr<Asset> LoadSprite(const std::string& path) {
    auto entry = GetAtlas().byName.find(path);
    if (entry == GetAtlas().byName.end()) return nullptr;
    auto* page = Load<Texture>(GetAtlas().index.pages.at(static_cast<size_t>(entry->second->page)));
    return page ? std::make_unique<Sprite>(page, *entry->second) : nullptr;
}
AT_START = RegisterAssetLoader(
    {&typeid(Sprite), "Sprite", "art/", ".svg", LoadSprite, [](const std::string& path) { return GetAtlas().byName.contains(path); }});

}  // namespace

Texture* GlyphPage(Vector2Int& place, Vector2Int& size) {
    if (!FileExists(FileRoot::Content, INDEX_FILE)) return nullptr;
    const SpriteIndex& index = GetAtlas().index;
    if (index.glyphPage < 0) return nullptr;
    const Rect& area = index.glyphArea;
    place = {static_cast<int>(area.x), static_cast<int>(area.y)};
    size = {static_cast<int>(area.width), static_cast<int>(area.height)};
    return Load<Texture>(index.pages.at(static_cast<size_t>(index.glyphPage)));
}

void ForgetAtlas() { spriteAtlas.reset(); }

}  // namespace engine
