#include "source/Features/Home/Houses/EventCampaignController.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/CampaignsProvider.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

EventCampaignController::EventCampaignController() {
  const auto handle = [this](const auto&) { HandleChange(); };
  MessageRouter::AddListener<CampaignUpdatedMessage>(Engine::Bind(this, handle));
  MessageRouter::AddListener<CampaignsListUpdatedMessage>(Engine::Bind(this, handle));
}

void EventCampaignController::HandleChange() {
  _needToUpdate = true;
  OnEventCampaignsChanged.Raise();
}

// False during battles and most tutorials.
static bool CanShowEvents() { return The<LiveOpsEventFacade>()->CanRetrievePlayerEvents(); }

Engine::Routine EventCampaignController::AwaitEvents() {
  co_await Engine::Until(&CanShowEvents);
  HandleChange();
}

const EventCampaignController::Campaigns& EventCampaignController::GetCampaignEvents() {
  if (!CanShowEvents() && !_hidden.IsRunning()) _hidden = Engine::Routines::Start(AwaitEvents());
  if (std::exchange(_needToUpdate, false)) {
    _availableEventCampaigns = CampaignsProvider::GetCampaignList(ECampaignGroupFlags::Event);
  }
  return _availableEventCampaigns;
}

std::shared_ptr<CampaignInfo> EventCampaignController::GetMainEventCampaign() {
  const Campaigns& campaigns = GetCampaignEvents();
  return campaigns.empty() ? nullptr : campaigns.front();
}

EventCampaignController::Stars EventCampaignController::GetProgressCampaigns() {
  Stars stars;
  for (const auto& campaign : GetCampaignEvents()) {
    stars.Earned += campaign->EarnedStars;
    stars.Total += campaign->TotalStars;
  }
  return stars;
}

}  // namespace Quib
