// Looks for what would read as nothing at run time: unknown methods, controllers and pages, values that are no numbers, too many pages.
#pragma once

#include <string>

namespace engine {
class Object;
}

namespace Lumora {

/// Logs an error for each mistake in a tree of widgets, with its file, path and field. Needs the configuration.
void CheckWidgets(const engine::Object& tree, const std::string& file);

}  // namespace Lumora
