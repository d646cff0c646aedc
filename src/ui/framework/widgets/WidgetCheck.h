// Looks for what would read as nothing at run time: unknown methods, controllers and pages, values that are no numbers, too many pages.
#pragma once

#include <functional>
#include <string>

namespace engine {
class Object;
}

namespace Lumora {

/// A widget with values of its own that may not make sense: it tells field and problem of each.
class ICheckedWidget {
public:
    using Report = std::function<void(const std::string& field, const std::string& problem)>;
    virtual ~ICheckedWidget() = default;
    virtual void FindMistakes(const Report& report) const = 0;
};

/// Logs an error for each mistake in a tree of widgets, with its file, path and field. Needs the configuration.
void CheckWidgets(const engine::Object& tree, const std::string& file);

}  // namespace Lumora
