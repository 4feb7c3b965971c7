#include <algorithm>

#include "source/Battle/Common/VadovGameplayException.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

VadovValidator::VadovValidator(VadovModel& vadovModel)
    : _vadovModel(vadovModel),
      _rngProvider(vadovModel.Seed()),
      _shuffleBagCharacterList(vadovModel.AllCharacters),
      _conditionalTargets{{vadovModel.AllFighters(), vadovModel.AllFighters()}},
      _momentTargets(_conditionalTargets) {
  for (const VadovCharacter* character : vadovModel.Team1) _team1.Add(character->Index);
  for (const VadovCharacter* character : vadovModel.Team2) _team2.Add(character->Index);
}

static bool AreAllKnockedOut(const std::vector<VadovCharacter*>& team) {
  return std::ranges::all_of(team, [](const VadovCharacter* character) { return character->IsKnockedOut(); });
}

bool VadovValidator::IsBattleOver() const {
  return AreAllKnockedOut(_vadovModel.Team1) || AreAllKnockedOut(_vadovModel.Team2);
}

bool VadovValidator::IsValidAttacker(const VadovCharacter& character, bool checkStunTags) const {
  if (character.IsKnockedOut() || character.ActiveSkills().empty()) return false;
  auto lies = [&](EStatusEffectType status) {
    return character.Tags.HasTag(TagManager::StatusEffect::GetTags(status));
  };
  return !checkStunTags || (!lies(EStatusEffectType::Stun) && !lies(EStatusEffectType::Frozen));
}

bool VadovValidator::CanUsePassiveSkills(const VadovCharacter& character) { return !character.IsKnockedOut(); }

// If enemies taunt, one of them must be picked. Hidden enemies can be picked only if no others are left.
void VadovValidator::GetTargetsFor(const VadovCharacter& attacker, CharacterList& validTargets,
                                   CharacterList& tauntTargets, CharacterList& stealthTargets,
                                   CharacterList& aliveTargets) const {
  CharacterList visible;
  for (VadovCharacter* enemy : _vadovModel.GetOpposingTeam(attacker.Team)) {
    if (enemy->IsKnockedOut()) continue;
    aliveTargets.push_back(enemy);
    bool isTaunting = enemy->Tags.HasTag(TagManager::StatusEffect::Taunt);
    bool isHidden = enemy->Tags.HasTag(TagManager::StatusEffect::Hidden);
    if (isTaunting) tauntTargets.push_back(enemy);
    if (isHidden) stealthTargets.push_back(enemy);
    if (!isHidden) visible.push_back(enemy);
  }
  if (!tauntTargets.empty()) {
    stealthTargets.RemoveIf([&](VadovCharacter* hidden) { return std::ranges::count(tauntTargets, hidden) > 0; });
  }
  const CharacterList& valid = !tauntTargets.empty() ? tauntTargets : !visible.empty() ? visible : stealthTargets;
  validTargets.Append(valid);
}

