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

// What the player has changed on a node and not saved. NotOwner: nobody had defended it.
ENUM(EDirtyActionsFlags, None = 0, Reorder = 1, NotOwner = 2, EditTeam = 4);
FLAGS(EDirtyActionsFlags)

// Which member looks at a node's teams.
struct NodeBusyInfo {
  std::string PlayerId, PlayerName;  // "": nobody
  int64_t AccessTime = 0;            // the server's, in milliseconds
  bool IsBusy() const { return !PlayerId.empty(); }
  bool IsBusyByOtherPlayer() const;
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
  int32_t PreviousTeamCount = 0;                                   // defeats that its teams can take, as shown last
  EDirtyActionsFlags DirtyActionsFlags = EDirtyActionsFlags::None;
  Quib::NodeBusyInfo NodeBusyInfo;
  ENodeState LastState = ENodeState::None;  // as the map has drawn it
  Engine::Event<WarNodeStateInfo&> OnChanged;

  WarNodeStateInfo(std::string id, WarMapStateInfo& map, const Client::TWarNodeState& record, int64_t serverTime);
  // The only way in for the server's news, wherever they come from. Teams that are not set stay; an empty defender or
  // attacker means nobody. False: not newer.
  bool Take(const Client::TWarNodeState& news, int64_t serverTime);
  void SetConfiguration(std::shared_ptr<WarNodeConfig> config);

  // ---- What it is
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

  // ---- Who looks at it
  void SetNodeBusyInfo(const std::string& playerId, const std::string& playerName, int64_t timestamp);
  bool BusyState() const { return _isViewed; }  // the player himself does
  void EnableBusyState();                       // until the player is back at the map
  void DisableBusyState();

  // ---- The player's own teams
  void AddTeam(const Team& team);
  void UpdateTeam(int32_t index, const Team& team);
  void RemoveTeam(int32_t priority);
  void ClearNode();
  void SetReorderAction();
  void TakeChanges(const WarNodeStateInfo& before);  // that aren't saved, of this node in an older reading of the war

  // ---- Who is next
  int32_t GetCurrentDefenderIndex() const;
  std::pair<int32_t, int32_t> GetCurrentDefenderIndexAndDefeats() const;
  NodeTeam NextDefenderNodeTeam() const;  // none: there are no teams

  // ---- Buffs. Broken: the way from here to where they are wanted leads over a beaten node
  WarNodeBuffSet GetBuffSet(bool connectionToTargetNodeIsBroken) const;
  Battle::CustomFloat GetNodeSkillPowerBonus(const AllianceBuffCache& buffs, bool isExhausted) const;

 private:
  void Read(const Client::TWarNodeState& record, int64_t serverTime);
  void SetupTeamsViewState();
  void TellChange();
  void SetBusyState(bool isViewed);
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);

  Engine::Ref<WarMapStateInfo> _map;
  int64_t _stateTime = 0;  // of the newest news
  bool _isViewed = false;
};

}  // namespace Quib
