#include "source/Features/AllianceWars/Map/NodeViewModel.h"

#include <algorithm>

#include "source/Common/Animation/ProgressBarUtils.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/AllianceWarsConstants.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(NodeViewModel, ViewModel, TotalHealth, HealthFill, IsOwn, ShowHealthBar, HasBuff, MoveBuffUp,
         AnimateAvailableIn, AnimateAssigningIn, AnimateAssignedIn, AnimateUnderAttackIn, AnimateAvailableToAttackIn,
         AnimateMaxDefeatsReachedIn, AnimateDefeatedIn, AnimateOtherAssignedIn, AnimateOtherAvailableToAttackIn,
         BuffLevel, BuffPalette, TopLabel, BottomLabel, CurrentPlayerWins, ShowTopLabel, ShowBottomLabel,
         ShowCurrentPlayerWins, TextColor, ShowCheckMark, ShowAvailableIcon, ShowBusyIcon, ShowUnderAttackIcon,
         ShowLockedIcon, ShowAssignedIcon, ShowNotificationBadge);

using enum ENodeState;
using Sign = NodeViewModel;

// ---- Texts and numbers of a node

static bool IsPlayers(const WarNodeStateInfo& node) { return node.IsAssignedBy(AccountSystem::Instance().Owner()); }
static std::string Short(int32_t power) { return StringUtils::ToUnitPresentation(std::to_string(power), 4, 0, 2); }

static std::string DefenderOf(const WarNodeStateInfo& node) {
  const auto war = The<AllianceWarsFacade>()->GetWarGroupStateInfo();
  const auto alliance = war ? war->GetWarGroupAlliance(node.AllianceId) : nullptr;
  const auto defender = alliance ? alliance->GetPlayer(node.Defender) : nullptr;
  return defender ? defender->Name : "";
}
static std::string MemberNameOf(const WarNodeStateInfo& node) { return node.NodeBusyInfo.PlayerName; }
static std::string Assigning(const WarNodeStateInfo&) { return Localized("alliance_wars_label_node_player_assigning"); }
static std::string PowerOfAll(const WarNodeStateInfo& node) {
  int32_t power = 0;
  for (const auto& team : node.DefenderTeams) power += team->GetTotalPower();
  return Short(power);
}
static std::string PowerOfNext(const WarNodeStateInfo& node) {
  const auto team = node.NextDefenderNodeTeam();
  return Short(team ? team->GetTotalPower() : 0);
}

static float DefendedShare(const WarNodeStateInfo& node) {
  return float(node.DefenderTeams.size()) / float(std::max(node.Config->MaxAllowedTeams, 1));
}
static float HealthAfter(const WarNodeStateInfo& node, int32_t defeats) {
  return 1 - float(defeats) / float(std::max(node.Config->TotalDefeatsPerNode(), 1));
}
static float CurrentHealth(const WarNodeStateInfo& node) { return HealthAfter(node, node.NumberOfDefeats); }

// ---- What a node shows in each of its states. Whatever a row doesn't name is off

namespace {

struct NodeLook {
  using Flag = PropertyBinding<bool> Sign::*;
  ENodeState State;
  bool HasStructure = false;
  std::array<Flag, 3> Shown{};
  Flag IfPlayers = nullptr, IfOthers = nullptr;  // shown if the player defends the node, and if another member does
  std::string (*Top)(const WarNodeStateInfo&) = nullptr;
  std::string (*Bottom)(const WarNodeStateInfo&) = nullptr;
  float (*Health)(const WarNodeStateInfo&) = nullptr;
};

}  // namespace

static constexpr NodeLook _looks[] = {
    {.State = Available, .Shown = {&Sign::ShowAvailableIcon, &Sign::AnimateAvailableIn}},
    {.State = Assigned,
     .HasStructure = true,
     .Shown = {&Sign::ShowAssignedIcon},
     .IfPlayers = &Sign::AnimateAssignedIn,
     .IfOthers = &Sign::AnimateOtherAssignedIn,
     .Top = &DefenderOf,
     .Bottom = &PowerOfAll,
     .Health = &DefendedShare},
    {.State = Locked, .Shown = {&Sign::ShowLockedIcon}},
    {.State = Busy,
     .Shown = {&Sign::ShowBusyIcon, &Sign::AnimateAssigningIn},
     .Top = &MemberNameOf,
     .Bottom = &Assigning},
    {.State = Defeated, .Shown = {&Sign::AnimateDefeatedIn, &Sign::AnimateMaxDefeatsReachedIn}},
    {.State = UnderAttack, .HasStructure = true, .Shown = {&Sign::ShowUnderAttackIcon, &Sign::AnimateUnderAttackIn}},
    {.State = AvailableToAttack,
     .HasStructure = true,
     .Shown = {&Sign::ShowAssignedIcon},
     .IfPlayers = &Sign::AnimateAvailableToAttackIn,
     .IfOthers = &Sign::AnimateOtherAvailableToAttackIn,
     .Top = &DefenderOf,
     .Bottom = &PowerOfNext,
     .Health = &CurrentHealth},
    {.State = MaxDefeatsReached,
     .HasStructure = true,
     .Shown = {&Sign::ShowAssignedIcon, &Sign::ShowCheckMark, &Sign::AnimateMaxDefeatsReachedIn},
     .Bottom = [](const WarNodeStateInfo&) { return Short(0); },
     .Health = &CurrentHealth},
};
static constexpr NodeLook::Flag _flags[] = {
    &Sign::ShowAvailableIcon,
    &Sign::ShowAssignedIcon,
    &Sign::ShowLockedIcon,
    &Sign::ShowBusyIcon,
    &Sign::ShowUnderAttackIcon,
    &Sign::ShowCheckMark,
    &Sign::AnimateAvailableIn,
    &Sign::AnimateAssigningIn,
    &Sign::AnimateAssignedIn,
    &Sign::AnimateOtherAssignedIn,
    &Sign::AnimateUnderAttackIn,
    &Sign::AnimateAvailableToAttackIn,
    &Sign::AnimateOtherAvailableToAttackIn,
    &Sign::AnimateMaxDefeatsReachedIn,
    &Sign::AnimateDefeatedIn,
};

