#pragma once

#include "protocol/level_curves.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// What experience each level takes, of the player or of characters, and what the player is given for reaching it.
class GIExperience : public CatalogueItem<Client::TRewardedLevelCurve, GameItemType::Experience> {
 public:
  int32_t MaxLevel() const;
  const std::vector<int32_t>& ExperiencePerLevel() const { return _experiencePerLevel; }  // to the next; -1: unknown
  const std::string& RewardPerLevel(int32_t level) const;                                 // a GIReward; "": none
  // What it takes to come from one level to the other.
  int32_t GetExperienceFromLevelInterval(int32_t startLevel, int32_t endLevel) const;

 protected:
  void Prepare() override;

 private:
  std::vector<int32_t> _experiencePerLevel;
};

}  // namespace Quib
