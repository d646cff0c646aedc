#include "engine/scene/ClassRegistry.h"

#include <cxxabi.h>

#include <cassert>
#include <cstdlib>
#include <map>

namespace engine {

namespace {
std::map<std::string, ComponentClass*, std::less<>>& Classes() {
    static std::map<std::string, ComponentClass*, std::less<>> classes;
    return classes;
}
}  // namespace

std::string ReadableClassName(const std::type_info& type) {
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? readable : type.name();
    std::free(readable);
    size_t colon = name.rfind("::", name.find('<'));
    return colon == std::string::npos ? name : name.substr(colon + 2);
}

const ComponentClass* FindComponentClass(std::string_view name) {
    auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

bool RegisterComponentClass(ComponentClass& description) {
    bool isNew = Classes().emplace(description.name, &description).second;
    assert(isNew && "two component classes have this name");
    return isNew;
}

}  // namespace engine
