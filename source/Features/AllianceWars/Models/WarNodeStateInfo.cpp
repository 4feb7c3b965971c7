#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "protocol/war_state.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Flags = EDirtyActionsFlags;
using UI = UIStateConstants;
using enum EAllianceWarsNodeTeamViewState;

static std::string Player() { return AccountSystem::Instance().Owner(); }

bool NodeBusyInfo::IsBusyByOtherPlayer() const { return IsBusy() && PlayerId != Player(); }

// ---- Reading the server's record

WarNodeStateInfo::WarNodeStateInfo(std::string id, WarMapStateInfo& map, const Client::TWarNodeState& record,
                                   int64_t serverTime)
    : Id(std::move(id)), AllianceId(map.AllianceId), _map(map) {
  Read(record, serverTime);
  OldNumberOfDefeats = NumberOfDefeats;
}

bool WarNodeStateInfo::Apply(const Client::TWarNodeState& update, int64_t serverTime) {
  if (serverTime <= _stateTime) return false;
  const bool werePlayers = IsAssignedBy(Player()), wasBeaten = IsBeaten();
  const int32_t defeats = NumberOfDefeats;
  Read(update, serverTime);
  if (IsInvasionPhase() && NumberOfDefeats > defeats) _map->OnDefeats.Raise(NumberOfDefeats - defeats);
  // A beaten building may have further effects, which only the server knows, so the war is reloaded.
  if (IsInvasionPhase() && IsBeaten() && !wasBeaten) The<AllianceWarsFacade>()->SchedulePhaseRefresh();
  if (werePlayers || IsAssignedBy(Player())) _map->BlockDefenders();
  SetupTeamsViewState();
  NotifyChanged();
  return true;
}

void WarNodeStateInfo::Read(const Client::TWarNodeState& record, int64_t serverTime) {
  _stateTime = serverTime;
  Defender = record.DefenderId;
  AttackerId = record.AttackerId;
  OldNumberOfDefeats = std::exchange(NumberOfDefeats, record.NumberOfDefeats);
  MinimumDefenderLevel = RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(record.MinimumDefenderRoleId);
  DirtyActionsFlags = Flags::None;
  if (record.DefenderTeams.IsSet() || (IsPreparationPhase() && !IsAssigned())) DefenderTeams.clear();
  for (const auto& [priority, fighters] : record.DefenderTeams) {
    auto characters = ClientBattleUtils::FromBattleCharacters(*The<GameItemFacade>(), fighters);
    DefenderTeams.push_back(std::make_shared<AllianceWarsNodeTeam>(*this, priority, std::move(characters)));
  }
}

void WarNodeStateInfo::SetConfiguration(std::shared_ptr<WarNodeConfig> config) {
  Config = std::move(config);
  PreviousTeamCount = int32_t(DefenderTeams.size()) * (Config ? Config->DefeatsPerTeam : 0);
  SetupTeamsViewState();
}

void WarNodeStateInfo::NotifyChanged() {
  const auto map = _map;
  OnChanged.Raise(*this);
  if (map) map->OnNodeChanged.Raise(*this);
}

// ---- The node's state

bool WarNodeStateInfo::IsPreparationPhase() const { return _map->Phase == EAllianceWarsPhase::Preparation; }
bool WarNodeStateInfo::IsInvasionPhase() const { return IsInvasion(_map->Phase); }
bool WarNodeStateInfo::IsBeaten() const {
  return !IsAssigned() || (Config && NumberOfDefeats >= Config->TotalDefeatsPerNode());
}

ENodeState WarNodeStateInfo::GetCurrentState() const {
  const bool isBusy = NodeBusyInfo.IsBusyByOtherPlayer();
  if (IsPreparationPhase()) {
    if (isBusy) return ENodeState::Busy;
    if (IsAssigned()) return ENodeState::Assigned;
    const ERoleInAlliance role = The<AllianceFacade>()->GetPlayerRoleInAlliance();
    return RoleInAllianceMethods::IsEqualOrHigherRole(role, MinimumDefenderLevel) ? ENodeState::Available
                                                                                  : ENodeState::Locked;
  }
  if (isBusy) return ENodeState::UnderAttack;
  if (IsBeaten()) return ENodeState::Defeated;
  return AttackerId.empty() ? ENodeState::AvailableToAttack : ENodeState::UnderAttack;
}

// ---- Which member looks at it

void WarNodeStateInfo::SetNodeBusyInfo(const std::string& playerId, const std::string& playerName, int64_t timestamp) {
  NodeBusyInfo = {playerId, playerName, timestamp};
  NotifyChanged();
}

void WarNodeStateInfo::SetBusyState(bool isViewed) {
  _isViewed = isViewed;
  if (const auto wars = The<AllianceWarsFacade>()) wars->SetViewingNode(*this, isViewed);
}
void WarNodeStateInfo::EnableBusyState() {
  auto& changes = Morvent::UIManager::Instance().OnAfterViewStateChange;
  changes.Remove(Engine::Bind<&WarNodeStateInfo::HandleStateChanged>(this));
  changes.Add(Engine::Bind<&WarNodeStateInfo::HandleStateChanged>(this));
  SetBusyState(true);
}
void WarNodeStateInfo::DisableBusyState() {
  Morvent::UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&WarNodeStateInfo::HandleStateChanged>(this));
  SetBusyState(false);
}

// A node with the player's teams is still being edited when the screen changes: its popups call DisableBusyState
// themselves.
void WarNodeStateInfo::HandleStateChanged(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  static const std::set<std::string> mapStates{AllianceWarsStates::ALLIANCE_WARS_PLAYER_NODE_POPUP,
                                               AllianceWarsStates::ALLIANCE_WARS_ENEMY_NODE_POPUP,
                                               UI::ALLIANCE_WARS_PREPARATION, UI::ALLIANCE_WARS_INVASION};
  const bool isEditing = IsPreparationPhase() && IsAssignedBy(Player()) && !DefenderTeams.empty();
  if (mapStates.contains(next) && !isEditing) DisableBusyState();
}

