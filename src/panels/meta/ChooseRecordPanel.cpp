#include "panels/meta/ChooseRecordPanel.h"

#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "engine/base/Log.h"
#include "panels/Words.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

REGISTER_COMPONENT(ChooseRecordPanel)

namespace {

/// Returns how long ago `moment` (UTC seconds) was, in the largest unit of which at least two have passed; "just now" below two minutes.
std::string PlayedText(int moment) {
    int passed = std::max(0, GameUtil::GetUtcSecondTimestamp() - moment);
    if (passed >= 2 * DAY) return Language::Texts().Format("record_days", {passed / DAY});
    if (passed >= 2 * HOUR) return Language::Texts().Format("record_hours", {passed / HOUR});
    if (passed >= 2 * MINUTE) return Language::Texts().Format("record_minutes", {passed / MINUTE});
    return Language::GetTextByKey("record_now");
}

}  // namespace

void ChooseRecordPanel::Init(std::shared_ptr<BaseInfo> baseInfo) {
    BasePanel::Init(std::move(baseInfo));
    const auto* records = Info<ChooseRecordInfo>();
    if (!records) return engine::LogError("ChooseRecordPanel needs a ChooseRecordInfo when it is opened");
    Show("Here/", records->here);
    Show("Server/", records->server);
}

void ChooseRecordPanel::Show(const char* part, const ChooseRecordInfo::Side& side) {
    auto write = [&](const char* name, std::function<std::string()> words) {
        engine::Ref<Lumora::UText> line;
        Bind(line, std::string(part) + name);
        SetWords(*line, std::move(words));
    };
    write("Level", [level = side.level] { return Language::Texts().Format(Language::EndlessLevel, {level}); });
    write("Coins", [coins = side.coins] { return SceneController::FixNumberToInt(static_cast<float>(coins)); });
    write("Played", [moment = side.playedAt] { return PlayedText(moment); });
    engine::Ref<Lumora::UButton> button;
    Bind(button, std::string(part) + "Take");
    button->onClick.AddListener(this, &BasePanel::OnCloseClick);  // first, because `take` may leave the home
    button->onClick.AddListener([take = side.take](Lumora::UContent*, Lumora::FPointerEventData&) { take(); });
}

}  // namespace Vantorel
