#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Util/AnimatedCollectionList.h"
#include "source/Features/Leaderboards/News/BaseLeagueChangingViewModel.h"
#include "source/Features/Rewards/RewardHelper.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

struct LeagueEndOfSeasonMessage;
struct LeaguePromotionMessage;
struct RewardScreenBackgroundClickMessage;

// Celebrates a promotion; or the end of a season: first its rewards, then the league in which the player begins the
// next one. For a promotion, events of the clip show the rewards and the button; at a season's end both appear at once.
class LeagueSeasonEndOrPromotionViewModel : public BaseLeagueChangingViewModel {
 public:
  using Rewards = AnimatedCollectionList<std::shared_ptr<RewardDrop>>;

  PropertyBinding<Engine::Ref<Engine::Texture>> LeagueImage;
  PropertyBinding<bool> HasNoImage;  // a crown stands for the league's crest
  PropertyBinding<std::shared_ptr<Rewards>> RewardsListBinding;
  PropertyBinding<bool> HasRewards;
  PropertyBinding<bool> TriggerAnimationIn, TriggerAnimationNext, SkipAnimation;
  PropertyBinding<bool> TriggerInConfirmAnimation, TriggerInstantInConfirmAnimation, TriggerOutConfirmAnimation;
  PropertyBinding<bool> ShowRibbonTitle, ShowLeaguePaletteElements;
  PropertyBinding<std::string> RibbonTitleLocKey, LeagueChangeTitle;  // keys
  PropertyBinding<bool> IsEndOfSeason, IsArenaTournament;
  PropertyBinding<int32_t> LeagueChangeMaterialIndex;           // 0: a promotion, 1: a season's end
  PropertyBinding<std::string> LeagueBannerName, LeagueNumber;  // of the league in which the season ended
  PropertyBinding<bool> ShowLeagueNumber;
  PropertyBinding<bool> CanConfirm;  // the button is visible

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a LeaguePromotionMessage or LeagueEndOfSeasonMessage
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnConfirmPressed();
  void OnBackgroundClick();

  // ---- Called by the clip's events
  void OnPopupAnimationIn();
  void OnIdleAnimationStart();
  void OnShowOnlyRewardsAnimationStart();
  void OnPopupAnimationOutNewArena();

 protected:
  void OnLeagueAssetLoaded(const LeaderboardLeagueAssets& assets, const std::string& leagueAssetId) override;

 private:
  struct Claim {
    std::string LeaderboardId, LeagueId, RewardId;
  };
  void ShowMessage();
  void ShowPromotion(const LeaguePromotionMessage& message);
  void ShowSeason(const LeagueEndOfSeasonMessage& message);
  void ShowRewards(const RewardHelper::Drops& drops);
  void ShowConfirm(bool isInstant);
  Engine::Routine ShowConfirmAnyway();
  void HandleBackgroundClick(const RewardScreenBackgroundClickMessage& message);
  void ShowNext();

  Engine::Any _message;
  const std::shared_ptr<Rewards> _rewards = std::make_shared<Rewards>();
  Claim _claim;
  Engine::RoutineHandle _waitsForClip;
  std::shared_ptr<LeaderboardLeagueInfo> _newSeasonLeague;
  bool _isLastPopup = false;  // the last promotion, after which the leagues open
  bool _hasRewards = false;   // they are shown once the clip has reached them
  bool _isSkippable = false;  // a tap skips to the end of the clip
  DESCRIBED(LeagueSeasonEndOrPromotionViewModel)
};

}  // namespace Quib
