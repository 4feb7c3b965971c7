#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/SmoothFill.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class BattlePassInfo;
struct ClaimGoalOrAchivementFinishTransitionMessage;
struct EventQuestsUpdatedMessage;

// The battle pass: the season's milestones along a bar of points. One tap claims all available rewards.
class BattlePassViewModel : public InitializableViewModel {
 public:
  static constexpr int32_t BP_EVENT_ENDING_THRESHOLD = 60;  // seconds

  // Shares of the whole bar: the points, and the completed milestones.
  PropertyBinding<float> BPProgressBar, PBCompletedPRogressBar;
  PropertyBinding<float> NextMilestoneShare;  // of the next milestone's points
  PropertyBinding<std::string> BPCurrentPoints, BPTimer;
  PropertyBinding<std::string> BPSeasonTitle, BPSeasonDescription;             // keys
  PropertyBinding<std::string> BPBannerImageBundle, BPPremiumIconImageBundle;  // paths
  PropertyBinding<RecyclerContext> BattlePassList;
  PropertyBinding<int32_t> BattlePassLevel;  // the number of the next milestone
  PropertyBinding<bool> BPIsAtLastMilestone;
  PropertyBinding<bool> WaitingBattlePassClaimAllResponse, EnableBattlePassClaimButton;

  PropertyBinding<bool> IsPremium;
  PropertyBinding<bool> IsUnlockingBattlePass;  // plays the animation that unlocks the premium battle pass
  PropertyBinding<bool> UnlockButtonActive;
  PropertyBinding<std::string> UnlockButtonText;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void ClaimAllBattlePassQuests();
  void OpenBPOffersPopup();

 private:
  using Drops = EventQuestServiceOnline::Drops;

  void HandleQuests(const EventQuestsUpdatedMessage&) { UpdateBattlePassBindings(true); }
  void HandleClaimed(const ClaimGoalOrAchivementFinishTransitionMessage&) { UpdateBattlePassBindings(true); }
  void HandlePremium(bool isPremium) {
    // Otherwise the list would only lose its scroll position.
    if (isPremium != IsPremium) UpdateBattlePassBindings(true);
  }
  void HandleEnd();
  void HandleRewards(const Drops& drops);

  void UpdateBattlePassBindings(bool smooth);
  void ShowSeason(const BattlePassInfo& season);
  void ShowMilestones(const EventQuestInfo& battlePass, bool smooth);
  void ShowProgress(const EventQuestInfo& battlePass, bool smooth);
  void ShowEnd(const EventQuestInfo& battlePass);
  void UpdateUnlockButton();
  Engine::Routine CelebratePremium();
  void ShowOffers();

  float _progressBarSpeed = 1, _horizontalPadding = 35;
  std::string _battlePassPremiumStoreFallback = "fablorn://store/generic_store_3";
  Engine::Ref<Engine::UiRect> _battlePassCell;  // all cells have its width

  Engine::Ref<EventQuestServiceOnline> _events;
  Engine::RoutineHandle _celebration;
  SmoothFill _points{BPProgressBar}, _completed{PBCompletedPRogressBar};
  ServerAlarm _nearEnd{Engine::Bind<&BattlePassViewModel::UpdateUnlockButton>(this)};
  ServerCountdown _end{BPTimer, Engine::Bind<&BattlePassViewModel::HandleEnd>(this)};
  DESCRIBED(BattlePassViewModel)
};

}  // namespace Quib
