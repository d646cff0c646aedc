#include "battle/levels/LevelUpdate.h"

#include <algorithm>
#include <memory>

#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "battle/GameManager.h"
#include "battle/levels/SubLevelLayout.h"
#include "core/HttpConst.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "engine/base/Statics.h"

namespace Vantorel {

static std::shared_ptr<LevelUpdate> current;
AT_START = engine::RegisterReset([] { current.reset(); });

static const std::string PLAN_CATALOGUE = std::string(SubLevel::PLANS) + "PlanConfig";
static constexpr const char *CATALOGUE = "/RuntimeLoadConfig", *WAITING = "_Temp";

bool LevelUpdate::isUpdating() { return current != nullptr; }

void LevelUpdate::TryUpdatePlan() {
    if (current) return;
    current = std::make_shared<LevelUpdate>();
    current->Fetch(PLAN_CATALOGUE, &LevelUpdate::OnPlansFetched);
}

void LevelUpdate::Fetch(const std::string& file, Next next) {
    // An answer may come when this update has ended, and another one runs already: then it is ignored.
    auto running = [self = std::weak_ptr(current)] {
        auto update = self.lock();
        return update == current ? update : nullptr;
    };
    PlatformPort::Get().Download(
        HttpConst::contentUrl(file), file + WAITING,
        [running, next, file](const std::string&, const std::string&) {
            if (auto update = running()) ((*update).*next)(file);
        },
        [running] {
            if (running()) current.reset();
        });
}

/// Returns the file in use; default values if there is none yet.
template <class Config>
static Config ReadOwn(const std::string& file) {
    Config own;
    if (engine::FileExists(engine::FileRoot::Data, file) || engine::FileExists(engine::FileRoot::Content, file))
        static_cast<void>(SerializeUtil::TryLoadZipObject(file, own));
    return own;
}

void LevelUpdate::OnPlansFetched(const std::string& path) {
    SubLevel::PlanSelectConfig plans;
    plan_ = SceneController::LoadPath();
    bool isRead = SerializeUtil::TryLoadZipObject(path + WAITING, plans);
    if (isRead && ReadOwn<SubLevel::PlanSelectConfig>(path).timestamp < plans.timestamp) {
        auto drawn = plans.DrawFolder();
        if (!drawn) return current.reset();
        plan_ = *drawn;
        ready_.push_back(path);
    }
    Fetch(plan_ + CATALOGUE, &LevelUpdate::OnCatalogueFetched);
}

void LevelUpdate::OnCatalogueFetched(const std::string& path) {
    SubLevel::RuntimeLoadConfig fetched;
    bool isUsable = SerializeUtil::TryLoadZipObject(path + WAITING, fetched) && fetched.timestamp > 0 && !fetched.mainLine.empty();
    if (!isUsable) return current.reset();  // a new set of levels would have no list, or no levels
    if (auto own = ReadOwn<SubLevel::RuntimeLoadConfig>(path); own.timestamp < fetched.timestamp) {
        ready_.push_back(path);
        std::vector<std::string> layouts;
        for (LevelType type : {LevelType::MainLine, LevelType::Challenge, LevelType::Endless, LevelType::Bonus}) {
            const std::vector<LevelNumber>& known = *own.GetLevels(type);
            for (const LevelNumber& level : *fetched.GetLevels(type)) {
                auto same = std::ranges::find(known, level.name, &LevelNumber::name);
                if (same != known.end() && same->timestamp >= level.timestamp) continue;
                auto file = engine::JoinUntrusted(plan_ + "/", level.name);
                if (!file) return current.reset();
                layouts.push_back(*file);
            }
        }
        loadingCnt_ = static_cast<int>(layouts.size());
        for (const std::string& layout : layouts)
            if (current.get() == this) Fetch(layout, &LevelUpdate::OnLayoutFetched);
        if (!layouts.empty()) return;
    }
    PutInPlace();
}

void LevelUpdate::OnLayoutFetched(const std::string& path) {
    SubLevel::SubLevelLayoutConfig layout;
    if (!SerializeUtil::TryLoadZipObject(path + WAITING, layout)) return current.reset();  // the battle could not read it either
    ready_.push_back(path);
    if (--loadingCnt_ == 0) PutInPlace();
}

void LevelUpdate::PutInPlace() {
    std::ranges::reverse(ready_);  // layouts first: no catalogue ever names a level that is not there
    for (const std::string& file : ready_) {
        auto text = engine::ReadFile(engine::FileRoot::Data, file + WAITING);
        if (!text || !engine::WriteSafely(file, *text)) return current.reset();
    }
    if (ready_.empty()) return current.reset();
    if (GameManager::Instance() || SceneController::IsChangingScene()) {
        SaveUtil::SetString(SaveConst::keyPlanPath, plan_);  // at the next start: in another plan the running battle would be another level's
    } else {
        SceneController::SwitchPlan(plan_);
        PanelPort::Get().Tell(PanelIds::CHOOSE_PANEL, PanelRequest::GenerateLevels);
    }
    current.reset();
}

}  // namespace Vantorel
