#include "source/Features/BattleModes/BaseRetryBattleStrategy.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static constexpr uint8_t _interface = 0;  // the step that every mode waits for

std::map<Client::TEBattleType, BaseRetryBattleStrategy::Maker>& BaseRetryBattleStrategy::Makers() {
  static std::map<Client::TEBattleType, Maker> makers;
  return makers;
}
Engine::Owned<BaseRetryBattleStrategy> BaseRetryBattleStrategy::Make(const Parameters& parameters,
                                                                     const RetryBattleData& data) {
  const auto maker = Makers().find(data.BattleType);
  return maker == Makers().end() ? nullptr : maker->second(parameters, data);
}

void BaseRetryBattleStrategy::Initialize() {
  MessageRouter::AddListener<ProcessDataStepFinishedMessage>(Engine::Bind<&BaseRetryBattleStrategy::FinishStep>(this));
  MessageRouter::AddListener<AbortRetryBattleMessage>(Engine::Bind<&BaseRetryBattleStrategy::AbortSetupBattle>(this));
  IsRetryingBattle = true;
  StartStep(_interface);
  ProcessData();
  if (!IsRetryingBattle) return;  // a step has failed at once
  The<QuibStateManager>()->RequestStateChange(GameState::RetryBattle);
  _showing = Morvent::EventProxy::StartCoroutine(ShowInterface());
}

Engine::Routine BaseRetryBattleStrategy::ShowInterface() {
  const auto scenes = The<QuibSceneManager>();
  co_await Engine::Until([scenes] { return scenes->ActivatePreloadedScene(SceneConstants::SCENE_UI); });
}

void BaseRetryBattleStrategy::StartStep(uint8_t identifier) {
  _runningSteps.insert(identifier);
  MessageRouter::RaiseMessage(ProcessDataStepStartedMessage{identifier});
}
void BaseRetryBattleStrategy::FinishStep(const ProcessDataStepFinishedMessage& message) {
  if (_runningSteps.erase(message.Identifier) == 0 || !_runningSteps.empty()) return;
  StartBattle();
  MessageRouter::RaiseMessage(SetInputMessage{EInputSystem::MissionsInput});
  Dispose();
}

void BaseRetryBattleStrategy::AbortSetupBattle(const AbortRetryBattleMessage&) { Dispose(); }

void BaseRetryBattleStrategy::Dispose() {
  IsRetryingBattle = false;
  _runningSteps.clear();
  Morvent::EventProxy::StopCoroutine(_showing);
  MessageRouter::RemoveListener<ProcessDataStepFinishedMessage>(
      Engine::Bind<&BaseRetryBattleStrategy::FinishStep>(this));
  MessageRouter::RemoveListener<AbortRetryBattleMessage>(
      Engine::Bind<&BaseRetryBattleStrategy::AbortSetupBattle>(this));
}

}  // namespace Quib
