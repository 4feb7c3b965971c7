#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeTeam.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/AllianceWars/Models/WarNodeBuffSet.h"

namespace Quib {

namespace Client {
struct TWarNodeState;
}
class AllianceBuffCache;
class WarMapStateInfo;

ENUM(ENodeState, None = -1, Available = 0, Assigned = 1, Locked = 2, Busy = 3, Defeated = 4, UnderAttack = 5,
     AvailableToAttack = 6, MaxDefeatsReached = 7);

// Unsaved changes of the player to a node. NotOwner: nobody has defended it on the server.
ENUM(EDirtyActionsFlags, None = 0, Reorder = 1, NotOwner = 2, EditTeam = 4);
FLAGS(EDirtyActionsFlags)

// The member who has the node's teams open.
struct NodeBusyInfo {
  std::string PlayerId, PlayerName;  // "" if there is nobody
  int64_t AccessTime = 0;            // server time in milliseconds
  bool IsBusy() const { return !PlayerId.empty(); }
  bool IsBusyByOtherPlayer() const;
};

// The state of a node on an alliance's map: its defender, its attacker, and its defeats.
class WarNodeStateInfo : public Engine::Object {
 public:
  using NodeTeam = std::shared_ptr<AllianceWarsNodeTeam>;

  const std::string Id, AllianceId;
  std::string Defender, AttackerId;          // ids of players; "": nobody
  std::vector<NodeTeam> DefenderTeams;       // in the order in which they fight
  std::shared_ptr<WarNodeConfig> Config;     // null: the map's set-up isn't known
  std::map<int32_t, int32_t> ReorderingMap;  // place, from 1 → the server's priority of the team that is there now
  ERoleInAlliance MinimumDefenderLevel = ERoleInAlliance::Member;  // who may defend it
  int32_t PlayerWins = 0;                               // the player's wins against this node in the current invasion
  std::vector<Engine::Ref<WarNodeStateInfo>> Parents;   // the nodes from which lines lead here
  int32_t NumberOfDefeats = 0, OldNumberOfDefeats = 0;  // OldNumberOfDefeats: before the last update
  int32_t PreviousTeamCount = 0;  // defeats that the teams could take when the popup last showed them
  EDirtyActionsFlags DirtyActionsFlags = EDirtyActionsFlags::None;
  Quib::NodeBusyInfo NodeBusyInfo;
  ENodeState LastState = ENodeState::None;  // the state that the map has shown last
  Engine::Event<WarNodeStateInfo&> OnChanged;

  WarNodeStateInfo(std::string id, WarMapStateInfo& map, const Client::TWarNodeState& record, int64_t serverTime);
  // The only entry point for the server's updates. Teams that the record doesn't set stay, unless nobody defends the
  // node any more during the preparation. An empty defender or attacker means nobody. Returns false if the update isn't
  // newer.
  bool Apply(const Client::TWarNodeState& update, int64_t serverTime);
  void SetConfiguration(std::shared_ptr<WarNodeConfig> config);

  // ---- The node's state
  bool IsAssigned() const { return !Defender.empty(); }
  bool IsAssignedBy(const std::string& playerId) const { return playerId == Defender; }
  bool IsAssignComplete() const { return Config && int32_t(DefenderTeams.size()) == Config->MaxAllowedTeams; }
  bool IsLocked() const { return MinimumDefenderLevel < ERoleInAlliance::Member; }
  bool IsBeaten() const;  // also a node without defenders
  bool HasDefenseBuff() const { return Config && Config->HasDefenseBuff(); }
  bool IsPreparationPhase() const;
  bool IsInvasionPhase() const;
  bool IsActionFlagSet(EDirtyActionsFlags flags) const { return int32_t(DirtyActionsFlags & flags) != 0; }
  ENodeState GetCurrentState() const;

  // ---- Which member looks at it
  void SetNodeBusyInfo(const std::string& playerId, const std::string& playerName, int64_t timestamp);
  bool BusyState() const { return _isViewed; }  // the player looks at it
  void EnableBusyState();                       // ends by itself when the player is back at the map
  void DisableBusyState();

  // ---- The player's own teams
  void AddTeam(const Team& team);
  void UpdateTeam(int32_t index, const Team& team);
  void RemoveTeam(int32_t priority);
  void ClearNode();
  void SetReorderAction();
  // Takes over the unsaved changes of an older object for this node.
  void CarryOverChanges(const WarNodeStateInfo& before);

  // ---- The next defenders
  int32_t GetCurrentDefenderIndex() const;
  std::pair<int32_t, int32_t> GetCurrentDefenderIndexAndDefeats() const;
  NodeTeam NextDefenderNodeTeam() const;  // null: there are no teams

  // ---- Buffs. connectionToTargetNodeIsBroken: a beaten node lies between this one and the node that receives the
  // buffs
  WarNodeBuffSet GetBuffSet(bool connectionToTargetNodeIsBroken) const;
  Battle::CustomFloat GetNodeSkillPowerBonus(const AllianceBuffCache& buffs, bool isExhausted) const;

 private:
  void Read(const Client::TWarNodeState& record, int64_t serverTime);
  void SetupTeamsViewState();
  void NotifyChanged();
  void SetBusyState(bool isViewed);
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);

  Engine::Ref<WarMapStateInfo> _map;
  int64_t _stateTime = 0;  // server time of the latest update
  bool _isViewed = false;
};

}  // namespace Quib
