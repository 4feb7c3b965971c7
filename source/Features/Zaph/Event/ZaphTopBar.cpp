#include "source/Features/Zaph/Event/ZaphTopBar.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

SharedGuard HoldZaphTopBar(const std::vector<std::shared_ptr<ZaphEventInfo>>& events, size_t maxEnergies) {
  std::vector<TopBarPreviewFacade::DynamicItem> energies;
  std::vector<std::string> leaderboards;
  for (const auto& event : events) {
    if (!event->RelatedLeaderboardInstanceId.empty()) leaderboards.push_back(event->RelatedLeaderboardInstanceId);
    const bool isNew =
        std::ranges::count(energies, event->GameEnergyId, &TopBarPreviewFacade::DynamicItem::ItemId) == 0;
    if (!isNew || energies.size() >= maxEnergies) continue;
    if (auto place = EnergyCounter(event->GameEnergyId); !place.ItemId.empty()) energies.push_back(std::move(place));
  }
  SharedGuard bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Alliance}, std::move(energies));
  // Sets the leaderboards of the alliance's counter, which Hold has just created without any.
  The<AllianceFacade>()->OnAllianceTopBarUpdated.Raise(leaderboards);
  return bar;
}

}  // namespace Quib
