#include "source/Features/BattleView/Director/QuibUIView.h"

namespace Quib {

void QuibUIView::SelectAttacker(const Battle::VadovCharacter&, const Battle::CharacterList&) {
  Engine::NotBuilt("QuibUIView::SelectAttacker");
}
void QuibUIView::SelectDefender(const Battle::VadovCharacter&, bool, bool) {
  Engine::NotBuilt("QuibUIView::SelectDefender");
}
void QuibUIView::HideSelection() { Engine::NotBuilt("QuibUIView::HideSelection"); }
void QuibUIView::ShowUI() { Engine::NotBuilt("QuibUIView::ShowUI"); }
void QuibUIView::HideUI() { Engine::NotBuilt("QuibUIView::HideUI"); }
void QuibUIView::StealthDefenderSelection(const std::string&, const std::string&) {
  Engine::NotBuilt("QuibUIView::StealthDefenderSelection");
}
void QuibUIView::TauntDefenderSelection(const std::string&, const std::string&) {
  Engine::NotBuilt("QuibUIView::TauntDefenderSelection");
}
void QuibUIView::PingVadovTargets(const Ids&, const Ids&, const Ids&) {
  Engine::NotBuilt("QuibUIView::PingVadovTargets");
}
void QuibUIView::AddStatusBar(Battle::VadovCharacter&) { Engine::NotBuilt("QuibUIView::AddStatusBar"); }
void QuibUIView::ShowStatusBar(const Battle::VadovCharacter&) { Engine::NotBuilt("QuibUIView::ShowStatusBar"); }
void QuibUIView::RemoveStatusBar(const std::string&) { Engine::NotBuilt("QuibUIView::RemoveStatusBar"); }
void QuibUIView::UpdateActionTimerBar(const std::string&, std::optional<float>, float, float) {
  Engine::NotBuilt("QuibUIView::UpdateActionTimerBar");
}
void QuibUIView::PingActionTimerBar(const std::string&) { Engine::NotBuilt("QuibUIView::PingActionTimerBar"); }
void QuibUIView::TogglePersonalitySkillBuff(const std::string&, const Battle::ISkill&, bool) {
  Engine::NotBuilt("QuibUIView::TogglePersonalitySkillBuff");
}

}  // namespace Quib
