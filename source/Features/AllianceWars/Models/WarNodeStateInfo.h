#pragma once

#include "engine/core/Callback.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeTeam.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/AllianceWars/Models/WarNodeBuffSet.h"

namespace Quib {

namespace Client {
struct TWarNodeState;
}

ENUM(ENodeState, None = -1, Available = 0, Assigned = 1, Locked = 2, Busy = 3, Defeated = 4, UnderAttack = 5,
     AvailableToAttack = 6, MaxDefeatsReached = 7);

// What the player has changed on a node and not saved. NotOwner: nobody had defended it.
ENUM(EDirtyActionsFlags, None = 0, Reorder = 1, NotOwner = 2, EditTeam = 4);
FLAGS(EDirtyActionsFlags)

// Which member looks at a node's teams.
struct NodeBusyInfo {
  std::string PlayerId, PlayerName;  // "": nobody
  int64_t AccessTime = 0;            // the server's, in milliseconds
  bool IsBusy() const { return !PlayerId.empty(); }
  bool IsBusyByOtherPlayer() const { Engine::NotBuilt("NodeBusyInfo::IsBusyByOtherPlayer"); }
};

// A node of an alliance's map as it is now: who defends it, who attacks it, what it has taken.
class WarNodeStateInfo : public Engine::Object {
 public:
  using NodeTeam = std::shared_ptr<AllianceWarsNodeTeam>;

  const std::string Id, AllianceId;
  std::string Defender, AttackerId;          // players; "": nobody
  std::vector<NodeTeam> DefenderTeams;       // in the order in which they fight
  std::shared_ptr<WarNodeConfig> Config;     // none: its map was not set up
  std::map<int32_t, int32_t> ReorderingMap;  // place, from 1 → priority of the team that stands there now
  ERoleInAlliance MinimumDefenderLevel = ERoleInAlliance::Member;  // who may defend it
  int32_t PlayerWins = 0;                                          // the player's own, in this invasion
  std::vector<Engine::Ref<WarNodeStateInfo>> Parents;              // from which ways lead here
  int32_t NumberOfDefeats = 0, OldNumberOfDefeats = 0;             // the old ones: before the last news
  int32_t PreviousTeamCount = 0;                                   // of the screens
  EDirtyActionsFlags DirtyActionsFlags = EDirtyActionsFlags::None;
  Quib::NodeBusyInfo NodeBusyInfo;
  ENodeState LastState = ENodeState::None;  // as the map has drawn it
  Engine::Event<WarNodeStateInfo&> OnChanged;

  WarNodeStateInfo(std::string /*id*/, std::string /*allianceId*/, EAllianceWarsPhase /*phase*/,
                   const Client::TWarNodeState& /*record*/, int64_t /*serverTime*/, int32_t /*numberOfPlayerWins*/) {
    Engine::NotBuilt("WarNodeStateInfo");
  }
  // The only way in for the server's news, wherever they come from. Teams that are not set stay; an empty defender or
  // attacker means nobody. False: not newer.
  bool Take(const Client::TWarNodeState& /*news*/, int64_t /*serverTime*/) {
    Engine::NotBuilt("WarNodeStateInfo::Take");
  }
  void SetConfiguration(std::shared_ptr<WarNodeConfig> /*config*/) {
    Engine::NotBuilt("WarNodeStateInfo::SetConfiguration");
  }

  // ---- What it is
  bool IsAssigned() const { return !Defender.empty(); }
  bool IsAssignedBy(const std::string& playerId) const { return playerId == Defender; }
  bool IsAssignComplete() const { Engine::NotBuilt("WarNodeStateInfo::IsAssignComplete"); }
  bool IsLocked() const { return MinimumDefenderLevel < ERoleInAlliance::Member; }
  bool IsBeaten() const { Engine::NotBuilt("WarNodeStateInfo::IsBeaten"); }  // also one that nobody defends
  bool HasDefenseBuff() const { Engine::NotBuilt("WarNodeStateInfo::HasDefenseBuff"); }
  bool IsPreparationPhase() const { Engine::NotBuilt("WarNodeStateInfo::IsPreparationPhase"); }
  bool IsInvasionPhase() const { Engine::NotBuilt("WarNodeStateInfo::IsInvasionPhase"); }
  bool IsActionFlagSet(EDirtyActionsFlags flags) const { return int32_t(DirtyActionsFlags & flags) != 0; }
  ENodeState GetCurrentState() const { Engine::NotBuilt("WarNodeStateInfo::GetCurrentState"); }

  // ---- Who looks at it
  void SetNodeBusyInfo(const std::string& /*playerId*/, const std::string& /*playerName*/, int64_t /*timestamp*/) {
    Engine::NotBuilt("WarNodeStateInfo::SetNodeBusyInfo");
  }
  bool BusyState() const { Engine::NotBuilt("WarNodeStateInfo::BusyState"); }  // the player himself does
  void EnableBusyState() { Engine::NotBuilt("WarNodeStateInfo::EnableBusyState"); }
  void DisableBusyState() { Engine::NotBuilt("WarNodeStateInfo::DisableBusyState"); }

  // ---- The player's own teams
  void AddTeam(const Team& /*team*/) { Engine::NotBuilt("WarNodeStateInfo::AddTeam"); }
  void UpdateTeam(int32_t /*index*/, const Team& /*team*/) { Engine::NotBuilt("WarNodeStateInfo::UpdateTeam"); }
  void RemoveTeam(int32_t /*priority*/) { Engine::NotBuilt("WarNodeStateInfo::RemoveTeam"); }
  void ClearNode() { Engine::NotBuilt("WarNodeStateInfo::ClearNode"); }
  void SetReorderAction() { Engine::NotBuilt("WarNodeStateInfo::SetReorderAction"); }

  // ---- Who is next
  int32_t GetCurrentDefenderIndex() const { Engine::NotBuilt("WarNodeStateInfo::GetCurrentDefenderIndex"); }
  std::pair<int32_t, int32_t> GetCurrentDefenderIndexAndDefeats() const {
    Engine::NotBuilt("WarNodeStateInfo::GetCurrentDefenderIndexAndDefeats");
  }
  NodeTeam NextDefenderNodeTeam() const { Engine::NotBuilt("WarNodeStateInfo::NextDefenderNodeTeam"); }

  // ---- Buffs. Broken: the way from here to where they are wanted leads over a beaten node
  WarNodeBuffSet GetBuffSet(bool /*connectionToTargetNodeIsBroken*/) const {
    Engine::NotBuilt("WarNodeStateInfo::GetBuffSet");
  }
  Battle::CustomFloat GetNodeSkillPowerBonus(const AllianceBuffCache& /*buffs*/, bool /*isExhausted*/) const {
    Engine::NotBuilt("WarNodeStateInfo::GetNodeSkillPowerBonus");
  }
};

}  // namespace Quib
