#include "source/Features/BattleView/Director/TurnOrderManager.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleView/Hud/TurnOrderTazoContext.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using namespace Battle;

TurnOrderManager::TurnOrderManager(std::shared_ptr<Battle::BattleInstance> battleInstance)
    : _battleInstance(std::move(battleInstance)) {
  _battleInstance->BattleEvent.Add(
      Engine::Bind<&TurnOrderManager::HandleBattleEvent>(this),
      EventKindsOf(BattleStartFlowEvent::OwnKind, TurnStartFlowEvent::OwnKind, ActiveEffectTickFlowEvent::OwnKind));
}

void TurnOrderManager::HandleBattleEvent(Battle::BattleInstance& battle, const VadovFlowEventArgs& e) {
  const BaseVadovFlowEvent& flowEvent = *e.VadovFlowEvent;
  if (flowEvent.As<ActiveEffectTickFlowEvent>()) {
    UpdateStatuses(_turns);
  } else {
    const auto* turn = flowEvent.As<TurnStartFlowEvent>();
    _turns = PredictTurns(*battle.VadovModel, turn ? turn->Attacker : nullptr);
  }
  if (!_turns.empty()) _notSeenYet.push_back({&flowEvent, _turns});
}

void TurnOrderManager::HandleEvent(const BaseVadovFlowEvent& flowEvent) {
  if (_notSeenYet.empty() || _notSeenYet.front().Event != &flowEvent) return;
  const TurnForecast turns = std::move(_notSeenYet.front().Turns);
  _notSeenYet.pop_front();
  if (!TutorialStatus::IsOnRailsCompleted()) return;
  if (const auto* turn = flowEvent.As<TurnStartFlowEvent>()) _turnCount = turn->Turn;
  std::vector<TurnOrderTazoContext> contexts;
  for (const PredictedTurn& turn : turns) {
    contexts.push_back(TurnOrderTazoContext::Of(turn, _turnCount + int32_t(contexts.size())));
  }
  if (flowEvent.As<ActiveEffectTickFlowEvent>()) {
    return Morvent::MessageRouter::RaiseMessage(TurnOrderStatusEffectsMessage{std::move(contexts)});
  }
  Morvent::MessageRouter::RaiseMessage(
      TurnOrderUpdateMessage{.TurnCount = _turnCount,
                             .TazoContexts = std::move(contexts),
                             .TurnScorePrediction = PredictScores(*_battleInstance, _turnCount)});
}

}  // namespace Quib
