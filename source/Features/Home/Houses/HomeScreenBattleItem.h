#pragma once

#include "source/Features/Home/Houses/HomeScreenLeagueItem.h"

namespace Quib {

// The house of the prize battles: its bar shows the trophies between the minimum of the current league and that of the
// next.
class HomeScreenBattleItem : public HomeScreenLeagueItem {
  PlayerFeatureType GetFeatureType() const override;
  Engine::Ref<Engine::Texture> GetPicture(const UIPaletteAsset& palette) const override { return palette.MainImage; }
  float GetProgress(int32_t trophies, const LeaderboardLeagueInfo& league,
                    const LeaderboardLeagueInfo* next) const override;
  DESCRIBED(HomeScreenBattleItem)
};

}  // namespace Quib
