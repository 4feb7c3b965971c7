#include "source/Battle/BattleInstance.h"

#include <algorithm>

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
  auto handlers = std::make_shared<HandlerList>(*_handlers);
  handlers->emplace_back(std::move(handler), wanted);
  _handlers = std::move(handlers);
  _wanted |= wanted;
}

// A listener that is added while an event is raised gets only later events.
void BattleEventListeners::Raise(BattleInstance& sender, const VadovFlowEventArgs& e) const {
  FlowEventKinds kind = EventKindsOf(e.VadovFlowEvent->Kind);
  const auto handlers = _handlers;
  for (const auto& [handler, wanted] : *handlers) {
    if ((wanted & kind) != 0) handler(sender, e);
  }
}

void BattleInstance::StartBattle() {
  BattleLogger->LogInitializationData(*this);
  _battleState = EBattleState::InProgress;
  _surrendered = false;
  ChangeState(EVadovFlowState::BeforeBattleStart);
  ProcessEventQueue();
}

// Stops the battle at once. No listener is notified, so the caller must inform the view.
void BattleInstance::SurrenderBattle() {
  if (_battleState == EBattleState::Ended || _surrendered) return;
  _surrendered = true;
  _battleState = EBattleState::Ended;
  StateChangeVadovFlowEvent end(EVadovFlowState::BattleEnd, EVadovFlowState::None);
  BattleLogger->LogEvent(*VadovModel, end, *this);
}

void BattleInstance::UpdateSeed(int32_t seed) {
  VadovModel->UpdateSeed(seed);
  _initializationData.UpdateSeed(seed);
}

void BattleInstance::ForceInvalid() {
  for (size_t i = 0; i < _battleInputs.size(); ++i) {
    _battleInputs[i].SkillId = "fake_skill_to_test_invalid_battle_" + std::to_string(i + 1);
  }
  for (VadovCharacter* character : VadovModel->Team1) character->ForgetGrowth();
}

EVadovTeam BattleInstance::GetWinnerTeam() const {
  if (_battleState != EBattleState::Ended) return EVadovTeam::Undefined;
  auto isKnockedOut = [](const VadovCharacter* character) { return character->IsKnockedOut(); };
  return std::ranges::all_of(VadovModel->Team2, isKnockedOut) ? EVadovTeam::Team1 : EVadovTeam::Team2;
}

int32_t BattleInstance::GetAutoPlayTarget(const CharacterList& validTargets) {
  CustomFloat lowest = CustomFloat::MaxValue;
  int32_t weakest = 0;
  for (size_t i = 0; i < validTargets.size(); ++i) {
    const VadovCharacterStats& stats = validTargets[i]->Stats;
    CustomFloat score = CustomFloat(stats.Health.CurrentValue()) * stats.Defense.BaseValue();
    if (score >= lowest) continue;
    lowest = score;
    weakest = int32_t(i);
  }
  return weakest;
}

int32_t BattleInstance::GetVadovTarget(const CharacterList& validTargets, VadovValidator& rng,
                                       CustomFloat randomTargetChance) {
  int32_t roll = rng.GetRandomInt(0, 100);
  bool isRandom = roll < (CustomFloat(100) * randomTargetChance).ToInt();
  return isRandom ? rng.GetRandomIndex(int32_t(validTargets.size())) : GetAutoPlayTarget(validTargets);
}

// Takes the player's decision. Ignores one that comes too late or twice, when the battle isn't waiting for it.
void BattleInstance::HandleInput(VadovCharacter& selectedTarget, const std::string& skillId) {
  if (_battleState != EBattleState::WaitingForInput) return;
  if (selectedTarget.Team == EVadovTeam::Team2) {
    _battleInputs.push_back({selectedTarget.GameItemId(), skillId, EVadovTeam::Team2});
  }
  _battleState = EBattleState::InProgress;
  VadovModel->SetInput(selectedTarget, skillId);
  ProcessEventQueue();
}

void BattleInstance::ChangeState(EVadovFlowState state) {
  VadovModel->WantedEvents = NeededFlowEvents | BattleEvent.Wanted() | BattleLogger->WantedEvents();
  if (_nextEvent == _eventQueue.size()) {
    _eventQueue.Clear();
    _nextEvent = 0;
  }
  _vadovFlow->ChangeState(state, _eventQueue);
}

// Runs a state only when the queue reaches the event that leads to it. So listeners get the events in order, however
// long the battle is, and none that follow a request for input before it is answered. After an error the battle stays
// stopped.
void BattleInstance::ProcessEventQueue() {
  if (_processingEventQueue) return;
  _processingEventQueue = true;
  while (_nextEvent < _eventQueue.size() && _battleState == EBattleState::InProgress) {
    BaseVadovFlowEvent& flowEvent = *_eventQueue[_nextEvent++];
    Dispatch(flowEvent);
    BattleLogger->LogEvent(*VadovModel, flowEvent, *this);
    if ((BattleEvent.Wanted() & EventKindsOf(flowEvent.Kind)) == 0) continue;
    BattleEvent.Raise(*this, {std::shared_ptr<const BaseVadovFlowEvent>(VadovModel, &flowEvent)});
  }
  _processingEventQueue = false;
}

void BattleInstance::Dispatch(BaseVadovFlowEvent& flowEvent) {
  if (const auto* decision = flowEvent.As<AIInputVadovFlowEvent>()) {
    VadovModel->SetInput(*decision->Target, decision->SkillId);
  } else if (auto* inputRequest = flowEvent.As<WaitForInputVadovFlowEvent>()) {
    inputRequest->Input = Engine::Bind<&BattleInstance::HandleInput>(this);
    _battleState = EBattleState::WaitingForInput;
  } else if (const auto* change = flowEvent.As<StateChangeVadovFlowEvent>()) {
    if (change->FromState == EVadovFlowState::BattleEnd) _battleState = EBattleState::Ended;
    ChangeState(change->ToState);
  }
}

}  // namespace Quib::Battle
