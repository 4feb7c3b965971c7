#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Opens the event that the link names if it is open, otherwise the most important one.
static const DeepLinkManager::Processor _link("endurance-tower", [](const DeepLinkUrl& url) {
  auto tower = The<EnduranceTowerFacade>();
  const std::string named = url.Parameter("event_id");
  auto event = tower->GetActiveEvent(named) ? tower->GetEnduranceTowerEvent(named) : nullptr;
  if (!event) event = tower->GetMainEnduranceTowerEvent();
  return event ? DeepLinkManager::ToState(UIStateConstants::ENDURANCE_TOWER, event)
               : DeepLinkManager::ToState(TowerStates::ENDURANCE_TOWER_HUB);
});

}  // namespace Quib
