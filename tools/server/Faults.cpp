#include "Faults.h"

#include <algorithm>

#include "engine/base/Json.h"

void Faults::Order(const std::string& line) {
    Fault fault;
    engine::ReadJsonText(line, fault, engine::ReadRules::STRICT, "the ordered fault");
    ordered_.push_back(std::move(fault));
}

Fault Faults::Take(const std::string& path) {
    auto found = std::ranges::find(ordered_, path, &Fault::path);
    if (found == ordered_.end()) return {};
    Fault fault = *found;
    if (--found->times <= 0) ordered_.erase(found);
    return fault;
}
