#include "panels/battle/AimGrid.h"

#include <utility>

#include "core/Language.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(AimGrid)

static std::string Round(const std::string& round) { return Language::GetTextByKey(Language::Round) + " " + round; }

void AimGrid::OnCreated() { self = GetObject().Get<Lumora::UComponent>(); }

void AimGrid::Show(Page page, std::function<std::string()> words) {
    self->TryChangePage("state", page);
    SetWords(*text, std::move(words));
}

void AimGrid::SetRound(const std::string& round) {
    Show(ROUND, [round] { return Round(round); });
}
void AimGrid::SetBoss() {
    Show(BOSS, [] { return Language::GetTextByKey(Language::Boss); });
}
void AimGrid::SetEndless(const std::string& level, const std::string& round) {
    Show(ROUND, [level, round] { return Language::Texts().Format(Language::EndlessLevel, {level}) + " | " + Round(round); });
}

}  // namespace Vantorel
