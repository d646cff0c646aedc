#include "panels/UIManager.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "archive/EventRecord.h"
#include "archive/GameLanguage.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"
#include "engine/system/Screen.h"
#include "panels/FlyHint.h"
#include "panels/FlyIcon.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/PanelsAhead.h"
#include "panels/ScenePanelPort.h"
#include "panels/TabPanel.h"
#include "panels/TopBar.h"
#include "panels/UIResLoader.h"
#include "panels/meta/MainPanel.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UBaseText.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/GuideMgr.h"

namespace Vantorel {

REGISTER_COMPONENT(UIManager)

using engine::Vector2;
using engine::Vector3;
using Lumora::GuideMgr;
using Lumora::UWidget;

namespace {

/// Returns the text of a key. `params` are the values for its placeholders: a number, a word, or a list of words. If `params` is a function, the
/// function returns the whole text.
std::string TextOf(const std::string& key, const std::any& params) {
    if (!params.has_value()) return Language::GetTextByKey(key);
    if (const auto* words = std::any_cast<std::vector<std::string>>(&params)) return Language::Texts().Format(key, {words->begin(), words->end()});
    if (const auto* word = std::any_cast<std::string>(&params)) return Language::Texts().Format(key, {*word});
    if (const auto* number = std::any_cast<int>(&params)) return Language::Texts().Format(key, {*number});
    if (const auto* sentence = std::any_cast<std::function<std::string()>>(&params)) return (*sentence)();
    engine::LogError("the gaps of the text \"{}\" can't be filled with arguments of this type", key);
    return Language::GetTextByKey(key);
}

}  // namespace

UIManager::UIManager() = default;
UIManager::~UIManager() = default;

// --- Lifecycle ---

void UIManager::OnCreated() {
    Singleton::OnCreated();
    if (!IsTheInstance()) return;
    if (debugUtils) debugUtils->SetActive(false);
    if (!mainCamera) mainCamera = engine::Camera::Main();
    SetUpFramework();
    port_ = std::make_unique<ScenePanelPort>(*this);
}

void UIManager::BeginFramework() {
    auto loader = std::make_shared<UIResLoader>();
    Lumora::ULoader::SetLoader(loader);
    Lumora::UIConfig::SetConfig(loader->LoadAssetSync<Lumora::UIConfig>(Lumora::UIConfig::ConfigName, "Lumora/Config/UIConfig"));
    GameLanguage::TellInterface();
    Lumora::UBaseText::onInitTextById = TextOf;
}

void UIManager::SetUpFramework() {
    constexpr int GUIDE_ORDER = 32000;  // above all panels
    constexpr float CELLS_UP = 7.6f;    // half the height of the view; a world unit is a cell, as on the field
    BeginFramework();
    UWidget::SetUICamera(uiCamera.Get());
    uiCamera->size = CELLS_UP;
    UWidget::SetMainCamera(mainCamera.Get());
    UWidget::SetRootCanvas(canvas.Get());
    Lumora::ScreenMgr::Init();
    GuideMgr::Init(canvas.Get(), GUIDE_ORDER);
    GuideMgr::onSkipGuide = GuideMgr::onNextGuide = [](const std::string&) { GuideMgr::CloseActiveGuide(); };
    UWidget::onPlaySound = {this, &UIManager::PlaySound};
}

void UIManager::OnFirstFrame() {
    while (PanelsAhead::ReadyNext(*canvas)) {}  // nobody sees the delay: the scene change still covers the screen
    GuideMgr::GuideCanvas()->sortingLayer = engine::SortingLayer::FrontUI;
    if (GetScene().Name() == "MenuScene") OpenUI(GUIConst::TAB_PANEL);
    const SceneController* start = SceneController::Instance();
    if (!(start && start->agree) && !SaveUtil::HasAgreePrivacy()) OpenUI(GUIConst::PRIVACY_PANEL);
}

void UIManager::OnDisabled() {
    if (UWidget::onPlaySound.Owner() == this) UWidget::onPlaySound = {};
}

void UIManager::OnDestroyed() {
    port_ = nullptr;
    Singleton::OnDestroyed();
}

void UIManager::PlaySound(const std::string& id) { SoundManager::Play(id); }

// --- Panels ---

BasePanel* UIManager::OpenUI(std::string_view id, engine::Object* parent) {
    const PanelInfo* row = GUIConst::Find(id);
    if (!row) {
        engine::LogError("UI({}) not exist!", id);
        return nullptr;
    }
    if (!GUIConst::HasPanel(id)) return nullptr;
    EventRecord::OnEnterUI(id);
    if (BasePanel* open = TryGetUIIns(id)) {
        open->ShowSelf();
        return open;
    }
    auto* panel = dynamic_cast<BasePanel*>(Make(*row, id, parent));
    if (!panel) return nullptr;
    if (row->order >= 0) Lumora::ButtonTooltip::CloseAll(false);  // they would cover it; banners lie below them
    panel->panelID = id;
    uiInsDic_[panel->panelID] = panel;
    PushStack(id);
    return panel;
}

engine::Component* UIManager::Make(const PanelInfo& row, std::string_view id, engine::Object* parent) {
    auto source = Lumora::ULoader::Instance().LoadAssetSync<engine::Template>(std::string(id), row.path);
    UWidget* widget = Lumora::Utils::InstantiateWidget(Lumora::FWidgetTemplate(source).Source(), parent ? parent : &canvas->GetObject());
    if (!widget) {
        Lumora::ULoader::Instance().UnloadAsset(std::string(id), row.path);
        return nullptr;
    }
    engine::Object& object = widget->GetObject();
    Lumora::Utils::SetLayer(object, engine::Layer::UI, true);  // the only layer that the UI camera draws
    if (!object.Get<engine::Canvas>()) {
        auto& own = object.Add<engine::Canvas>();
        own.overridesSorting = true;
        own.sortingLayer = row.layer;
        own.order = row.order;
    }
    if (!object.Get<Lumora::GraphicRaycasterPro>()) object.Add<Lumora::GraphicRaycasterPro>();
    return &object.AddComponent(*engine::FindComponentClass(row.component));
}

void UIManager::OpenUI(std::string_view id, float delay, std::shared_ptr<BaseInfo> info) {
    Start(OpenLater(std::string(id), delay, std::move(info)));
}

engine::Routine UIManager::OpenLater(std::string id, float delay, std::shared_ptr<BaseInfo> info) {
    co_await engine::Seconds(delay);
    if (GuideManager::IsAnyGuiding()) co_return;
    BasePanel* panel = OpenUI(id);
    if (panel && info) panel->Init(std::move(info));
}

void UIManager::CloseUI(std::string_view id) {
    const PanelInfo* row = GUIConst::Find(id);
    if (!row) return engine::LogError("UI({}) not exist!", id);
    engine::Ref<BasePanel> panel = TryGetUIIns(id);
    if (!panel) return engine::LogError("UI({}) has not been instantiated!", id);
    std::string closed(id);  // a copy: `id` may refer to the panel's own string
    panel->BeforeClose();
    Lumora::ULoader::Instance().UnloadAsset(closed, row->path);
    if (panel) panel->root->DestroySafely();
    uiInsDic_.erase(closed);
    PopStack(closed);
}

BasePanel* UIManager::TryGetUIIns(std::string_view id) const {
    auto open = uiInsDic_.find(id);
    return open == uiInsDic_.end() ? nullptr : open->second.Get();
}

BasePanel* UIManager::GetUIIns(std::string_view id) const {
    BasePanel* panel = TryGetUIIns(id);
    if (!panel) engine::LogError("UI({}) has not opened!", id);
    return panel;
}

bool UIManager::ShowsBetween(int below, int above) const {
    return std::ranges::any_of(uiInsDic_, [&](const auto& open) {
        const BasePanel* panel = open.second.Get();
        int order = panel ? panel->GetObject().Get<engine::Canvas>()->order : 0;  // the template's own canvas may differ from the row
        return panel && panel->IsActive() && order > below && order < above;
    });
}

/// The panels that show what the player has just got.
static constexpr std::string_view REVEALS[] = {GUIConst::REWARD_PANEL, GUIConst::CHIP_UNBOX_PANEL};

bool UIManager::IsRevealing() const {
    return std::ranges::any_of(REVEALS, [this](std::string_view id) { return HasUIIns(id); });
}

void UIManager::CheckAllButton() {
    for (const auto& [id, panel] : std::map(uiInsDic_))  // a copy, because a panel may open another one
        if (panel) panel->CheckButtons();
    for (const auto& bar : topbarStack_)
        if (bar) bar->ShowPlusButtons();
}

void UIManager::CheckUnlocks() {
    CheckAllButton();
    if (IsRevealing()) return;  // the reveal calls this when it closes
    if (SceneController::IsChangingScene()) return;  // nobody would see an announcement; the next home makes it
    if (auto* home = Get<MainPanel>(GUIConst::MAIN_PANEL)) home->RefreshBtnActive();
    else if (auto* tabs = Get<TabPanel>(GUIConst::TAB_PANEL)) tabs->CheckUnlockAndGuide();
}

// --- The stack of open panels ---

/// Whether the open panel `open` stays above the panel `id`. Questions and reveals may open by themselves at any moment, so other panels open and
/// close below them.
static bool StaysAbove(const std::string& open, std::string_view id) {
    bool isQuestion = open == GUIConst::CHECK_BOX || open == GUIConst::PRIVACY_PANEL, isReveal = std::ranges::count(REVEALS, open) > 0;
    return (isQuestion || isReveal) && GUIConst::Find(id)->order < GUIConst::Find(open)->order;
}

void UIManager::PushStack(std::string_view id) {
    if (std::find(uiStack_.begin(), uiStack_.end(), id) != uiStack_.end()) return;
    if (id == GUIConst::MASK_PANEL || id == GUIConst::SKIP_GUIDE_PANEL) return;  // these may close before panels that were opened later
    auto place = uiStack_.end();
    while (place != uiStack_.begin() && StaysAbove(*(place - 1), id)) --place;
    uiStack_.emplace(place, id);
}

void UIManager::PopStack(std::string_view id) {
    auto place = std::find(uiStack_.begin(), uiStack_.end(), id);
    if (place == uiStack_.end()) return;
    bool isTop = std::all_of(place + 1, uiStack_.end(), [id](const std::string& open) { return StaysAbove(open, id); });
    if (!isTop) engine::LogError("UI栈未按顺序弹出");
    uiStack_.erase(place, isTop ? place + 1 : uiStack_.end());
}

void UIManager::ClearHigherPanel(std::string_view id) {
    if (std::find(uiStack_.begin(), uiStack_.end(), id) != uiStack_.end()) CloseDownTo(id);
}

void UIManager::CloseDownTo(std::string_view id) {
    const BasePanel* holder = TryGetUIIns(id);
    while (!uiStack_.empty() && uiStack_.back() != id) {
        std::string top = uiStack_.back();
        const BasePanel* panel = TryGetUIIns(top);
        if (panel && holder && panel->GetObject().IsChildOf(holder->GetObject())) return;
        if (panel) CloseUI(top);
        else PopStack(top);
    }
}

// --- Top bar ---

void UIManager::PushTopBar(TopBar& bar) { topbarStack_.emplace_back(&bar); }

TopBar* UIManager::GetTopBar() {
    while (!topbarStack_.empty() && !topbarStack_.back()) topbarStack_.pop_back();
    return topbarStack_.empty() ? nullptr : topbarStack_.back().Get();
}

// --- Toasts and flying icons ---

void UIManager::OpenFlyHint(std::string_view content, bool translate, float time) {
    OpenFlyHint([text = std::string(content), translate] { return translate ? Language::GetTextByKey(text) : text; }, time);
}

void UIManager::OpenFlyHint(std::function<std::string()> words, float time) {
    auto* hint = dynamic_cast<FlyHint*>(Make(*GUIConst::Find(GUIConst::FLY_HINT), GUIConst::FLY_HINT, nullptr));
    if (hint) hint->Init(std::move(words), time);
}

void UIManager::SpawnIcons(ItemType type, int num, Vector2 screenPos) {
    int count = num > 1 ? static_cast<int>(std::ceil(2 * std::log(static_cast<float>(num)))) : 0;
    const ItemConfig* shown = DataManager::resource().GetConfig(type);
    for (int i = 0; i < count && shown; ++i) SpawnIcon(shown->Icon, screenPos, GetEndPos(type), nullptr, false);
    Start(TopBarGetAnim(type, 0.9f));
}

void UIManager::SpawnSystem(engine::AssetRef<engine::Sprite> icon, Vector2 startScreenPos, Vector2 endScreenPos, Vector2 size, bool isLast) {
    feature_ = &SpawnIcon(std::move(icon), startScreenPos, endScreenPos, &size, isLast);
}

engine::Object& UIManager::SpawnIcon(engine::AssetRef<engine::Sprite> icon, Vector2 start, Vector2 end, const Vector2* size, bool checkUnlock) {
    engine::Object& made = engine::Copy(*flyIcon, &effectCanvas->GetObject());
    auto& rect = dynamic_cast<engine::RectTransform&>(made.GetTransform());
    const engine::RectTransform& ground = effectCanvas->GetRectTransform();
    rect.SetAnchoredPosition(Screen2AnchoredPosition(ground, start));
    if (size) rect.SetSizeDelta(*size);
    made.Get<FlyIcon>()->Init(Screen2AnchoredPosition(ground, end), std::move(icon), checkUnlock);
    return made;
}

Vector2 UIManager::GetEndPos(ItemType type) {
    const TopBar* bar = GetTopBar();
    if (const Lumora::UImage* icon = bar ? bar->IconOf(type) : nullptr) return UI2ScreenPosition(icon->Position());
    engine::Vector2Int screen = engine::Screen::Size();
    int x = type == ItemType::Coin && !bar ? screen.x / 4 : type == ItemType::Diamond && !bar ? screen.x * 3 / 4 : screen.x / 2;
    return {static_cast<float>(x), static_cast<float>(screen.y * 19 / 20)};
}

engine::Routine UIManager::TopBarGetAnim(ItemType type, float time) {
    co_await engine::RealSeconds(time);
    SoundManager::Play(DataManager::global().coinCollect);
    if (TopBar* bar = GetTopBar()) bar->PlayGetItemAnim(type);
}

// --- Conversion of positions ---

Vector2 UIManager::UI2ScreenPosition(const Vector3& pos) const { return uiCamera->WorldToScreen(pos).XY(); }
Vector3 UIManager::Screen2WorldPosition(Vector2 screenPos) const { return mainCamera->ScreenToWorld(screenPos).XY(); }
Vector2 UIManager::World2ScreenPosition(const Vector3& pos) const { return mainCamera->WorldToScreen(pos).XY(); }
Vector2 UIManager::Screen2AnchoredPosition(const engine::RectTransform& rt, Vector2 screenPos) const {
    return Lumora::Utils::ScreenPointToLocalPoint(uiCamera.Get(), rt, screenPos);
}
Vector3 UIManager::Screen2UIPotision(const engine::RectTransform& rt, Vector2 screenPos) const {
    return rt.ToWorld(Screen2AnchoredPosition(rt, screenPos));
}

}  // namespace Vantorel
