#pragma once

#include "protocol/level_curves.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// The experience that each level needs, for the player or for characters, and the rewards for reaching it.
class GIExperience : public CatalogueItem<Client::TRewardedLevelCurve, GameItemType::Experience> {
 public:
  int32_t MaxLevel() const;
  const std::vector<int32_t>& ExperiencePerLevel() const { return _experiencePerLevel; }  // to the next; -1: unknown
  const std::string& RewardPerLevel(int32_t level) const;                                 // a GIReward; "": none
  // The experience needed to get from one level to the other.
  int32_t GetExperienceFromLevelInterval(int32_t startLevel, int32_t endLevel) const;

 protected:
  void Prepare() override;

 private:
  std::vector<int32_t> _experiencePerLevel;
};

}  // namespace Quib
