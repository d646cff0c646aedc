#include "core/data/Override.h"

#include "core/Statics.h"

namespace Vantorel {

namespace {
int templateIndex = 0, backgroundIndex = 0;
const bool registered = RegisterReset([] { templateIndex = backgroundIndex = 0; });
}  // namespace

int& CurrentLook::TemplateIndex() { return templateIndex; }
int& CurrentLook::BackgroundIndex() { return backgroundIndex; }

}  // namespace Vantorel
