#include "source/Features/Home/Buttons/HomeWorldButtonsViewModel.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/envelope.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Characters/CharacterBadges.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Goals/Cards/GoalsItemViewModel.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/QuitGamePopupViewModel.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

DESCRIBE(HomeWorldButtonsViewModel, ViewModel, HomeButtonNotificationText, ToonsNotificationBinding,
         QuestsNotificationBinding, UnlockCharacterHighlightBinding, DisableHomeCityButton, HomeScreenActive,
         IsInTutorial, EventQuestExpirationTimer, QuestHudTitle, QuestHudIsClaimable, QuestHudIsFinished,
         QuestHudIsHidden, QuestHudIsWaitingRequest, UseEventQuestIcon, OnTaskButtonPressed, OnCollectionButtonPressed,
         OnBackButtonPressed, OnBattleButtonPressed, OnQuestHudClicked);

using Morvent::UIManager;
using Self = HomeWorldButtonsViewModel;
using UI = UIStateConstants;
using State = EGoalQuestState;

// ---- Lifecycle

void HomeWorldButtonsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&Self::HandleGoals, &Self::HandleQuests, &Self::HandleEventQuests, &Self::HandleTutorial,
                   &Self::HandleInventory>(this);
}

void HomeWorldButtonsViewModel::OnShow() {
  if (!_goals) {
    _goals = The<DailyGoalsAndQuestsFacade>();
    _goals->OnClaimFailure().Add(Engine::Bind<&Self::HandleRefused>(this));
    _goals->OnClaimSuccess().Add(Engine::Bind<&Self::HandleGranted>(this));
    Morvent::MessageRouter::AddListener<GadgetRewardsMessage>(Engine::Bind<&Self::HandleGadgets>(this));
    The<CharacterFacade>()->OnPromotionManualUpdateReady.Add(Engine::Bind<&Self::UpdateCollectionBadge>(this));
  }
  ViewModel::OnShow();
  DisableHomeCityButton = false;
  IsInTutorial = !TutorialStatus::IsOnRailsCompleted();
  HomeScreenActive = UIManagerUtils::IsAtUIState(UI::HOME);
  LoadQuests(240);
  UpdateQuests();
  UpdateCollectionBadge();
  UpdateExpiration();
  UnlockCharacterHighlightBinding =
      NotificationBadgeManager::Instance().GetNotificationValue<UnlockableCharactersBadgeNode>() > 0;
}

void HomeWorldButtonsViewModel::OnHide() {
  _expiration.Clear();
  ViewModel::OnHide();
}

// ---- Where the buttons lead

using Quests = DailyGoalsAndQuestsFacade::Quests;
static auto FirstWith(const Quests& quests, State state) {
  return std::ranges::find_if(quests, [state](const auto& quest) { return quest && quest->State == state; });
}
static bool Has(const Quests& quests, State state) { return FirstWith(quests, state) != quests.end(); }
static bool HasOthersThan(const Quests& quests, State state) {
  return std::ranges::any_of(quests, [state](const auto& quest) { return quest && quest->State != state; });
}

// The tab with an unclaimed reward, or else one with open goals.
std::string HomeWorldButtonsViewModel::ChooseGoalsTab() const {
  const Quests& goals = _goals->AllDailyGoalsCached();
  const Quests events = _goals->BadgeEventQuests();
  const Quests& quests = _goals->QuestsCached();
  if (Has(goals, State::Claimable)) return UI::DAILY_GOALS;
  if (const auto quest = FirstWith(events, State::Claimable); quest != events.end()) {
    const std::string tab = _goals->GetTabUIStateForDailyGoalOrQuestInfo(**quest);
    return tab.empty() ? UI::EVENT_QUESTS : tab;
  }
  if (Has(quests, State::Claimable)) return UI::ACHIEVEMENTS;
  if (HasOthersThan(goals, State::Claimed)) return UI::DAILY_GOALS;
  if (HasOthersThan(events, State::Claimed)) return UI::EVENT_QUESTS;
  return HasOthersThan(quests, State::Claimed) ? UI::ACHIEVEMENTS : UI::DAILY_GOALS;
}
void HomeWorldButtonsViewModel::OnTaskButtonPressed() { UIManager::Instance().ChangeState(ChooseGoalsTab()); }

void HomeWorldButtonsViewModel::OnCollectionButtonPressed() {
  const auto tabs = The<TeamTabsFacade>();
  const bool hasTabs = TutorialStatus::IsCompleted() && tabs->IsTeamTabsAvailable();
  UIManager::Instance().ChangeState(hasTabs ? tabs->LastSelectedTab : CollectionStates::COLLECTION);
}

// On a phone the game only goes to the background; elsewhere it would end, so the player is asked.
void HomeWorldButtonsViewModel::OnBackButtonPressed() {
  const Engine::DeviceFacts& device = Engine::Device();
  const bool isPhone = device.Platform == Engine::Platform::Android && device.IsMobile;
  isPhone ? QuitGamePopupViewModel::HandleQuitGameRequest() : UIManager::Instance().ChangeState(UI::QUIT_GAME);
}

void HomeWorldButtonsViewModel::OnBattleButtonPressed() {
  UIManager::Instance().ChangeState(CampaignStates::GAME_MODES, ECampaignGroupFlags::Fixed);
}

// ---- Badges and the clock

