#include "core/data/Override.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {
int templateIndex = 0, backgroundIndex = 0;
AT_START = engine::RegisterReset([] { templateIndex = backgroundIndex = 0; });
}  // namespace

int& CurrentLook::TemplateIndex() { return templateIndex; }
int& CurrentLook::BackgroundIndex() { return backgroundIndex; }

}  // namespace Vantorel