// The target types that pick the fighter with the lowest or highest value in a group.
struct Pick {
  ETargetType Type, Group;
  bool IsHighest;
  CustomFloat (*GetValue)(const VadovCharacter& character);
};
// clang-format off
#define PICKS(value, getValue) \
  {ETargetType::AllyWithLowest##value, ETargetType::AllAllies, false, getValue}, \
  {ETargetType::AllyWithHighest##value, ETargetType::AllAllies, true, getValue}, \
  {ETargetType::TeamMemberWithLowest##value, ETargetType::AllTeamMembers, false, getValue}, \
  {ETargetType::TeamMemberWithHighest##value, ETargetType::AllTeamMembers, true, getValue}, \
  {ETargetType::EnemyWithLowest##value, ETargetType::AllEnemies, false, getValue}, \
  {ETargetType::EnemyWithHighest##value, ETargetType::AllEnemies, true, getValue}
// clang-format on
static constexpr Pick _picks[] = {
    PICKS(CurrentHp, [](const VadovCharacter& character) { return character.Stats.Health.CurrentPercent(); }),
    PICKS(MaxHp, [](const VadovCharacter& character) { return CustomFloat(character.Stats.Health.BaseValue()); }),
    PICKS(Attack, [](const VadovCharacter& character) { return character.Stats.Attack.CurrentValue(); }),
    PICKS(Defense, [](const VadovCharacter& character) { return character.Stats.Defense.CurrentValue(); }),
    PICKS(Speed, [](const VadovCharacter& character) { return character.Stats.Speed.CurrentValue(); }),
    PICKS(TurnMeter, [](const VadovCharacter& character) { return character.ActionTimer(); }),
    PICKS(RawHp, [](const VadovCharacter& character) { return CustomFloat(character.Stats.Health.CurrentValue()); })};
#undef PICKS

// If several fighters have the same value, picks the first one.
CharacterSet VadovValidator::FindBest(ETargetType targetType, const VadovCharacter& self) {
  const Pick* pick = std::ranges::find(_picks, targetType, &Pick::Type);
  if (pick == std::end(_picks)) return {};
  CharacterSet best;
  CustomFloat bestValue;
  GetStanding(*FindTargets(pick->Group, self)).ForEach([&](int32_t index) {
    const CustomFloat value = pick->GetValue(*_vadovModel.AllCharacters[size_t(index)]);
    if (!best.empty() && !(pick->IsHighest ? value > bestValue : value < bestValue)) return;
    best = CharacterSet(index);
    bestValue = value;
  });
  return best;
}

CharacterSet VadovValidator::Draw(CharacterSet candidates) {
  const auto drawn = _shuffleBagCharacterList.Next(
      _rngProvider, [&](const VadovCharacter* character) { return candidates.Contains(character->Index); });
  return drawn ? CharacterSet((*drawn)->Index) : CharacterSet();
}

CharacterSet VadovValidator::GetStanding(CharacterSet group) const {
  group.KeepIf([&](int32_t index) { return !_vadovModel.AllCharacters[size_t(index)]->IsKnockedOut(); });
  return group;
}

std::optional<CharacterSet> VadovValidator::FindTargets(ETargetType targetType, const VadovCharacter& self) {
  using enum ETargetType;
  const auto chosen = [](const VadovCharacter* character) {
    return character ? std::optional(CharacterSet(character->Index)) : std::nullopt;
  };
  const CharacterSet allFighters = _vadovModel.AllFighters(), me(self.Index);
  const CharacterSet team = self.Team == EVadovTeam::Team1 ? _team1 : _team2;
  const CharacterSet allies = team - me, enemies = allFighters - team;
  switch (targetType) {
    case SelectedTarget:
      return chosen(_vadovModel.SelectedTarget);
    case TurnOwner:
      return chosen(_vadovModel.TurnOwner);
    case Self:
      return me;
    case AllTeamMembers:
    case AnyTeamMember:
    case EachTeamMember:
      return team;
    case AllAllies:
    case AnyAlly:
    case EachAlly:
      return allies;
    case AllEnemies:
      return GetStanding(enemies);
    case AnyEnemy:
    case EachEnemy:
      return enemies;
    case AllCharacters:
    case AnyCharacter:
    case EachCharacter:
      return allFighters;
    case RandomTeamMember:
      return Draw(GetStanding(team));
    case RandomAlly:
      return Draw(GetStanding(allies));
    case RandomDeadAlly:
      return Draw(team - GetStanding(team));
    case RandomEnemy:
      return Draw(GetStanding(enemies));
    case RandomCharacter:
      return Draw(GetStanding(allFighters - me));
    case PreviousTarget:
      return _previousTargets.Self ? FindTargets(_previousTargets.Type, *_previousTargets.Self)
                                   : _previousTargets.Found;
    case ConditionalTargetX:
      return _conditionalTargets.back().Subject;
    case ConditionalTargetZ:
      return _conditionalTargets.back().Other;
    case MomentTargetW:
      return _momentTargets.back().Subject;
    case MomentTargetK:
      return _momentTargets.back().Other;
    default:
      return FindBest(targetType, self);
  }
}

CharacterSet VadovValidator::GetTargetSet(ETargetType targetType, const VadovCharacter& self) {
  _previousTargets = {FindTargets(targetType, self)};
  return _previousTargets.Found.value_or(CharacterSet());
}

CharacterList VadovValidator::GetTargets(ETargetType targetType, const VadovCharacter& self) {
  const CharacterSet found = GetTargetSet(targetType, self);
  if (!_previousTargets.Found)
    throw VadovGameplayException("A skill uses the previous target before any target was chosen.");
  CharacterList targets;
  found.ForEach([&](int32_t index) { targets.push_back(_vadovModel.AllCharacters[size_t(index)]); });
  return targets;
}

void VadovValidator::SavePreviousTargetList() {
  _previousTargetStack.push_back(std::exchange(_previousTargets, PreviousTargets()));
}

void VadovValidator::RestorePreviousTargetList() {
  if (_previousTargetStack.empty()) return;
  _previousTargets = _previousTargetStack.back();
  _previousTargetStack.pop_back();
}

void VadovValidator::PushMomentTargets(CharacterSet wTargets, CharacterSet kTargets) {
  _momentTargets.push_back({wTargets, kTargets});
}

void VadovValidator::PushConditionalTargets(CharacterSet xTargets, CharacterSet zTargets) {
  _conditionalTargets.push_back({xTargets, zTargets});
}

static void Pop(auto& stack, bool registerLastPop) {
  if (stack.size() == 1) return;
  if (registerLastPop) stack.front() = stack.back();
  stack.pop_back();
}

void VadovValidator::PopConditionalTargets() { Pop(_conditionalTargets, true); }
void VadovValidator::PopMomentTargets(bool registerLastPop) { Pop(_momentTargets, registerLastPop); }

VadovValidator::TargetDepth VadovValidator::GetTargetDepth() const {
  return {_conditionalTargets.size(), _momentTargets.size(), _previousTargetStack.size()};
}

void VadovValidator::RestoreTargetDepth(TargetDepth depth) {
  while (_conditionalTargets.size() > depth.Conditional) PopConditionalTargets();
  while (_momentTargets.size() > depth.Moment) PopMomentTargets(false);
  while (_previousTargetStack.size() > depth.Previous) RestorePreviousTargetList();
}

}  // namespace Quib::Battle
