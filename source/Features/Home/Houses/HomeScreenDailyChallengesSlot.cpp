#include "source/Features/Home/Houses/HomeScreenDailyChallengesSlot.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenDailyChallengesSlot, BaseHomeScreenSlot);

static std::shared_ptr<CampaignInfo> FindCampaign() {
  return The<CampaignBattleModeFacade>()->GetDailyChallengeCampaign();
}
bool HomeScreenDailyChallengesSlot::IsUnlocked() { return FindCampaign() != nullptr; }

void HomeScreenDailyChallengesSlot::OnSceneStart() {
  BaseHomeScreenSlot::OnSceneStart();
  MessageRouter::AddListener<CampaignUpdatedMessage>(
      Engine::Bind<&HomeScreenDailyChallengesSlot::HandleCampaign>(this));
  MessageRouter::AddListener<CampaignsListUpdatedMessage>(
      Engine::Bind<&HomeScreenDailyChallengesSlot::HandleList>(this));
  _giftGrabFacade = The<GiftGrabFacade>();
  _giftGrabFacade->OnGiftGrabPlayerStatusUpdated.Add(
      Engine::Bind<&HomeScreenDailyChallengesSlot::HandleGiftGrab>(this));
}
void HomeScreenDailyChallengesSlot::HandleEnable() {
  BaseHomeScreenSlot::HandleEnable();
  StartRoutine(CheckBadge());
}

// The animation that opens the house waits in the queue, until nothing else is shown on the home screen.
void HomeScreenDailyChallengesSlot::Update() {
  UpdateLabel();
  UpdateNotificationBadge();
  const bool isShownClosed = _animator && _animator->Get("lockState") == 0;
  if (!IsUnlocked() || !isShownClosed) return;
  auto open = std::make_shared<CallbackQueueCommand>(Engine::Bind<&HomeScreenDailyChallengesSlot::UpdateState>(this),
                                                     EQueuePriority::Action_UnlockDailyChallengeAnim);
  open->AddConstraint(AtHomeScreenStateConstraint::Instance());
  The<QueueService>()->Enqueue(std::move(open));
}

// ---- Badge and tap

Engine::Routine HomeScreenDailyChallengesSlot::CheckBadge() {
  for (;;) {
    co_await Engine::Seconds(2);
    UpdateNotificationBadge();
  }
}

void HomeScreenDailyChallengesSlot::UpdateNotificationBadge() {
  const auto campaign = FindCampaign();
  if (!campaign) return SetSingleNotificationBadgeValue(0, true);
  int32_t value =
      NotificationBadgeManager::Instance().GetNotificationValue<CampaignNotificationBadgeNode>(campaign->CampaignId());
  const auto gifts = _giftGrabFacade ? _giftGrabFacade->CurrentStatus() : nullptr;
  if (gifts && gifts->TimesPlayed == 0) value = 1;
  SetSingleNotificationBadgeValue(value, true);
}

void HomeScreenDailyChallengesSlot::Open() {
  The<CampaignBattleModeFacade>()->SelectCampaign(FindCampaign());
  UpdateNotificationBadge();
}

}  // namespace Quib
