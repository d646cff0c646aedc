#include "panels/UIResLoader.h"

#include "engine/scene/Assets.h"

namespace Vantorel {

namespace {

/// The path below the content folder: removes the prefix "Assets/Resources/" and the extension, if there are any.
std::string ContentPath(std::string url) {
    constexpr std::string_view FOLDER = "Assets/Resources/";
    if (url.starts_with(FOLDER)) url.erase(0, FOLDER.size());
    return url.substr(0, url.rfind('.'));
}

}  // namespace

Lumora::ULoader::AnyAsset UIResLoader::LoadSync(const std::type_info& type, const std::string& id, const std::string& url) {
    if (id.empty() || url.empty()) return nullptr;
    auto [entry, isNew] = m_Id2Refs.try_emplace(id);
    if (isNew) entry->second.res = engine::LoadAsset(type, ContentPath(url));
    ++entry->second.count;
    return entry->second.res;
}

void UIResLoader::Load(const std::type_info& type, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) {
    AnyAsset asset = LoadSync(type, id, url);
    if (onComplete) onComplete(bool(asset), asset);
}

void UIResLoader::UnloadAsset(const std::string& id, const std::string& url) {
    if (!url.empty()) CancelLoading(id);
}

void UIResLoader::CancelLoading(const std::string& id) {
    auto entry = m_Id2Refs.find(id);
    if (entry != m_Id2Refs.end() && --entry->second.count == 0) m_Id2Refs.erase(entry);
}

int UIResLoader::UserCount(const std::string& id) const {
    auto entry = m_Id2Refs.find(id);
    return entry == m_Id2Refs.end() ? 0 : entry->second.count;
}

}  // namespace Vantorel
