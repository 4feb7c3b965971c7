#include "source/Features/Home/Houses/HomeScreenQuazzoInvasionSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Campaign/CampaignBadges.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignStates.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenQuazzoInvasionSlot, BaseHomeScreenSlot, Progression);

// ---- Its campaigns

static bool IsFixed(const CampaignInfo& campaign) {
  if (!campaign.IsAvailableQuazzoInvasionCampaign() || campaign.Status.IsLockedBy(ELockReason::AboveLevel))
    return false;
  const auto model = campaign.GameItem();
  const auto firstChapter = campaign.Chapters[0]->GameItem();
  return model && model->CampaignType() == ECampaignType::Fixed && !(firstChapter && firstChapter->IsDailyChallenge());
}

static bool IsNew(const ChapterInfo& chapter) {
  const auto value = [&] {
    return NotificationBadgeManager::Instance().GetNotificationValue<ChapterNotificationBadgeNode>(chapter.ChapterId(),
                                                                                                   true);
  };
  return chapter.Status.Enabled && value() > 0;
}

void HomeScreenQuazzoInvasionSlot::UpdateCampaignList() {
  _fixedCampaigns.clear();
  int32_t earned = 0, total = 0;
  for (const auto& campaign : The<CampaignBattleModeFacade>()->Campaigns()) {
    if (!campaign || !IsFixed(*campaign)) continue;
    _fixedCampaigns.push_back(campaign);
    if (!campaign->GameItem()->IsAvailable()) continue;
    earned += campaign->EarnedStars;
    total += campaign->TotalStars;
  }
  Progression = Engine::Format("{0}/{1}", earned, total);
}

// ---- The house

void HomeScreenQuazzoInvasionSlot::OnSceneStart() {
  BaseHomeScreenSlot::OnSceneStart();
  MessageRouter::AddListener<CampaignUpdatedMessage>(Engine::Bind<&HomeScreenQuazzoInvasionSlot::HandleCampaign>(this));
}
void HomeScreenQuazzoInvasionSlot::HandleEnable() {
  BaseHomeScreenSlot::HandleEnable();
  UpdateCampaignList();
}

void HomeScreenQuazzoInvasionSlot::HandleCampaign(const CampaignUpdatedMessage&) {
  UpdateCampaignList();
  UpdateNotificationBadge();
}

void HomeScreenQuazzoInvasionSlot::UpdateNotificationBadge() {
  const auto hasNews = [](const auto& campaign) {
    return CampaignInfo::IsAvailableFixedCampaign(*campaign) &&
           std::ranges::any_of(campaign->Chapters, [](const auto& chapter) { return IsNew(*chapter); });
  };
  SetSingleNotificationBadgeValue(std::ranges::any_of(_fixedCampaigns, hasNews), true);
}

void HomeScreenQuazzoInvasionSlot::Open() {
  UpdateCampaignList();
  if (_fixedCampaigns.size() == 1) return The<CampaignBattleModeFacade>()->SelectCampaign(_fixedCampaigns[0]);
  if (_fixedCampaigns.empty()) return;
  Morvent::UIManager::Instance().ChangeState(CampaignStates::GAME_MODES, ECampaignGroupFlags::Fixed);
}

}  // namespace Quib
