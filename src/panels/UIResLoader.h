// Loads the templates, sprites and settings of the UI framework from the game's content, by path.
//
// Assets are cached by their loading id and reference-counted: each load counts one user more, each unload one less, and the asset leaves the cache
// with its last user. Only the first load of an id uses the path.
#pragma once

#include <string>
#include <unordered_map>

#include "ui/core/ULoader.h"

namespace Vantorel {

class UIResLoader final : public Lumora::ULoader {
public:
    void UnloadAsset(const std::string& id, const std::string& url) override;
    void CancelLoading(const std::string& id) override;

    /// Returns the reference count of the asset with this loading id: its loads minus its unloads.
    int UserCount(const std::string& id) const;

protected:
    void Load(const std::type_info& type, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) override;
    AnyAsset LoadSync(const std::type_info& type, const std::string& id, const std::string& url) override;

private:
    struct ResCounter {
        AnyAsset res;  ///< the loaded asset; null if there is none at the path
        int count = 0;
    };
    std::unordered_map<std::string, ResCounter> m_Id2Refs;
};

}  // namespace Vantorel
