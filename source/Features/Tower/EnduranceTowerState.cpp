#include "source/Features/Tower/EnduranceTowerState.h"

#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"

namespace Quib {

EnduranceTowerCharacterState::EnduranceTowerCharacterState(const Client::TEnduranceTowerCharacter& record)
    : CharacterId(record.CharacterId),
      LostHp(record.LostHp),
      IsAlive(record.IsAlive),
      ReviveCurveCounter(record.ReviveCurveCounter) {}

void EnduranceTowerCharacterState::Heal() {
  LostHp = 0;
  IsAlive = true;
  ++ReviveCurveCounter;
}

static EnduranceTowerState::Characters Parse(
    const Client::SortedMap<std::string, Client::TEnduranceTowerCharacter>& characters) {
  EnduranceTowerState::Characters states;
  for (const auto& [id, character] : characters) states.emplace(id, character);
  return states;
}

EnduranceTowerState::EnduranceTowerState(const Client::TEnduranceTowerState& record, bool newTowerState)
    : EnduranceTowerId(record.EnduranceTowerId),
      CurrentFloorId(record.CurrentFloorId),
      CurrentStageId(record.CurrentStageId),
      StashLocked(record.StashLocked),
      StashContent(GIItemDropEntity::Parse(record.StashContent)),
      StageDefenders(Parse(record.StageDefenders)),
      PlayerCollection(Parse(record.PlayerCollection)),
      PredefinedAttackers(Parse(record.PredefinedCollectionStatus)),
      BattleState(record.BattleState),
      AllStagesAvailable(record.AllStagesAvailable),
      NewTowerState(newTowerState) {}

void EnduranceTowerState::UpdateStashProgress(const EnduranceTowerEventInfo& eventInfo) {
  std::vector<bool> unlocks;  // one entry for each stage, from the entrance upwards
  size_t current = 0;
  for (size_t floor = 0; floor < eventInfo.EnduranceTower->Floors.size(); ++floor) {
    if (int32_t(floor) == CurrentFloorIndex) current = unlocks.size() + size_t(CurrentStageIndex);
    for (const auto& stage : eventInfo.EnduranceTower->Floors[floor]->Stages) unlocks.push_back(stage->UnlockStash);
  }
  current = std::min(current, unlocks.size());
  const auto here = unlocks.begin() + std::ptrdiff_t(current);
  const auto ahead = std::find(here, unlocks.end(), true) - here;
  const auto below = std::make_reverse_iterator(here);
  const auto behind = std::find(below, unlocks.rend(), true) - below;
  CurrentStashStep = 1.0f / float(ahead + 1 + behind + 1);
  CurrentStashProgress = float(behind + 1) * CurrentStashStep;
}

}  // namespace Quib