// ---- The player's own teams

void WarNodeStateInfo::AddTeam(const Team& team) {
  if (DefenderTeams.empty()) {
    Defender = Player();
    DirtyActionsFlags = DirtyActionsFlags | Flags::NotOwner;
  }
  DefenderTeams.push_back(std::make_shared<AllianceWarsNodeTeam>(*this, int32_t(DefenderTeams.size()) + 1, team));
  DirtyActionsFlags = DirtyActionsFlags | Flags::EditTeam;
  NotifyChanged();
}

void WarNodeStateInfo::UpdateTeam(int32_t index, const Team& team) {
  if (index < 0 || size_t(index) >= DefenderTeams.size()) return;
  AllianceWarsNodeTeam& changed = *DefenderTeams[size_t(index)];
  if (changed.IsSameTeam(team.CharacterIds)) return;
  DirtyActionsFlags = DirtyActionsFlags | Flags::EditTeam;
  changed.Copy(team);
  NotifyChanged();
}

void WarNodeStateInfo::RemoveTeam(int32_t priority) {
  if (priority < 1 || size_t(priority) > DefenderTeams.size()) return;
  DefenderTeams.erase(DefenderTeams.begin() + priority - 1);
  if (DefenderTeams.empty()) {
    Defender.clear();
  } else {
    for (int32_t place = 0; const NodeTeam& team : DefenderTeams) team->SetTeamPriority(++place);
    DirtyActionsFlags = DirtyActionsFlags | Flags::EditTeam;
  }
  NotifyChanged();
}

void WarNodeStateInfo::ClearNode() {
  DefenderTeams.clear();
  Defender.clear();
  DirtyActionsFlags = Flags::None;
  NotifyChanged();
}

void WarNodeStateInfo::SetReorderAction() {
  const bool isReordered =
      std::ranges::any_of(ReorderingMap, [](const auto& entry) { return entry.first != entry.second; });
  DirtyActionsFlags = isReordered ? DirtyActionsFlags | Flags::Reorder : DirtyActionsFlags & ~Flags::Reorder;
}

// EditTeam is set so that all teams are saved again: it is unknown which changes the server has taken.
void WarNodeStateInfo::CarryOverChanges(const WarNodeStateInfo& before) {
  const bool canKeepChanges = before.IsActionFlagSet(Flags::NotOwner) ? !IsAssigned() : IsAssignedBy(Player());
  const bool hasChanges = before.DirtyActionsFlags != Flags::None && !before.DefenderTeams.empty();
  if (!hasChanges || !canKeepChanges || !IsPreparationPhase()) return;
  Defender = before.Defender;
  DefenderTeams = before.DefenderTeams;
  PreviousTeamCount = before.PreviousTeamCount;
  DirtyActionsFlags = before.DirtyActionsFlags | Flags::EditTeam;
}

// ---- The next defenders

// A node without its full number of teams starts with the defeats of the missing ones.
int32_t WarNodeStateInfo::GetCurrentDefenderIndex() const {
  const int32_t count = int32_t(DefenderTeams.size());
  if (IsBeaten()) return std::max(0, count - 1);
  const int32_t perTeam = Config ? Config->DefeatsPerTeam : 0, total = Config ? Config->TotalDefeatsPerNode() : 0;
  const int32_t offset = NumberOfDefeats + count * perTeam - total;
  if (offset >= 0 && perTeam > 0) return offset / perTeam;
  QuibDebug::LogWarningFormat(
      "Next defender index ({0}) must not be negative.\nNumberOfDefeats = {1}\nTotalDefeatsPerNode = {2}\n"
      "DefenderTeams Count = {3}\nDefeatsPerTeam = {4}\nOffset = {5}",
      perTeam > 0 ? (offset - perTeam + 1) / perTeam : 0, NumberOfDefeats, total, count, perTeam, offset);
  return 0;
}

std::pair<int32_t, int32_t> WarNodeStateInfo::GetCurrentDefenderIndexAndDefeats() const {
  const int32_t perTeam = Config ? Config->DefeatsPerTeam : 0;
  return {GetCurrentDefenderIndex(), perTeam > 0 ? NumberOfDefeats % perTeam : NumberOfDefeats};
}

WarNodeStateInfo::NodeTeam WarNodeStateInfo::NextDefenderNodeTeam() const {
  const auto index = size_t(GetCurrentDefenderIndex());
  return index < DefenderTeams.size() ? DefenderTeams[index] : nullptr;
}

// The player sees only the next team of an enemy, and a preview of the one behind it.
void WarNodeStateInfo::SetupTeamsViewState() {
  if (DefenderTeams.empty() || !Config) return;
  if (IsPreparationPhase()) {
    for (const NodeTeam& team : DefenderTeams) team->ViewState = Visible;
  }
  if (!IsInvasionPhase()) return;
  const auto [next, defeats] = GetCurrentDefenderIndexAndDefeats();
  const int32_t current = IsBeaten() ? int32_t(DefenderTeams.size()) : next;  // the last team is beaten, too
  for (int32_t i = 0; const NodeTeam& team : DefenderTeams) {
    const int32_t behind = i++ - current;
    const bool isShown = behind == 0 || !_map->IsEnemy;
    team->ViewState = behind < 0 ? Defeated : isShown ? Visible : behind == 1 ? Preview : Hidden;
    team->NumberOfDefeats = behind < 0 ? Config->DefeatsPerTeam : isShown ? defeats : 0;
  }
}

}  // namespace Quib
