#include "ui/core/DynamicAtlasMgr.h"

#include <algorithm>
#include <memory>
#include <unordered_map>

#include "engine/base/Statics.h"
#include "engine/render/Graphics.h"
#include "ui/core/AtlasPacker.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/UIConfig.h"

using engine::Graphics, engine::Rect, engine::RenderTexture, engine::Sprite, engine::Texture, engine::Vector2, engine::Vector2Int, engine::Vector4;

namespace Lumora {

namespace {

/// One texture of an atlas. Deleted as soon as nothing is packed in it.
struct Page {
    explicit Page(Vector2Int size) : texture(std::make_unique<RenderTexture>(size, 0)), packer(size) { Graphics::Clear(texture.get(), {0, 0, 0, 0}); }
    std::unique_ptr<RenderTexture> texture;
    AtlasPacker packer;
};
std::unordered_map<int, std::vector<Page>> atlases;
AT_START = engine::RegisterReset([] { atlases.clear(); });

Vector4 Corners(const Rect& rect, Vector2 scale) { return {rect.x * scale.x, rect.y * scale.y, rect.Right() * scale.x, rect.Top() * scale.y}; }

/// Returns the page that holds the sprite: the one where it already is, or one with room for it, or a new one. Counts one more user.
Page& Pack(std::vector<Page>& pages, Vector2Int pageSize, int rectangleID, Vector2 size, Rect& rect) {
    for (Page& page : pages)
        if (page.packer.Find(rectangleID, rect)) return page;
    for (size_t i = pages.size(); i-- > 0;)
        if (pages[i].packer.Insert(rectangleID, size, rect)) return pages[i];
    Page& page = pages.emplace_back(pageSize);
    static_cast<void>(page.packer.Insert(rectangleID, size, rect));  // an accepted sprite fits an empty page
    return page;
}

/// Draws a sprite's own part of its texture into a place of the page.
void Draw(const Sprite& sprite, RenderTexture& page, const Rect& rect) {
    engine::Material* material = MaterialLibrary::Get(MaterialLibrary::M_DRAW);
    if (!material) return;
    static const int IMAGE_MVP = engine::PropertyId("_ImageMVP"), SOURCE = engine::PropertyId("_Source");
    float width = static_cast<float>(page.Width()), height = static_cast<float>(page.Height());
    // Maps the unit square to the rectangle, in the device's coordinates from -1 to 1.
    material->Set(IMAGE_MVP, engine::Matrix4::Compose({2 * rect.x / width - 1, 2 * rect.y / height - 1}, {},
                                                      {2 * rect.width / width, 2 * rect.height / height, 1}));
    const Rect& source = sprite.OuterUv();
    material->Set(SOURCE, Vector4{source.x, source.y, source.width, source.height});
    RenderTexture* target = Graphics::Target();
    Graphics::Blit(sprite.GetTexture(), &page, material);
    Graphics::SetTarget(target);
}

}  // namespace

Texture* DynamicAtlasMgr::TryAddToDynamicAtlas(int id, int rectangleID, const Sprite& sprite, FSpriteInfo& spriteInfo) {
    const UIConfig& config = UIConfig::Instance();
    const Rect &outer = sprite.OuterUv(), &inner = sprite.InnerUv();
    Vector2 texture{static_cast<float>(sprite.GetTexture().Width()), static_cast<float>(sprite.GetTexture().Height())};
    Vector2 size{std::round(outer.width * texture.x), std::round(outer.height * texture.y)};
    float limit = static_cast<float>(config.spriteSizeLimit);
    spriteInfo.ClearID();
    if (size.x > limit || size.y > limit) return nullptr;
    if (std::min(size.x, size.y) <= 2 * AtlasPacker::PADDING) return nullptr;  // the padding would leave no room for the copy

    Vector2Int pageSize{config.atlasWidth, config.atlasHeight};
    Rect rect;
    Page& page = Pack(atlases[id], pageSize, rectangleID, size, rect);
    Draw(sprite, *page.texture, rect);

    Vector2 texel{1 / static_cast<float>(pageSize.x), 1 / static_cast<float>(pageSize.y)};
    Vector2 scale{rect.width / outer.width, rect.height / outer.height};
    spriteInfo = {id, rectangleID, sprite.PixelSize()};
    spriteInfo.outerUV = Corners(rect, texel);
    spriteInfo.innerUV =
        Corners({rect.x + (inner.x - outer.x) * scale.x, rect.y + (inner.y - outer.y) * scale.y, inner.width * scale.x, inner.height * scale.y},
                texel);
    spriteInfo.padding = sprite.Padding();
    spriteInfo.border = sprite.Border();
    spriteInfo.hasBorder = sprite.HasBorder();
    return page.texture.get();
}

bool DynamicAtlasMgr::RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo) {
    auto atlas = spriteInfo.IsPacked() ? atlases.find(spriteInfo.atlasID) : atlases.end();
    if (atlas != atlases.end()) {
        std::vector<Page>& pages = atlas->second;
        for (size_t i = 0; i < pages.size(); ++i) {
            if (!pages[i].packer.Remove(spriteInfo.rectangleID)) continue;
            if (pages[i].packer.IsEmpty()) pages.erase(pages.begin() + static_cast<std::ptrdiff_t>(i));
            break;
        }
    }
    bool wasPacked = atlas != atlases.end();
    if (wasPacked && atlas->second.empty()) atlases.erase(atlas);
    spriteInfo.ClearID();
    return wasPacked;
}

}  // namespace Lumora
