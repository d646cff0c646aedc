// A `ULoader` for tests of slow loading: its templates arrive only when the test calls `Arrive`. It also records which URLs were unloaded.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Template.h"
#include "ui/core/ULoader.h"

namespace test {

class LateLoader final : public Lumora::ULoader {
public:
    std::map<std::string, std::unique_ptr<engine::Template>> templates;
    std::vector<std::string> unloaded;  ///< URLs in the order of unloading

    /// Makes a template available at this URL: a plain widget, which has the URL as its name.
    void Offer(const std::string& url) {
        templates[url] = engine::ParseTemplate(
            R"({ "name": ")" + url + R"(", "rect": { "size": [10, 20], "position": [5, 5] }, "components": { "UWidget": {} } })", url);
    }
    /// Completes all waiting loads. Loads of URLs that were not offered fail.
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
