#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const DeepLinkManager::Processor _link("alliance", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  const std::string alliance = url.Parameter("allianceId");
  if (!alliance.empty()) return DeepLinkManager::ToState(UIStateConstants::ALLIANCE_PROFILE_POPUP, alliance);
  return The<AllianceFacade>()->GetOpenAllianceUIDeepLink();
});

}  // namespace Quib
