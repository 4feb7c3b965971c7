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

// The shield of the player's league on the front of a house, and how far it is to the next one. An heir says which
// leaderboard that is.
class HomeScreenLeagueItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<Engine::Ref<Engine::Texture>> Shield;
  PropertyBinding<float> TrophyBar;  // 0 to 1
  PropertyBinding<bool> HasLeague;

  void HandleDestruction() override;

  // From the least trophies of a league to those of the next one; full where there is no way between them.
  static float GetShare(int32_t trophies, int32_t least, int32_t next);

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override {}

  virtual PlayerFeatureType GetFeatureType() const = 0;  // to which the leaderboard belongs
  virtual Engine::Ref<Engine::Texture> GetPicture(const UIPaletteAsset& look) const = 0;
  virtual float GetProgress(int32_t trophies, const LeaderboardLeagueInfo& league,
                            const LeaderboardLeagueInfo* next) const = 0;  // null: it is the highest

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
  League _currentLeague;           // null: not known yet
  int32_t _lastTrophyAmount = -1;  // when the league was asked for
  LeaderboardLeaguePalleteLoader _shieldLoader;
  Engine::RoutineHandle _replacing;
  DESCRIBED(HomeScreenLeagueItem)
};

}  // namespace Quib
