#include "source/Features/Rewards/Popups/LevelUpPopupViewModel.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIFeatureUnlockers.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LevelUpPopupViewModel, ViewModel, Level, LevelUpRewards, LevelUpUnlocks, HasRewards, OnlyRewards,
         ContinueTrigger, OnBackgroundClick, OnScrollRectChanged, OnAnimationReachEnd, Continue,
         _animatedRewardsDefaultTime);

using Morvent::MessageRouter;

// ---- Lifecycle

void LevelUpPopupViewModel::SetUIActive(bool active) {
  const auto callback = Engine::Bind<&LevelUpPopupViewModel::HandleLevelUp>(this);
  const auto refused = Engine::Bind<&LevelUpPopupViewModel::HandleRefusal>(this);
  if (active) {
    _hasActivatedOnce = true;
    MessageRouter::AddListener<LevelUpMessage>(callback);
    MessageRouter::AddListener<LevelUpRefusedMessage>(refused);
  } else {
    MessageRouter::RemoveListener<LevelUpMessage>(callback);
    MessageRouter::RemoveListener<LevelUpRefusedMessage>(refused);
  }
}
void LevelUpPopupViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&LevelUpPopupViewModel::HandleBackgroundClick>(this);
}

void LevelUpPopupViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* level = data.As<LevelUpData>()) _data = *level;
}

static int32_t LevelIn(const LevelUpMessage& message) {
  const auto* experience = dynamic_cast<const PlayerItemExperience*>(message.Experience.get());
  return experience ? experience->Level : 0;
}

void LevelUpPopupViewModel::OnShow() {
  ViewModel::OnShow();
  _hasMessage = _animationEnded = _animSkipScheduled = false;
  _levelUpRewards->clear();
  _levelUpUnlocks->clear();
  _levelUpRewards->Interval = _levelUpUnlocks->Interval = _animatedRewardsDefaultTime;
  ShowDrops();
  Level = _data.NewLevel;
  if (const Message early = std::exchange(_early, nullptr); early && LevelIn(*early) >= Level) Apply(early);
}
void LevelUpPopupViewModel::OnHide() {
  ViewModel::OnHide();
  ContinueTrigger = false;
}

// ---- The level's rewards

// The same message also reports predicted experience: then the level is an old one, and there are no rewards.
void LevelUpPopupViewModel::HandleLevelUp(const LevelUpMessage& message) {
  if (IsShown()) {
    if (!_hasMessage && LevelIn(message) >= Level) Apply(std::make_shared<LevelUpMessage>(message));
  } else if (!_early || LevelIn(message) > LevelIn(*_early)) {
    _early = std::make_shared<LevelUpMessage>(message);
  }
}
void LevelUpPopupViewModel::HandleRefusal(const LevelUpRefusedMessage&) {
  if (IsShown() && !_hasMessage) ClosePopup(*this);
}

void LevelUpPopupViewModel::Apply(const Message& message) {
  _hasMessage = true;
  AddNewMissionSlot(message);
  const std::string rewardId = "level_" + std::to_string(LevelIn(*message));
  for (const auto& drop : The<RewardInjection>()->GetUpdatedRewards(rewardId, message->ItemDrops)) Sort(drop, message);
  ShowDrops();
  ContinueTrigger = true;
  if (_animSkipScheduled) Skip();
}

void LevelUpPopupViewModel::AddNewMissionSlot(const Message& message) {
  using enum MissionsFacade::EAvailableSlotsFlags;
  const auto missions = The<MissionsFacade>();
  if (!missions || !missions->HasNewAvailableSlots(LevelUpScreen)) return;
  _levelUpRewards->push_back({IdleMission::GetSlotItemDrop(), message});
  missions->DismissNewSlotsNotification(LevelUpScreen);
}

static bool IsUnlocked(GameItemType type) {
  return type == GameItemType::Region || type == GameItemType::Bank || std::ranges::count(LevelUpUnlockers, type) > 0;
}

void LevelUpPopupViewModel::Sort(const std::shared_ptr<GIItemDropEntity>& drop, const Message& message) {
  const auto item = The<GameItemFacade>()->GetModelById(drop->ItemId);
  // A gadget that the server still makes for the player.
  const bool isNewGadget = std::dynamic_pointer_cast<PlayerItemDropAsync>(drop) != nullptr;
  if (item && IsUnlocked(item->Type())) {
    _levelUpUnlocks->push_back({drop, message});
  } else if (isNewGadget || (item && item->Type() != GameItemType::House)) {
    _levelUpRewards->push_back({drop, message});
  }
}

void LevelUpPopupViewModel::ShowDrops() {
  LevelUpRewards = _levelUpRewards;
  LevelUpUnlocks = _levelUpUnlocks;
  HasRewards = !_levelUpRewards->empty();
  OnlyRewards = _levelUpUnlocks->empty();
}

// ---- Taps

void LevelUpPopupViewModel::OnBackgroundClick() { MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage{}); }

void LevelUpPopupViewModel::OnScrollRectChanged() {
  _isScrolling = true;
  MessageRouter::RaiseMessage(RewardScreenBackgroundClickMessage{});
  _isScrolling = false;
}

void LevelUpPopupViewModel::HandleBackgroundClick(const RewardScreenBackgroundClickMessage&) {
  if (_isScrolling) return;
  if (_animationEnded) return Continue();
  if (_animSkipScheduled) return;
  if (RewardsLoaded()) {
    Skip();
  } else {
    _animSkipScheduled = true;
  }
  _levelUpRewards->Interval = _levelUpUnlocks->Interval = 0;
  ShowDrops();
}

void LevelUpPopupViewModel::Skip() {
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetTrigger("skip");
}

void LevelUpPopupViewModel::Continue() {
  InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::PlayerLevelUp);
  ClosePopup(*this);
}

}  // namespace Quib
