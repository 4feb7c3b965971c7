#pragma once

#include <unordered_map>

#include "protocol/tower_state.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class EnduranceTowerEventInfo;

// The state of a character after the last battle in a tower.
struct EnduranceTowerCharacterState {
  std::string CharacterId;
  int32_t LostHp = 0;
  bool IsAlive = true;
  int16_t ReviveCurveCounter = 0;  // how often the character was revived

  EnduranceTowerCharacterState() = default;
  explicit EnduranceTowerCharacterState(const Client::TEnduranceTowerCharacter& record);
  void Heal();  // called when the character was revived
};

// The player's progress in a tower.
class EnduranceTowerState : public Engine::Object {
 public:
  // Characters without an entry have full health.
  using Characters = std::unordered_map<std::string, EnduranceTowerCharacterState>;

  std::string EnduranceTowerId, CurrentFloorId, CurrentStageId;
  int32_t CurrentFloorIndex = 0, CurrentStageIndex = 0;  // set by the facade
  bool StashLocked = false;
  GIItemDropEntity::List StashContent;
  Characters StageDefenders;  // of the current stage
  Characters PlayerCollection;
  Characters PredefinedAttackers;  // those that the tower lends to the player
  Client::TEEnduranceTowerBattleState BattleState{};
  bool AllStagesAvailable = false;
  bool NewTowerState = false;  // the player has just entered the tower, and hasn't seen the first rewards yet
  bool CacheOutdated = false;  // has to be loaded again
  // The progress to the next stash, from 0 to 1, and the part of it that a stage adds.
  float CurrentStashProgress = 0, CurrentStashStep = 0;

  EnduranceTowerState(const Client::TEnduranceTowerState& record, bool newTowerState);
  void UpdateStashProgress(const EnduranceTowerEventInfo& eventInfo);
};

}  // namespace Quib
