#pragma once

#include "protocol/account_progress.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The curves by which the player grows, by their ids: a GIExperience first, then GILevelCurves.
class GIPlayerProgression
    : public CatalogueItem<Client::TAccountProgression, GameItemType::PlayerProgression, GIConfig> {
 public:
  const std::string& ExperienceReference() const { return Data().RewardedLevelCurveReference; }
  const std::string& ActionReference() const { return Data().ActionPointsCurveReference; }
  const std::string& CampaignEnergyReference() const { return Data().CampaignEnergyCurveReference; }
  const std::string& BattleEnergyReference() const { return Data().BattleEnergyCurveReference; }
};

}  // namespace Quib
