#include "app/samples/game/ModePlayer.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"

namespace Quib {

// The enemy's node that is named, or the first that can be attacked.
static void Attack(const AllianceWarsFacade::Event& event) {
  const auto enemy = event->StateData() ? event->StateData()->WarGroup->GetEnemyMapData() : nullptr;
  if (!enemy) throw Engine::MissingError("There is no invasion.");
  for (const auto& node : enemy->Nodes) {
    const bool isWanted = ModePlayer::Stage.empty() || ModePlayer::Stage == node->Id;
    if (!isWanted || node->GetCurrentState() != ENodeState::AvailableToAttack) continue;
    return Glidan::ServiceFactory::Instance().Resolve<AllianceWarsFacade>()->StartNodeAttack(enemy->AllianceId,
                                                                                             node->Id);
  }
}
static const ModePlayer::Mode _war("war", [] {
  const auto attack = [isWanted = ModePlayer::IsStillWanted()](const AllianceWarsFacade::Event& event) {
    if (isWanted()) Attack(event);
  };
  Glidan::ServiceFactory::Instance().Resolve<AllianceWarsFacade>()->Evaluate(attack, {}, true);
});

}  // namespace Quib
