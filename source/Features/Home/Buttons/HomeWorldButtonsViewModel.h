#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Rewards/RewardDropContext.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class DailyGoalOrQuestInfo;
class DailyGoalsAndQuestsFacade;
struct DailyGoalsUpdatedMessage;
struct EventQuestsUpdatedMessage;
struct GadgetRewardsMessage;
struct InventoryItemsMessage;
struct QuestsUpdatedMessage;
struct TutorialFinishedMessage;

// The buttons over the town, and a quest beside them: a tap opens the quest's screen, or claims its reward.
class HomeWorldButtonsViewModel : public ViewModel {
 public:
  PropertyBinding<InGameNotificationUtils::Badge> HomeButtonNotificationText, ToonsNotificationBinding,
      QuestsNotificationBinding;
  PropertyBinding<bool> UnlockCharacterHighlightBinding, DisableHomeCityButton, HomeScreenActive, IsInTutorial;
  PropertyBinding<std::string> EventQuestExpirationTimer;

  // ---- The quest
  PropertyBinding<std::string> QuestHudTitle;
  PropertyBinding<bool> QuestHudIsClaimable, QuestHudIsFinished, QuestHudIsHidden, QuestHudIsWaitingRequest,
      UseEventQuestIcon;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

  void OnTaskButtonPressed();
  void OnCollectionButtonPressed();
  void OnBackButtonPressed();
  void OnBattleButtonPressed();
  void OnQuestHudClicked();

 private:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;

  std::string ChooseGoalsTab() const;
  void LoadQuests(int32_t secondsSinceLastTime);
  void UpdateExpiration();
  void HandleExpiration();

  void HandleGoals(const DailyGoalsUpdatedMessage&) { UpdateQuests(); }
  void HandleQuests(const QuestsUpdatedMessage&) { UpdateQuests(); }
  void HandleEventQuests(const EventQuestsUpdatedMessage&) { UpdateQuests(); }
  void HandleTutorial(const TutorialFinishedMessage&) { UpdateQuestsBadge(); }
  void HandleInventory(const InventoryItemsMessage&);
  void UpdateQuests();
  void UpdateQuestsBadge();
  void UpdateCollectionBadge();
  void UpdateQuestHud();

  void ClaimQuest(const Quest& quest);
  void HandleClaimed();
  void HandleGadgets(const GadgetRewardsMessage& message);
  void HandleGranted();
  void HandleRefused(const std::vector<std::string>& questIds);
  void ShowReward();
  void OnCloseClaimGoalPopupAction();

  Engine::Ref<DailyGoalsAndQuestsFacade> _goals;
  RewardDropContext _reward;      // of the quest that is being claimed
  std::string _lastClaimedQuest;  // its claim may still be refused
  bool _isClaiming = false;
  bool _awaitsGadget = false;  // the popup waits until the server sends which gadget the player gets
  ServerCountdown _expiration{EventQuestExpirationTimer,
                              Engine::Bind<&HomeWorldButtonsViewModel::HandleExpiration>(this)};
  DESCRIBED(HomeWorldButtonsViewModel)
};

}  // namespace Quib
