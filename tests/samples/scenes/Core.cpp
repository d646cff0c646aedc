// Features of the UI framework's core: relations between widgets, safe areas, the dynamic atlas, badges, blurs.
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/system/Screen.h"
#include "ui/core/DynamicAtlasMgr.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/widgets/RedDotMgr.h"
#include "Sample.h"

using namespace engine;
using samples::Make;
using samples::MakeInterface;

namespace {

// The same panel in three sizes. The bar and the strip grow with it, the cross stays at the edge, and the middle box keeps its share.
SAMPLE(relations, 0.1f) {
    Object& root = MakeInterface();
    struct Panel {
        Vector2 place, size;
    } panels[] = {{{0, 560}, {900, 600}}, {{-230, -330}, {440, 1000}}, {{250, -480}, {400, 300}}};
    for (const Panel& panel : panels) {
        auto& widget = *Make(R"({ "name": "Panel", "rect": { "size": [600, 600] }, "components": { "USimpleRect": { "color": "#FFF3DC" } }, "children": [
            { "name": "Bar", "rect": { "position": [0, 260], "size": [600, 80] }, "components": { "USimpleRect": { "color": "#F7A03C",
                "relations": [ { "targetWidget": "..", "relationType": "Width" }, { "targetWidget": "..", "relationType": "Top_Top" } ] } } },
            { "name": "Cross", "rect": { "position": [255, 260], "size": [50, 50] }, "components": { "USimpleRect": { "color": "#E2557C",
                "relations": [ { "targetWidget": "..", "relationType": "Right_Right" }, { "targetWidget": "../Bar", "relationType": "Middle_Middle" } ] } } },
            { "name": "Strip", "rect": { "position": [-260, -40], "size": [40, 480] }, "components": { "USimpleRect": { "color": "#5D47B0",
                "relations": [ { "targetWidget": "..", "relationType": "Left_Left" }, { "targetWidget": "..", "relationType": "Height" } ] } } },
            { "name": "Half", "rect": { "position": [20, -40], "size": [300, 240] }, "components": { "USimpleRect": { "color": "#6FBF73",
                "relations": [ { "targetWidget": "..", "relationType": "Width", "usePercentage": true }, { "targetWidget": "..", "relationType": "Height", "usePercentage": true } ] } } } ] })",
                             &root).Get<Lumora::UWidget>();
        widget.SetLocalPos(panel.place);
        widget.SetSize(panel.size);
    }
}

