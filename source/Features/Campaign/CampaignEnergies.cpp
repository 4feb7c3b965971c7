#include "source/Features/Campaign/CampaignEnergies.h"

#include <algorithm>

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"

namespace Quib {

// The records one level below, such as all chapters of some campaigns.
template <class Below, class Above>
static std::vector<std::shared_ptr<Below>> AllBelow(const std::vector<std::shared_ptr<Above>>& records,
                                                    std::vector<std::shared_ptr<Below>> Above::* below) {
  std::vector<std::shared_ptr<Below>> all;
  for (const auto& record : records) all.insert(all.end(), ((*record).*below).begin(), ((*record).*below).end());
  return all;
}
SharedGuard CampaignEnergies::HoldForCampaigns(const Records<CampaignInfo>& campaigns, bool includeGem) {
  return HoldForChapters(AllBelow(campaigns, &CampaignInfo::Chapters), includeGem);
}
SharedGuard CampaignEnergies::HoldForChapters(const Records<ChapterInfo>& chapters, bool includeGem) {
  return HoldForActs(AllBelow(chapters, &ChapterInfo::Acts), includeGem);
}
SharedGuard CampaignEnergies::HoldForActs(const Records<ActInfo>& acts, bool includeGem) {
  return HoldForStages(AllBelow(acts, &ActInfo::Stages), includeGem);
}

SharedGuard CampaignEnergies::HoldForStages(const Records<StageInfo>& stages, bool includeGem) {
  TopBarPreviewFacade::Currencies currencies;
  std::vector<TopBarPreviewFacade::DynamicItem> energies;
  const std::string_view campaignEnergy = The<InventoryFacade>()->Token.CampaignEnergyId;
  if (includeGem) currencies.push_back(ECurrencyType::Gem);
  for (const auto& stage : stages) {
    const auto act = stage->Act->GameItem();
    const std::string cost = act ? act->StageBattleCostItemId() : "";
    if (cost.empty()) continue;
    if (cost == campaignEnergy) {
      if (std::ranges::count(currencies, ECurrencyType::CampaignEnergy) == 0) {
        currencies.push_back(ECurrencyType::CampaignEnergy);
      }
    } else if (std::ranges::find(energies, cost, &TopBarPreviewFacade::DynamicItem::ItemId) == energies.end()) {
      energies.push_back({cost, [](const std::string& energyId) { OfferEnergy(energyId); }});
    }
  }
  return The<TopBarPreviewFacade>()->Hold(std::move(currencies), std::move(energies));
}

}  // namespace Quib
