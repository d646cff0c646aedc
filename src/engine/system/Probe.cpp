#include "engine/system/Probe.h"

#include <map>

#include "engine/scene/Scene.h"

namespace engine {

namespace {
std::map<std::string, ProbeFunction, std::less<>>& Probes() {
    static std::map<std::string, ProbeFunction, std::less<>> probes{{"scene", [] { return CurrentScene().Name(); }}};
    return probes;
}
}  // namespace

bool RegisterProbe(std::string name, ProbeFunction read) { return Probes().emplace(std::move(name), std::move(read)).second; }

std::string ReadProbe(std::string_view name) {
    auto found = Probes().find(name);
    return found == Probes().end() ? std::string() : found->second();
}

std::vector<std::string> ProbeNames() {
    std::vector<std::string> names;
    for (const auto& [name, read] : Probes()) names.push_back(name);
    return names;
}

}  // namespace engine
