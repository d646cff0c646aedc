#include "ui/core/Defines.h"

#include <unordered_map>

#include "engine/canvas/RectTransform.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"

namespace Lumora {

namespace {

engine::Ref<engine::Object> root, emptyObject, tempRoot;
// Created again with each new white texture, which is destroyed with its engine.
std::unique_ptr<engine::Sprite> whiteSprite;
engine::Ref<engine::Texture> whiteTexture;

}  // namespace

FText Defines::GetPageDesc(FText page) {
    static const std::unordered_map<FText, FText> descriptions{
        {C_BTN_NORMAL, FText("正常")},         {C_BTN_PRESSED, FText("按下")},          {C_BTN_HIGHLIGHT, FText("高亮")},
        {C_BTN_FOCUS, FText("焦点")},          {C_BTN_DISABLED, FText("禁用")},         {C_BTN_S_NORMAL, FText("选中正常")},
        {C_BTN_S_PRESSED, FText("选中按下")},  {C_BTN_S_HIGHLIGHT, FText("选中高亮")},  {C_BTN_S_FOCUS, FText("选中焦点")},
        {C_BTN_S_DISABLED, FText("选中禁用")}, {C_EXPAND_OPENED, FText("打开")},        {C_EXPAND_CLOSED, FText("关闭")},
        {C_SORT_DEFAULT, FText("无序")},       {C_SORT_FORWARD, FText("顺序")},         {C_SORT_REVERSE, FText("逆序")},
        {C_ACTIVE_ENABLED, FText("激活")},     {C_PLATFORM_MOBILE, FText("手游")},      {C_PLATFORM_STANDALONE, FText("端游")},
        {C_PLATFORM_CONSOLE, FText("主机")},   {C_LOCALIZATION_CHINESE, FText("中文")}, {C_LOCALIZATION_ENGLISH, FText("英文")},
        {C_DIRECTION_NONE, FText("无向")},     {C_DIRECTION_UP, FText("上")},           {C_DIRECTION_DOWN, FText("下")},
        {C_DIRECTION_LEFT, FText("左")},       {C_DIRECTION_RIGHT, FText("右")},
    };
    auto found = descriptions.find(page);
    return found == descriptions.end() ? FText() : found->second;
}

engine::Object& Defines::Root() {
    if (!root) {
        root = &engine::MakeObject("Lumora");
        root->SetLayer(LAYER_UI);
        root->KeepThroughSceneChanges();
    }
    return *root;
}

engine::Object& Defines::EmptyObject() {
    if (!emptyObject) {
        emptyObject = &engine::MakeObject("EmptyObject", &Root());
        emptyObject->SetTransform(std::make_unique<engine::RectTransform>());
    }
    return *emptyObject;
}

engine::Object& Defines::TempRoot() {
    if (!tempRoot) tempRoot = &engine::MakeObject("Lumora(Temp)");
    return *tempRoot;
}

engine::Texture& Defines::WhiteTexture() { return engine::Texture::White(); }
engine::Texture& Defines::BlackTexture() { return engine::Texture::Black(); }

engine::Sprite& Defines::WhiteSprite() {
    if (!whiteTexture) {
        whiteTexture = &WhiteTexture();
        whiteSprite = std::make_unique<engine::Sprite>(whiteTexture.Get(), engine::SpriteEntry{.rect = {0, 0, 4, 4}, .pivot = {0, 0}});
    }
    return *whiteSprite;
}

}  // namespace Lumora
