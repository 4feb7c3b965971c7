#include "source/Features/BattleView/Director/TurnOrderManager.h"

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
    _turns = ForetellTurns(*battle.VadovModel, turn ? turn->Attacker : nullptr);
  }
  if (!_turns.empty()) _notSeenYet.push_back({&flowEvent, _turns});
}

void TurnOrderManager::HandleEvent(const BaseVadovFlowEvent& flowEvent) {
  if (_notSeenYet.empty() || _notSeenYet.front().Event != &flowEvent) return;
  _notSeenYet.pop_front();
  Engine::NotBuilt("TurnOrderTazoContext");
}

}  // namespace Quib
