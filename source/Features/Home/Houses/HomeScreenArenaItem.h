#pragma once

#include "source/Features/Home/Houses/HomeScreenLeagueItem.h"

namespace Quib {

// The arena: its bar shows the player's share of the trophies for the next league, and is full in the highest league.
class HomeScreenArenaItem : public HomeScreenLeagueItem {
  PlayerFeatureType GetFeatureType() const override;
  Engine::Ref<Engine::Texture> GetPicture(const UIPaletteAsset& palette) const override {
    return palette.SecondaryImage;
  }
  float GetProgress(int32_t trophies, const LeaderboardLeagueInfo& league,
                    const LeaderboardLeagueInfo* next) const override;
  DESCRIBED(HomeScreenArenaItem)
};

}  // namespace Quib
