#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

// A row of a ranking, or a place on its podium: a player or an alliance. Without data the place is empty.
class LeaderboardItemViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasValidData, IsAllianceCompetitor;
  PropertyBinding<int32_t> PositionBinding, LevelBinding;
  PropertyBinding<std::string> NameBinding, PlayerTitleBinding, TrophiesBinding;
  PropertyBinding<std::string> AllianceNameBinding;  // "[Name]"
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<bool> ShowLevel, PlayerHasTitle, PlayerHasAlliance;
  PropertyBinding<bool> ShowHighlightedBackgroundBinding;  // the player's own row
  PropertyBinding<Engine::Color> PositionTextColorBinding;
  PropertyBinding<bool> ShowGoldBadgeBinding, ShowSilverBadgeBinding, ShowBronzeBadgeBinding;

  void SetData(const Engine::Any& data) override;  // a LeaderboardCompetitorInfo
  virtual void OnPlayerNamePressed();
  virtual void OnAllianceFlagPressed();

 private:
  std::string _playerId, _allianceId;  // whose profiles a tap opens
  Engine::Color _goldColor, _silverColor, _bronzeColor, _defaultColor;
  bool _shouldGoBackToPreviousState = false;  // whether the player's profile leads back to the popup that is open now
  DESCRIBED(LeaderboardItemViewModel)
};

}  // namespace Quib
