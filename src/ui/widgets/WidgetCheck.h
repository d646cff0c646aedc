// Finds mistakes in the widgets of templates that the game would silently ignore: unknown methods and controllers, texts in place of numbers and
// more.
#pragma once

#include <functional>
#include <string>

namespace engine {
class Object;
}

namespace Lumora {

/// A widget that checks its own settings: `FindMistakes` calls `report` for each invalid setting, with the field and the problem.
class ICheckedWidget {
public:
    using Report = std::function<void(const std::string& field, const std::string& problem)>;
    virtual ~ICheckedWidget() = default;
    virtual void FindMistakes(const Report& report) const = 0;
};

/// Logs an error for each mistake in a tree of widgets, with file, path and field. `UIConfig` has to be loaded.
void CheckWidgets(const engine::Object& tree, const std::string& file);

}  // namespace Lumora
