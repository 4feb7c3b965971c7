#include "app/samples/game/ModePlayer.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"

namespace Quib {

static int32_t PowerOf(const WarNodeStateInfo& node) {
  const auto team = node.NextDefenderNodeTeam();
  return team ? team->GetTotalPower() : 0;
}

// Attacks the enemy's node named by `Stage`. Without a name, attacks the weakest node that can be attacked.
static void Attack(const AllianceWarsFacade::Event& event) {
  const auto enemy = event->StateData() ? event->StateData()->WarGroup->GetEnemyMapData() : nullptr;
  if (!enemy) throw Engine::MissingError("There is no invasion.");
  const WarNodeStateInfo* weakest = nullptr;
  for (const auto& node : enemy->Nodes) {
    const bool isWanted = ModePlayer::Stage.empty() || ModePlayer::Stage == node->Id;
    if (!isWanted || node->GetCurrentState() != ENodeState::AvailableToAttack) continue;
    if (!weakest || PowerOf(*node) < PowerOf(*weakest)) weakest = &*node;
  }
  if (!weakest) return;
  Glidan::ServiceFactory::Instance().Resolve<AllianceWarsFacade>()->StartNodeAttack(enemy->AllianceId, weakest->Id);
}
static const ModePlayer::Mode _war("war", [] {
  const auto attack = [isWanted = ModePlayer::MakeAttemptCheck()](const AllianceWarsFacade::Event& event) {
    if (isWanted()) Attack(event);
  };
  Glidan::ServiceFactory::Instance().Resolve<AllianceWarsFacade>()->Evaluate(attack, {}, true);
});

}  // namespace Quib
