#include "source/Features/Goals/Cards/GoalsItemViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using UI = UIStateConstants;
using enum EGoalQuestState;

DESCRIBE(GoalsItemViewModel, InitializableViewModel, Name, GameItemName, Description, ButtonText, Rate, RateFloat,
         RewardsList, Claimed, Available, IsLoadingNextQuest, IsFinished, AlphaCanvasGroup, NormalAnimParam,
         ClaimableAnimParam, PressedAnimParam, LoadNextAnimParam, HasCardAnimParam, ResetAnimation, Claim, Go,
         _secondsToMakeRoom);

// ---- Content

void GoalsItemViewModel::Initialize() { _goals = The<DailyGoalsAndQuestsFacade>(); }

void GoalsItemViewModel::SetData(const Engine::Any& data) {
  CardOf::SetData(data);
  ClearBindings();
  AlphaCanvasGroup = 1;
}

void GoalsItemViewModel::OnShow() {
  CardOf::OnShow();
  ShowQuest();
}

void GoalsItemViewModel::ShowQuest() {
  if (!DailyGoalOrQuestInfo::IsValidDailyGoalOrQuest(_data.get())) return;
  FillBindings();
  ProcessAnimStateMachine(_data->State == EGoalQuestState::Claimable ? GoalQuestAnimState::Claimable
                                                                     : GoalQuestAnimState::Normal);
  Claimed = false;
  Available = true;
  RequestProgress();
}

void GoalsItemViewModel::FillBindings() {
  const bool isClaimable = _data->State == Claiming || _data->State == Claimable;
  Name = StringUtils::TryFormat(_data->TitleText, _data->TotalProgress);
  GameItemName = _data->ItemName;
  Description = StringUtils::TryFormat(_data->Description, _data->TotalProgress);
  ButtonText = Localized(isClaimable ? "ui_text_claim_button" : "ui_text_actions_pop_up_go");
  Rate = Engine::Format("{0}/{1}", std::min(_data->CurrentProgress, _data->TotalProgress), _data->TotalProgress);
  RateFloat = _data->RateProgress();
  RewardsList = The<RewardInjection>()->GetUpdatedRewards(_data->RewardReference, _data->Rewards);
  IsFinished = _data->State == EGoalQuestState::Claimed;
  AlphaCanvasGroup = IsFinished ? 0 : 1;
}

void GoalsItemViewModel::ProcessAnimStateMachine(GoalQuestAnimState state) {
  using enum GoalQuestAnimState;
  NormalAnimParam = state == Normal;
  ClaimableAnimParam = state == GoalQuestAnimState::Claimable || state == Pressed;
  PressedAnimParam = state == Pressed;
  LoadNextAnimParam = state == LoadNext;
}

void GoalsItemViewModel::OnHide() {
  StopRoutine(_makingRoom);
  _claim.Forget();
  if (_data && _data->State == Claiming) _data->State = EGoalQuestState::Claimable;
  _transition = nullptr;
  ResetAnimation = true;
  CardOf::OnHide();
}

// ---- The reward

void GoalsItemViewModel::Claim() {
  if (!_data || _transition) return;
  if (TutorialStatus::IsCompleted() && _data->State != EGoalQuestState::Claimable) return ShowQuest();
  Claimed = true;
  Available = false;
  _data->State = Claiming;
  ProcessAnimStateMachine(GoalQuestAnimState::Pressed);
  MessageRouter::RaiseMessage(ClaimGoalOrAchivementStartTransitionMessage());
  _transition = std::make_shared<Engine::Finally>(
      [] { MessageRouter::RaiseMessage(ClaimGoalOrAchivementFinishTransitionMessage()); });
  _goals->Claim(_data, _claim.MakeCallback([this](const Quest& next) { _makingRoom = StartRoutine(MakeRoom(next)); }));
}

// On the achievements' screen the next quest appears in the same card. All other lists are rebuilt without the claimed
// one.
Engine::Routine GoalsItemViewModel::MakeRoom(Quest next) {
  static constexpr float FIXED_TIME_NEXT_CARD_TRANSITION_ANIMATION = 1;
  co_await Engine::Seconds(FIXED_TIME_NEXT_CARD_TRANSITION_ANIMATION);  // time for the player to see the reward
  HasCardAnimParam = next && UIManagerUtils::IsAtUIState(UI::ACHIEVEMENTS);
  ProcessAnimStateMachine(GoalQuestAnimState::LoadNext);
  co_await Engine::Seconds(_secondsToMakeRoom);
  if (HasCardAnimParam) {
    SetData(next);
    ShowQuest();
  }
  _transition = nullptr;
}

// The next quest of a chain is shown before the server has sent the player's progress in it.
void GoalsItemViewModel::RequestProgress() {
  if (_data->State != EGoalQuestState::Available || _goals->ReloadQuest(_data->UniqueId, _data->GoalQuestType)) return;
  _goals->LoadQuestsAsSoonAsPossible([wheel = GuardFlag(IsLoadingNextQuest)] {});
}

// ---- The button that leads to the quest

void GoalsItemViewModel::Follow(const std::string& link) {
  static const std::map<std::string, std::pair<const char*, Engine::Any>> screens{
      {"", {UI::HOME, {}}},
      {"character_collection", {CollectionStates::COLLECTION, {}}},
      {"matchmaking", {CampaignStates::GAME_MODES, ECampaignGroupFlags::Fixed}},
      {"last_wheel_viewed", {GachaStates::GACHA, {}}},
      {"shop_menu", {UI::SHOP_GENERIC, {}}}};
  const auto screen = screens.find(link);
  if (screen == screens.end()) return DeepLinkManager::Instance().OpenInternalLink(link, true);
  UIManager::Instance().ChangeState(screen->second.first, screen->second.second);
}

void GoalsItemViewModel::Go() {
  if (!_data || _transition) return;
  if (TutorialStatus::IsCompleted() && _data->State != EGoalQuestState::Available) return ShowQuest();
  Follow(_data->ButtonLink);
}

}  // namespace Quib
