#pragma once

#include "source/Features/Home/Town/HomeScreenItem.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class LeaderboardFacade;
class LeaderboardLeagueInfo;
struct LeagueDemotionMessage;
struct LeaguePromotionMessage;
enum class PlayerFeatureType : int32_t;

// The shield of the player's league on the front of a house, and the progress to the next league. A derived class names
// the leaderboard.
class HomeScreenLeagueItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<Engine::Ref<Engine::Texture>> Shield;
  PropertyBinding<float> TrophyBar;   // 0 to 1
  PropertyBinding<bool> HasProgress;  // the bar isn't empty

  // The share of the way from one league's minimum to the next one's; 1 if the two are equal.
  static float GetShare(int32_t trophies, int32_t minimum, int32_t next);

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override {}

  virtual PlayerFeatureType GetFeatureType() const = 0;  // the feature of the leaderboard
  virtual Engine::Ref<Engine::Texture> GetPicture(const UIPaletteAsset& palette) const = 0;
  virtual float GetProgress(int32_t trophies, const LeaderboardLeagueInfo& league,
                            const LeaderboardLeagueInfo* next) const = 0;  // `next` is null in the highest league

 private:
  using League = std::shared_ptr<LeaderboardLeagueInfo>;

  void HandlePromotion(const LeaguePromotionMessage& message);
  void HandleDemotion(const LeagueDemotionMessage& message);
  void HandleLeaderboards();
  void UpdateObject(const League& league);
  void UpdateTrophyBar();
  void ShowShield(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId);
  Engine::Routine ReplaceShield(Engine::Ref<Engine::Texture> shield);

  Engine::Ref<Engine::Animator> _shieldAnimator;
  Engine::Ref<LeaderboardFacade> _leaderboardFacade;
  std::string _leaderboardId;
  League _currentLeague;           // null if unknown
  int32_t _lastTrophyAmount = -1;  // when the last successful request was sent
  LeaderboardLeaguePalleteLoader _shieldLoader;
  Engine::RoutineHandle _replacing;
  DESCRIBED(HomeScreenLeagueItem)
};

}  // namespace Quib
