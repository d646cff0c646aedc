// Where the interface gets its templates, pictures and settings: the game's content, by path.
//
// What was loaded belongs to the load id, and stays as long as somebody holds it: each load counts one user more, each unload one less. Only
// the first load of an id looks at the path.
#pragma once

#include <string>
#include <unordered_map>

#include "ui/framework/core/ULoader.h"

namespace Vantorel {

class UIResLoader final : public Lumora::ULoader {
public:
    void UnloadAsset(const std::string& id, const std::string& url) override;
    void CancelLoading(const std::string& id) override;

    /// How many hold what was loaded under an id.
    int UserCount(const std::string& id) const;

protected:
    void Load(const std::type_info& type, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) override;
    AnyAsset LoadSync(const std::type_info& type, const std::string& id, const std::string& url) override;

private:
    struct ResCounter {
        AnyAsset res;  ///< null when there is nothing at the path
        int count = 0;
    };
    std::unordered_map<std::string, ResCounter> m_Id2Refs;
};

}  // namespace Vantorel
