#pragma once

#include "protocol/tutorial_config.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

class GITutorialConfig : public CatalogueItem<Client::TTutorialConfig, GameItemType::TutorialConfig, GIConfig> {
 public:
  // The campaign stages in the tutorial. A player who has finished the tutorial has completed them.
  const std::vector<std::string>& CompletedStageIds() const { return Data().TutorialCampaignStageIds; }
};

}  // namespace Quib
