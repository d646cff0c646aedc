// A loader whose templates arrive when the test calls `Arrive`. It also records which addresses were unloaded.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "ui/framework/core/ULoader.h"

namespace test {

class LateLoader final : public Lumora::ULoader {
public:
    std::map<std::string, std::unique_ptr<engine::Template>> templates;
    std::vector<std::string> unloaded;  ///< addresses, in order

    /// Makes a template available: a plain widget, whose name is its address.
    void Offer(const std::string& url) {
        templates[url] = engine::ParseTemplate(
            R"({ "name": ")" + url + R"(", "rect": { "size": [10, 20], "position": [5, 5] }, "components": { "UWidget": {} } })", url);
    }
    /// Completes all loads that are waiting. Those of unknown addresses fail.
    void Arrive() {
        for (auto& [id, request] : std::exchange(requests_, {})) request();
    }
    size_t PendingCount() const { return requests_.size(); }

    void UnloadAsset(const std::string&, const std::string& url) override { unloaded.push_back(url); }
    void CancelLoading(const std::string& id) override { requests_.erase(id); }

protected:
    void Load(const std::type_info&, const std::string& id, const std::string& url, OnComplete<engine::Asset> onComplete) override {
        requests_[id] = [this, url, onComplete] { onComplete(templates.contains(url), Find(url)); };
    }
    AnyAsset LoadSync(const std::type_info&, const std::string&, const std::string& url) override { return Find(url); }

private:
    AnyAsset Find(const std::string& url) {
        auto found = templates.find(url);
        return found == templates.end() ? nullptr : found->second.get();
    }
    std::map<std::string, std::function<void()>> requests_;
};

}  // namespace test
