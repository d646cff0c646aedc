#include "ui/game/battle/AimGrid.h"

#include "core/Constants.h"

namespace Vantorel {

REGISTER_COMPONENT(AimGrid)

static std::string Round(const std::string& round) { return Language::GetTextByKey(Language::Round) + " " + round; }

void AimGrid::OnCreated() { self = GetObject().Get<Lumora::UComponent>(); }

void AimGrid::Show(Page page, const std::string& words) {
    self->TryChangePage("state", page);
    text->SetText(words);
}

void AimGrid::SetRound(const std::string& round) { Show(ROUND, Round(round)); }
void AimGrid::SetBoss() { Show(BOSS, Language::GetTextByKey(Language::Boss)); }
void AimGrid::SetEndless(const std::string& level, const std::string& round) {
    Show(ROUND, Language::GetTextByKey(Language::EndlessLevel) + " " + level + " | " + Round(round));
}

}  // namespace Vantorel
