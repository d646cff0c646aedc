#include "panels/battle/HintManager.h"

#include <string>
#include <utility>

#include "archive/SaveUtil.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalConfig.h"
#include "engine/base/Log.h"

namespace Vantorel {

REGISTER_COMPONENT(HintManager)

void HintManager::OnCreated() {
    Singleton::OnCreated();
    EventCenter::AddEventListener(ON_GAME_INIT, this, &HintManager::Init);
}

void HintManager::Init() {
    for (const engine::Ref<BaseHint>& hint : std::exchange(bgHints_, {}))
        if (hint) engine::Destroy(&hint->GetObject());
}

void HintManager::TryAddBackgroundHint(std::string_view key) {
    const HintSetting* setting = DataManager::guide().bgHintSettings.Find(std::string(key));
    if (!setting) return;
    if (!setting->hintTemplate) return engine::LogError("Hint Prefab is missing: {}", key);
    AddBackgroundHint(*setting);
    SaveUtil::SetBool(std::string(key) + "Guide", true);
}

void HintManager::AddBackgroundHint(const HintSetting& setting) {
    engine::Object& hint = engine::Copy(*setting.hintTemplate, setting.noCanvas ? &GetObject() : hintCanvas.Get());
    bgHints_.push_back(hint.Get<BaseHint>());
    bgHints_.back()->Init(setting);
}

void HintManager::RemoveBackgroundHint(BaseHint& hint) {
    std::erase(bgHints_, &hint);
    engine::Destroy(&hint.GetObject());
}

}  // namespace Vantorel