/// A background that fills the screen, and a frame that fills the part of the screen beside the notch.
void ShowScreen(bool isUpsideDown) {
    Object& root = MakeInterface();
    Screen::SetFlipped(isUpsideDown);
    Screen::SetSafeArea(Rect{0, isUpsideDown ? 140.0f : 60.0f, 1080, 1720});
    Make(R"({ "name": "Background", "rect": { "size": [400, 400] }, "components": { "UImage": { "sprite": "ui/rays", "color": "#6C7BE0", "useBackgroundFilled": true } } })", &root);
    Make(R"({ "name": "Frame", "rect": {}, "components": { "USimpleRect": { "color": "#FFF3DC55", "useSafeArea": true } }, "children": [
        { "name": "Top", "rect": { "anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0.5, 1], "size": [-80, 120], "position": [0, -40] },
          "components": { "USimpleRect": { "color": "#F7A03C" } } } ] })", &root);
    Object& notch = Make(R"({ "name": "Notch", "rect": { "size": [420, 130] }, "components": { "USimpleRect": { "color": "#17174A" } } })", &root);
    notch.GetTransform().SetLocalPosition({0, isUpsideDown ? -895.0f : 895.0f});
}
SAMPLE(screens, 0.1f) { ShowScreen(false); }
SAMPLE(screens_upside_down, 0.1f) { ShowScreen(true); }

// Sprites, and beside each its copy on a page of the dynamic atlas.
SAMPLE(atlas, 0.1f) {
    MakeInterface();
    static std::vector<std::unique_ptr<Sprite>> copies;  // exist until the scene is built again
    copies.clear();
    auto show = [](Sprite* sprite, Vector2 place) {
        auto& renderer = MakeObject(sprite->Name()).Add<SpriteRenderer>();
        renderer.sprite = sprite;
        renderer.GetTransform().SetPosition(place);
        float scale = 1.2f / std::max(sprite->UnitSize().x, sprite->UnitSize().y);
        renderer.GetTransform().SetLocalScale({scale, scale, 1});
    };
    int row = 0;
    for (const char* path : {"ui/star", "ui/badge", "ui/close", "icons/finger", "ui/plus", "ui/check", "ui/purse", "ui/back", "ui/next", "ui/avatar"}) {
        auto* sprite = Load<Sprite>(path);
        Vector2 place{-2.4f + static_cast<float>(row / 5) * 3.4f, 5.6f - static_cast<float>(row % 5) * 2.8f};
        show(sprite, place);
        Lumora::FSpriteInfo info;
        if (Texture* page = Lumora::DynamicAtlasMgr::TryAddToDynamicAtlas(1, ++row, *sprite, info)) {
            const Vector4& uv = info.outerUV;
            auto width = static_cast<float>(page->Width()), height = static_cast<float>(page->Height());
            SpriteEntry entry{.name = std::string(path) + " from the page", .rect = {uv.x * width, uv.y * height, (uv.z - uv.x) * width, (uv.w - uv.y) * height}};
            show(copies.emplace_back(std::make_unique<Sprite>(page, entry)).get(), place + Vector2(1.5f, 0));
        }
    }
}

// If a key such as "shop/chests/free" has a badge, the keys above it ("shop/chests" and "shop") have one, too.
SAMPLE(badges, 0.1f) {
    using namespace Lumora;
    Object& root = MakeInterface();
    RedDotMgr::LuaSetRedDot(true, "shop/chests/free");
    RedDotMgr::LuaSetRedDot(false, "shop/coins");
    RedDotMgr::LuaSetRedDot(true, "tasks/daily");
    struct Node {
        std::string key;
        float depth;
        const char* badge;
    } nodes[] = {{"shop", 0, "dot"}, {"chests", 1, "dot"}, {"free", 2, "number"}, {"coins", 1, "dot"}, {"tasks", 0, "dot"}, {"daily", 1, "number"}};
    float top = 500;
    for (const Node& node : nodes) {
        Object& row = Make(R"({ "layer": "UI", "rect": { "size": [360, 120] }, "components": { "USimpleRect": { "color": "#5D47B0" } }, "children": [
            { "name": "Title", "layer": "UI", "rect": { "size": [360, 120] }, "components": { "UText": { "text": ")" + node.key +
                           R"(", "fontData": { "font": "text", "fontSize": 44, "alignment": "MiddleCenter" } } } } ] })", &root);
        row.GetTransform().SetLocalPosition({-240 + node.depth * 200, top});
        top -= 190;
        if (RedDotMgr::GetRedDotIsShown(node.key)) RedDotMgr::TryGetFromPool(node.badge, &row);
    }
}

// Left: a blurred picture that was taken once. Right: a blurred picture that is updated each frame. Between them: the game.
SAMPLE(blur, 0.5f) {
    using namespace Lumora;
    Object& root = MakeInterface();
    for (int i = 0; i < 77; ++i) {
        Object& brick = Make(R"({ "components": { "SpriteRenderer": { "sprite": "bricks/simple" } } })");
        brick.GetTransform().SetPosition({static_cast<float>(i % 7 - 3), static_cast<float>(i / 7 - 5)});
        if (i % 5 == 1 || i % 7 == 2) brick.SetActive(false);
        brick.Get<SpriteRenderer>()->color = i % 3 ? Color{1, 0.89f, 0.48f, 1} : Color{0.89f, 0.33f, 0.49f, 1};
    }
    const UIConfig& config = UIConfig::Instance();
    auto commands = std::make_shared<CommandList>();
    RenderTexture* live = ScreenMgr::SetDynamicBlurBuffer(*commands, Camera::Main(), config.dynamicBlurSetting);
    Camera::Main()->AddCommands(commands);
    RenderTexture* still = ScreenMgr::GetStaticScreenBlur(Camera::Main(), nullptr, config.staticBlurSetting, 0);
    static std::vector<std::unique_ptr<Material>> materials;
    materials.clear();
    for (auto [picture, x] : {std::pair(still, -370.0f), std::pair(live, 370.0f)}) {
        auto& window = *Make(R"({ "rect": { "size": [340, 1920] }, "components": { "USimpleRect": { "color": "#222F8A" } } })", &root).Get<USimpleRect>();
        window.SetLocalPos({x, 0});
        Material& material = *materials.emplace_back(std::make_unique<Material>(*MaterialLibrary::Get(MaterialLibrary::M_STATIC_BLUR)));
        material.Set("_BlurTex", static_cast<Texture*>(picture));
        window.SetMaterial(&material);
    }
}

}  // namespace
