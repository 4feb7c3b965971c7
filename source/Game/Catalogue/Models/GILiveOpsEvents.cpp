#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"

namespace Quib {

GIAllianceEvent::CratesByScore GIAllianceEvent::Rewards() const {
  auto catalogue = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>();
  CratesByScore rewards;
  for (const auto& [score, crateId] : Data().RewardCrateReferences) {
    if (auto crate = catalogue->GetGameItemById<GICrate>(crateId)) rewards[score] = std::move(crate);
  }
  return rewards;
}

std::string GIAllianceEvent::Description() const {
  return Data().Description.IsSet() ? std::string(Data().Description) : "activity description is null";
}

}  // namespace Quib
