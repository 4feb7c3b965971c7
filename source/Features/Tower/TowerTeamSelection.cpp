#include "source/Features/Tower/TowerTeamSelection.h"

#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

bool EnduranceTowerSetAttackersContext::CanFight(const std::string& characterId) const {
  const auto state = The<EnduranceTowerFacade>()->GetCurrentEventState();
  if (!state) return true;
  const auto character = state->PlayerCollection.find(characterId);
  return character == state->PlayerCollection.end() || character->second.IsAlive;
}

}  // namespace Quib
