#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

VadovValidator::VadovValidator(VadovModel& vadovModel)
    : _vadovModel(vadovModel),
      _rngProvider(vadovModel.Seed()),
      _shuffleBagCharacterList(vadovModel.AllCharacters),
      _lastPoppedXFromStack(vadovModel.Everybody()),
      _lastPoppedZFromStack(vadovModel.Everybody()),
      _lastPoppedWFromStack(vadovModel.Everybody()),
      _lastPoppedKFromStack(vadovModel.Everybody()) {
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

// Who taunts must be picked. Who hides can be only when nobody else is left.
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

// The types that pick the one fighter of a group who has the least or the most of something.
enum class Group : uint8_t { Allies, Team, Enemies };
struct Pick {
  ETargetType Type;
  Group From;
  bool IsHighest;
  CustomFloat (*GetValue)(const VadovCharacter& character);
};
// clang-format off
#define PICKS(value, getValue) \
  {ETargetType::AllyWithLowest##value, Group::Allies, false, getValue}, \
  {ETargetType::AllyWithHighest##value, Group::Allies, true, getValue}, \
  {ETargetType::TeamMemberWithLowest##value, Group::Team, false, getValue}, \
  {ETargetType::TeamMemberWithHighest##value, Group::Team, true, getValue}, \
  {ETargetType::EnemyWithLowest##value, Group::Enemies, false, getValue}, \
  {ETargetType::EnemyWithHighest##value, Group::Enemies, true, getValue}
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

// Of several fighters that have as much it is the first one.
static VadovCharacter* FindBest(const std::vector<VadovCharacter*>& group, const VadovCharacter* excluded,
                                const Pick& pick) {
  VadovCharacter* best = nullptr;
  CustomFloat bestValue;
  for (VadovCharacter* character : group) {
    if (character == excluded || character->IsKnockedOut()) continue;
    CustomFloat value = pick.GetValue(*character);
    if (best && !(pick.IsHighest ? value > bestValue : value < bestValue)) continue;
    best = character;
    bestValue = value;
  }
  return best;
}

void VadovValidator::AddRandomTarget(const std::vector<VadovCharacter*>& group, const VadovCharacter* excluded,
                                     bool isKnockedOut, CharacterList& targets) {
  auto isCandidate = [&](const VadovCharacter* character) {
    return character != excluded && character->IsKnockedOut() == isKnockedOut &&
           std::ranges::find(group, character) != group.end();
  };
  if (auto drawn = _shuffleBagCharacterList.Next(_rngProvider, isCandidate)) targets.push_back(*drawn);
}

void VadovValidator::AddTargets(ETargetType targetType, VadovCharacter& self, CharacterList& targets) {
  auto add = [&](const auto& group) { targets.Append(group); };
  auto addTopOrLast = [&](const std::vector<CharacterSet>& stack, CharacterSet lastPopped) {
    const CharacterSet top = stack.empty() ? lastPopped : stack.back();
    top.ForEach([&](int32_t index) { targets.push_back(_vadovModel.AllCharacters[size_t(index)]); });
  };
  const std::vector<VadovCharacter*>& team = _vadovModel.GetTeam(self.Team);
  const std::vector<VadovCharacter*>& enemies = _vadovModel.GetOpposingTeam(self.Team);
  switch (targetType) {
    case ETargetType::SelectedTarget:
      return targets.push_back(_vadovModel.SelectedTarget);
    case ETargetType::TurnOwner:
      return targets.push_back(_vadovModel.TurnOwner);
    case ETargetType::Self:
      return targets.push_back(&self);
    case ETargetType::AllTeamMembers:
    case ETargetType::AnyTeamMember:
    case ETargetType::EachTeamMember:
      return add(team);
    case ETargetType::AllAllies:
    case ETargetType::AnyAlly:
    case ETargetType::EachAlly: {
      add(team);
      targets.erase(std::ranges::find(targets, &self));  // the first entry, which the caller may have put there
      return;
    }
    case ETargetType::AllEnemies:
      for (VadovCharacter* enemy : enemies) {
        if (!enemy->IsKnockedOut()) targets.push_back(enemy);
      }
      return;
    case ETargetType::AnyEnemy:
    case ETargetType::EachEnemy:
      return add(enemies);
    case ETargetType::AllCharacters:
    case ETargetType::AnyCharacter:
    case ETargetType::EachCharacter:
      return add(_vadovModel.AllCharacters);
    case ETargetType::RandomTeamMember:
      return AddRandomTarget(team, nullptr, false, targets);
    case ETargetType::RandomAlly:
      return AddRandomTarget(team, &self, false, targets);
    case ETargetType::RandomDeadAlly:
      return AddRandomTarget(team, nullptr, true, targets);
    case ETargetType::RandomEnemy:
      return AddRandomTarget(enemies, nullptr, false, targets);
    case ETargetType::RandomCharacter:
      return AddRandomTarget(_vadovModel.AllCharacters, &self, false, targets);
    case ETargetType::PreviousTarget:
      if (_previousTargets.Type == ETargetType::None) return add(_previousTargets.List);
      if (_previousTargets.Type == ETargetType::Self) return targets.push_back(_previousTargets.Self);
      return AddTargets(_previousTargets.Type, *_previousTargets.Self, targets);
    case ETargetType::ConditionalTargetX:
      return addTopOrLast(_conditionalTargetXStack, _lastPoppedXFromStack);
    case ETargetType::ConditionalTargetZ:
      return addTopOrLast(_conditionalTargetZStack, _lastPoppedZFromStack);
    case ETargetType::MomentTargetW:
      return addTopOrLast(_conditionalTargetWStack, _lastPoppedWFromStack);
    case ETargetType::MomentTargetK:
      return addTopOrLast(_conditionalTargetKStack, _lastPoppedKFromStack);
    default:
      break;
  }
  const Pick* pick = std::ranges::find(_picks, targetType, &Pick::Type);
  if (pick == std::end(_picks)) return;
  VadovCharacter* best =
      FindBest(pick->From == Group::Enemies ? enemies : team, pick->From == Group::Allies ? &self : nullptr, *pick);
  if (best) targets.push_back(best);
}

void VadovValidator::GetTargets(ETargetType targetType, VadovCharacter& self, CharacterList& targets) {
  bool isWhole = targets.empty();
  AddTargets(targetType, self, targets);
  if (isWhole && IsFixed(targetType)) return PassTargets(targetType, self);
  _previousTargets.Type = ETargetType::None;
  _previousTargets.List.assign(targets.begin(), targets.end());
}

CharacterSet VadovValidator::GetFixedTargets(ETargetType targetType, const VadovCharacter& self) const {
  using enum ETargetType;
  CharacterSet targets;
  switch (targetType) {
    case Self:
      targets.Add(self.Index);
      return targets;
    case SelectedTarget:
    case TurnOwner:
      if (const VadovCharacter* chosen = GetChosen(targetType)) targets.Add(chosen->Index);
      return targets;
    case AllTeamMembers:
    case AnyTeamMember:
    case EachTeamMember:
      return self.Team == EVadovTeam::Team1 ? _team1 : _team2;
    case AllAllies:
    case AnyAlly:
    case EachAlly:
      targets = self.Team == EVadovTeam::Team1 ? _team1 : _team2;
      targets.Remove(self.Index);
      return targets;
    case AnyEnemy:
    case EachEnemy:
      return self.Team == EVadovTeam::Team1 ? _team2 : _team1;
    default:
      return _vadovModel.Everybody();
  }
}

CharacterSet VadovValidator::GetTargetSet(ETargetType targetType, VadovCharacter& self) {
  if (IsFixed(targetType)) {
    PassTargets(targetType, self);
    return GetFixedTargets(targetType, self);
  }
  CharacterList list;
  GetTargets(targetType, self, list);
  CharacterSet targets;
  for (const VadovCharacter* target : list) {
    if (target) targets.Add(target->Index);
  }
  return targets;
}

VadovCharacter* VadovValidator::GetChosen(ETargetType targetType) const {
  return targetType == ETargetType::TurnOwner ? _vadovModel.TurnOwner : _vadovModel.SelectedTarget;
}

void VadovValidator::SavePreviousTargetList() {
  _previousTargetStack.push_back(std::exchange(_previousTargets, PreviousTargets()));
}

void VadovValidator::RestorePreviousTargetList() {
  if (_previousTargetStack.empty()) return;
  _previousTargets = std::move(_previousTargetStack.back());
  _previousTargetStack.pop_back();
}

void VadovValidator::PushMomentTargets(CharacterSet wTargets, CharacterSet kTargets) {
  _conditionalTargetWStack.push_back(wTargets);
  _conditionalTargetKStack.push_back(kTargets);
}

void VadovValidator::PushConditionalTargets(CharacterSet xTargets, CharacterSet zTargets) {
  _conditionalTargetXStack.push_back(xTargets);
  _conditionalTargetZStack.push_back(zTargets);
}

static void Pop(std::vector<CharacterSet>& stack, CharacterSet* lastPopped) {
  if (stack.empty()) return;
  if (lastPopped) *lastPopped = stack.back();
  stack.pop_back();
}

void VadovValidator::PopConditionalTargets() {
  Pop(_conditionalTargetXStack, &_lastPoppedXFromStack);
  Pop(_conditionalTargetZStack, &_lastPoppedZFromStack);
}

void VadovValidator::PopMomentTargets(bool registerLastPop) {
  Pop(_conditionalTargetWStack, registerLastPop ? &_lastPoppedWFromStack : nullptr);
  Pop(_conditionalTargetKStack, registerLastPop ? &_lastPoppedKFromStack : nullptr);
}

VadovValidator::TargetDepth VadovValidator::GetTargetDepth() const {
  return {_conditionalTargetXStack.size(), _conditionalTargetWStack.size(), _previousTargetStack.size()};
}

void VadovValidator::RestoreTargetDepth(TargetDepth depth) {
  while (_conditionalTargetXStack.size() > depth.Conditional) PopConditionalTargets();
  while (_conditionalTargetWStack.size() > depth.Moment) PopMomentTargets(false);
  while (_previousTargetStack.size() > depth.Previous) RestorePreviousTargetList();
}

}  // namespace Quib::Battle
