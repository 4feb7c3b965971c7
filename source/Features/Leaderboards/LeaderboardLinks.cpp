#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/LeaderboardsStates.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const DeepLinkManager::Processor _link("leaderboards", [](const DeepLinkUrl& url) {
  const std::string event = url.Parameter("eventid");
  auto standings = The<EventLeaderboardFacade>();
  return DeepLinkManager::ToState(
      LeaderboardsStates::LEADERBOARDS,
      event.empty() ? Engine::Any() : Engine::Any(standings->GetEventLeaderboardInfo(event)));
});

}  // namespace Quib