static const NodeLook& LookOf(ENodeState state) { return *std::ranges::find(_looks, state, &NodeLook::State); }
bool NodeViewModel::HasStructure(ENodeState state) { return LookOf(state).HasStructure; }

// ---- Updating the sign

// Assigns only changed values: most updates change little of a sign, and each assignment updates its bindings.
template <class T, class V>
static void Set(PropertyBinding<T>& property, const V& value) {
  if (!(property == value)) property = value;
}

void NodeViewModel::Show(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats) {
  const NodeLook& look = LookOf(state);
  const bool isPlayers = IsPlayers(nodeState);
  for (const NodeLook::Flag flag : _flags) {
    Set(this->*flag, std::ranges::find(look.Shown, flag) != look.Shown.end() ||
                         flag == (isPlayers ? look.IfPlayers : look.IfOthers));
  }
  Set(IsOwn, nodeState.AllianceId == The<AllianceFacade>()->GetCurrentAllianceId());
  Set(MoveBuffUp, look.HasStructure);
  Set(ShowTopLabel, look.Top != nullptr);
  Set(ShowBottomLabel, look.Bottom != nullptr);
  if (look.Top) Set(TopLabel, look.Top(nodeState));
  if (look.Bottom) Set(BottomLabel, look.Bottom(nodeState));
  constexpr Engine::Color yellow{1, 235 / 255.0f, 4 / 255.0f, 1};
  Set(TextColor, isPlayers && look.IfPlayers ? yellow : Engine::Color());
  const bool mayEdit = isPlayers || RoleInAllianceMethods::IsEqualOrHigherRole(
                                        The<AllianceFacade>()->GetPlayerRoleInAlliance(), ERoleInAlliance::Officer);
  Set(ShowNotificationBadge, state == Assigned && mayEdit && !nodeState.IsAssignComplete());
  UpdateMultiplePlayerWins(nodeState, state);
  ShowHealth(nodeState, state, previousDefeats);
  ShowBuff(nodeState);
}

void NodeViewModel::UpdateMultiplePlayerWins(const WarNodeStateInfo& nodeState, ENodeState state) {
  const bool hasWon = state == AvailableToAttack && nodeState.PlayerWins > 0;
  if (hasWon) Set(CurrentPlayerWins, std::to_string(nodeState.PlayerWins));
  Set(ShowCurrentPlayerWins, hasWon);
}

void NodeViewModel::ShowHealth(const WarNodeStateInfo& nodeState, ENodeState state, int32_t previousDefeats) {
  const auto health = LookOf(state).Health;
  Set(ShowHealthBar, health != nullptr);
  if (!health) return;
  Set(TotalHealth, nodeState.Config->PartsOfBar());
  const bool isNew = std::exchange(_health, health(nodeState)) != _health;
  if (!isNew) return;  // the bar is correct, or moving there
  StopAllRoutines();
  const bool sinks = previousDefeats >= 0 && previousDefeats != nodeState.NumberOfDefeats && Owner().IsActiveInScene();
  if (sinks) {
    StartRoutine(ProgressBarUtils::DoAnimatedProgress(HealthFill, HealthAfter(nodeState, previousDefeats), _health));
  } else {
    HealthFill = _health;
  }
}

// Disabling ends the routine that moves the bar, so its last value is set here.
void NodeViewModel::HandleDisable() {
  ViewModel::HandleDisable();
  if (_health >= 0) Set(HealthFill, _health);
}

void NodeViewModel::ShowBuff(const WarNodeStateInfo& nodeState) {
  const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
  const auto pool = war ? war->GetBuffPoolByNode(nodeState) : nullptr;
  Set(HasBuff, pool != nullptr);
  if (!pool) return;
  Set(BuffPalette, BuffPaletteLoadData{pool->BuffMap->BuffPaletteId, nodeState.IsBeaten()});
  Set(BuffLevel, std::to_string(pool->CurrentBuffIndex + 1) + "/" + std::to_string(pool->BuffMap->OrderedBuffs.size()));
}

}  // namespace Quib