void HomeWorldButtonsViewModel::LoadQuests(int32_t secondsSinceLastTime) {
  _goals->LoadQuestsRequest(secondsSinceLastTime, Engine::Bind<&Self::UpdateExpiration>(this), {});
}

void HomeWorldButtonsViewModel::UpdateExpiration() {
  if (!IsShown()) return;
  _expiration.Clear();
  EventQuestExpirationTimer = "";
  const float seconds = _goals->GetEventQuestNextExpirationTime(_goals->GetEventQuestsCached(false), true);
  if (seconds >= 1) _expiration.Set(The<GlobalTimeFacade>()->ServerTime() + int64_t(double(seconds) * 1000));
}
void HomeWorldButtonsViewModel::HandleExpiration() {
  EventQuestExpirationTimer = "";
  LoadQuests(10);
}

void HomeWorldButtonsViewModel::HandleInventory(const InventoryItemsMessage&) {
  HomeButtonNotificationText = InGameNotificationUtils::Badge();
  UpdateCollectionBadge();
}

void HomeWorldButtonsViewModel::UpdateQuests() {
  UpdateQuestsBadge();
  UpdateQuestHud();
}
void HomeWorldButtonsViewModel::UpdateQuestsBadge() {
  QuestsNotificationBinding = InGameNotificationUtils::FormatClaimable(_goals->HasAnyClaimableQuests());
}
void HomeWorldButtonsViewModel::UpdateCollectionBadge() {
  const auto node = NotificationBadgeManager::Instance().GetNode<CollectionNotificationBadgeNode>();
  if (!node) return;
  node->UpdateStructure();
  ToonsNotificationBinding = InGameNotificationUtils::Format(NotificationBadgeManager::GetNotificationValue(*node));
}

// ---- The quest beside the buttons

void HomeWorldButtonsViewModel::UpdateQuestHud() {
  if (_awaitsGadget) return;
  const Quest quest = _goals->GetMainHudQuest();
  const bool isThere = quest != nullptr;
  QuestHudTitle = isThere ? StringUtils::TryFormat(quest->Description, quest->TotalProgress) : "";
  QuestHudIsFinished = !isThere;
  QuestHudIsHidden = !isThere;
  QuestHudIsClaimable = isThere && quest->State == State::Claimable;
  UseEventQuestIcon = isThere && quest->GoalQuestType == EGoalQuestType::EventQuestItem;
  QuestHudIsWaitingRequest = false;
}

void HomeWorldButtonsViewModel::OnQuestHudClicked() {
  const Quest quest = _goals->GetMainHudQuest();
  if (_isClaiming || !quest) return;
  if (quest->State == State::Claimable) return ClaimQuest(quest);
  if (TutorialStatus::IsCompleted()) GoalsItemViewModel::Follow(quest->ButtonLink);
}

void HomeWorldButtonsViewModel::ClaimQuest(const Quest& quest) {
  _isClaiming = true;
  _lastClaimedQuest = quest->UniqueId;
  _reward = {.LocalizedTitleKey = StringUtils::TryFormat(quest->TitleText, quest->TotalProgress),
             .DropList = quest->Rewards,
             .CloseAction = Engine::Bind<&Self::OnCloseClaimGoalPopupAction>(this)};
  QuestHudIsWaitingRequest = true;
  _goals->Claim(quest, Engine::Bind(this, [this](const Quest&) { HandleClaimed(); }));
}

void HomeWorldButtonsViewModel::HandleClaimed() {
  const auto isGadget = [](const auto& drop) {
    return The<GameItemFacade>()->GetGameItemById<GIGadgetDrop>(drop->ItemId) != nullptr;
  };
  _awaitsGadget = std::ranges::any_of(_reward.DropList, isGadget);
  _reward.IsPredicted = !_awaitsGadget;
  if (!_awaitsGadget) ShowReward();
  _goals->BackendExecuteClaim();
}

void HomeWorldButtonsViewModel::HandleGadgets(const GadgetRewardsMessage& message) {
  if (!std::exchange(_awaitsGadget, false)) return;
  _reward.DropList.clear();
  PlayerItemDropAsync::ParseRequestDrops(message.items, _reward.DropList);
  ShowReward();
}

// The server's response contained no gadget, so the reward is shown as the quest has promised it.
void HomeWorldButtonsViewModel::HandleGranted() {
  if (std::exchange(_awaitsGadget, false)) ShowReward();
}

// The quest can be claimed again. If its reward popup is already open, the player closes it as usual.
void HomeWorldButtonsViewModel::HandleRefused(const std::vector<std::string>& questIds) {
  if (std::ranges::count(questIds, _lastClaimedQuest) == 0) return;
  if (std::exchange(_awaitsGadget, false)) _isClaiming = false;
  if (!_isClaiming) UpdateQuests();
}

// Ends the claim now, not when the popup closes: a link may close it, too, without calling OnCloseClaimGoalPopupAction.
void HomeWorldButtonsViewModel::ShowReward() {
  _isClaiming = false;
  QuestHudIsHidden = true;
  UIManager::Instance().ChangeState(RewardsStates::REWARD_SYSTEM_POPUP,
                                    RewardSystemHelper::ConvertFromRewardDropContext(_reward));
}

void HomeWorldButtonsViewModel::OnCloseClaimGoalPopupAction() {
  UIManager::Instance().DisableLayer(2);
  LoadQuests(240);
  UpdateQuests();
}

}  // namespace Quib
