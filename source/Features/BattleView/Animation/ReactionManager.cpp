#include "source/Features/BattleView/Animation/ReactionManager.h"

#include <ranges>

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Stage/AnimationManager.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"

namespace Quib {

using namespace Battle;

// ---- The results of the battle rules

void ReactionManager::ResetReactions() { _targetsReactions.clear(); }

static ESkillReaction ReactionTo(const BaseEffectOutcome& outcome) {
  const auto* damage = outcome.As<DamageOutcome>();
  if (damage && damage->IsCriticalHit) return ESkillReaction::Critical;
  const bool isMissed = outcome.IsAny(KindsOf(EOutcomeKind::MissOutcome, EOutcomeKind::DodgeOutcome));
  return isMissed ? ESkillReaction::Miss : ESkillReaction::Hit;
}

static constexpr ESkillReaction _weakestFirst[] = {ESkillReaction::Miss, ESkillReaction::Hit, ESkillReaction::Critical};
static ESkillReaction Stronger(ESkillReaction a, ESkillReaction b) {
  return std::ranges::max(a, b, {}, [](ESkillReaction one) { return std::ranges::find(_weakestFirst, one); });
}

void ReactionManager::SetReactions(OutcomeView outcomes) {
  ResetReactions();
  for (const BaseEffectOutcome* outcome : outcomes) {
    const std::string& id = outcome->Target->UniqueId;
    const auto entry = std::ranges::find(_targetsReactions, id, &std::pair<std::string, ESkillReaction>::first);
    if (entry == _targetsReactions.end()) {
      _targetsReactions.emplace_back(id, ReactionTo(*outcome));
    } else {
      entry->second = Stronger(entry->second, ReactionTo(*outcome));
    }
  }
}

// ---- The animations on the stage

void ReactionManager::ExecuteAttackerReaction() {
  const auto skill = _view.Skills->GetCurrentSkillInfo();
  if (!skill) return;
  ESkillReaction strongest = ESkillReaction::Miss;
  for (const ESkillReaction reaction : _targetsReactions | std::views::values)
    strongest = Stronger(strongest, reaction);
  React(_view.Characters->SelectedAttacker(), strongest, skill->AttackerReactions);
}

void ReactionManager::ExecuteDefendersReactions() {
  const auto skill = _view.Skills->GetCurrentSkillInfo();
  if (!skill) return;
  for (const auto& [id, reaction] : _targetsReactions) React(id, reaction, skill->DefendersReactions);
  if (!_targetsReactions.empty()) return;
  for (const std::string& id : _view.Characters->SelectedDefenders()) {
    React(id, ESkillReaction::Hit, skill->DefendersReactions);
  }
}

void ReactionManager::React(const std::string& characterId, ESkillReaction reaction,
                            const ReactionStates& states) const {
  const auto state = states.find(reaction);
  if (state != states.end() && !state->second.empty())
    _view.Animations->PlayAnimation(characterId, state->second, /*useBlend=*/false, /*needToWait=*/true);
}

}  // namespace Quib
