#pragma once

#include <unordered_map>

#include "protocol/tower_state.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class EnduranceTowerEventInfo;

// How a character has come out of his last battle in a tower.
struct EnduranceTowerCharacterState {
  std::string CharacterId;
  int32_t LostHp = 0;
  bool IsAlive = true;
  int16_t ReviveCurveCounter = 0;  // how often the character was revived

  EnduranceTowerCharacterState() = default;
  explicit EnduranceTowerCharacterState(const Client::TEnduranceTowerCharacter& record);
  void Heal();  // the character was revived
};

// How far the player has climbed.
class EnduranceTowerState : public Engine::Object {
 public:
  using Characters = std::unordered_map<std::string, EnduranceTowerCharacterState>;  // whoever is missing is unhurt

  std::string EnduranceTowerId, CurrentFloorId, CurrentStageId;
  int32_t CurrentFloorIndex = 0, CurrentStageIndex = 0;  // the facade's to set
  bool StashLocked = false;
  GIItemDropEntity::List StashContent;
  Characters StageDefenders;  // of the current stage
  Characters PlayerCollection;
  Characters PredefinedAttackers;  // lent to him
  Client::TEEnduranceTowerBattleState BattleState{};
  bool AllStagesAvailable = false;
  bool NewTowerState = false;  // the player has just come, and the first reward was not shown yet
  bool CacheOutdated = false;  // to be asked for anew
  float CurrentStashProgress = 0,
        CurrentStashStep = 0;  // from one stash to the next, 1 being all; what a stage is of it

  EnduranceTowerState(const Client::TEnduranceTowerState& record, bool newTowerState);
  void UpdateStashProgress(const EnduranceTowerEventInfo& eventInfo);
};

}  // namespace Quib
