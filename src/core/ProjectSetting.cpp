#include "core/ProjectSetting.h"

#include "engine/base/Statics.h"

namespace Vantorel {

namespace {

ProjectSetting setting;
AT_START = engine::RegisterReset([] { setting = ProjectSetting(); });

}  // namespace

ProjectSetting& ProjectSetting::Get() { return setting; }

}  // namespace Vantorel
