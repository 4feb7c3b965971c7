#include "source/Battle/BattleInstance.h"

#include "engine/core/Error.h"
#include "source/Battle/BattleLogger.h"
#include "source/Battle/Flow/VadovFlow.h"
#include "source/Battle/Flow/VadovValidator.h"

namespace Quib::Battle {

BattleInstance::BattleInstance(BattleInstanceData battleInstanceData)
    : VadovModel(VadovModelFactory::CreateVadovModel(battleInstanceData)),
      BattleLogger(std::make_unique<Battle::BattleLogger>(VadovModel->MessageRouter)),
      GameMode(battleInstanceData.GameMode),
      _initializationData(std::move(battleInstanceData)),
      _vadovFlow(std::make_unique<VadovFlow>(*VadovModel)) {}

BattleInstance::~BattleInstance() = default;

void BattleEventListeners::Add(Handler handler, FlowEventKinds wanted) {
  Engine::NotBuilt("BattleEventListeners::Add");
}
void BattleEventListeners::Remove(const Handler& handler) { Engine::NotBuilt("BattleEventListeners::Remove"); }
void BattleEventListeners::Raise(BattleInstance& sender, const VadovFlowEventArgs& e) const {
  Engine::NotBuilt("BattleEventListeners::Raise");
}
FlowEventKinds BattleEventListeners::Wanted() const { Engine::NotBuilt("BattleEventListeners::Wanted"); }
void BattleInstance::StartBattle() { Engine::NotBuilt("BattleInstance::StartBattle"); }
void BattleInstance::SurrenderBattle() { Engine::NotBuilt("BattleInstance::SurrenderBattle"); }
void BattleInstance::UpdateSeed(int32_t seed) { Engine::NotBuilt("BattleInstance::UpdateSeed"); }
EVadovTeam BattleInstance::GetWinnerTeam() const { Engine::NotBuilt("BattleInstance::GetWinnerTeam"); }
int32_t BattleInstance::GetAutoPlayTarget(const CharacterList& validTargets) {
  Engine::NotBuilt("BattleInstance::GetAutoPlayTarget");
}
int32_t BattleInstance::GetVadovTarget(const CharacterList& validTargets, VadovValidator& rng,
                                       CustomFloat randomTargetChance) {
  Engine::NotBuilt("BattleInstance::GetVadovTarget");
}
void BattleInstance::HandleInput(VadovCharacter& selectedTarget, const std::string& skillId) {
  Engine::NotBuilt("BattleInstance::HandleInput");
}
void BattleInstance::ApplyInput(VadovCharacter& selectedTarget, const std::string& skillId) {
  Engine::NotBuilt("BattleInstance::ApplyInput");
}
void BattleInstance::ChangeState(EVadovFlowState state) { Engine::NotBuilt("BattleInstance::ChangeState"); }
void BattleInstance::ProcessEventQueue() { Engine::NotBuilt("BattleInstance::ProcessEventQueue"); }
void BattleInstance::Dispatch(BaseVadovFlowEvent& flowEvent) { Engine::NotBuilt("BattleInstance::Dispatch"); }

}  // namespace Quib::Battle
