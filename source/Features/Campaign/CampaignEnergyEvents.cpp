#include <cstdint>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The energy for an event's campaign is only useful until the event ends. If it becomes full later, there is no
// notification.
static const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  const auto campaigns = The<CampaignBattleModeFacade>();
  const auto events = The<LiveOpsEventFacade>();
  if (!campaigns || !events) return;
  for (const auto& campaign : campaigns->Campaigns()) {
    if (campaign->DisabledByCompletion || !CampaignInfo::IsAvailableEventCampaign(*campaign, *events)) continue;
    const auto run = events->GetPlayerEventByCampaignId(campaign->CampaignId());
    const auto event = run->GetGameItem<GICampaignEvent>();
    if (!event) continue;
    const int64_t end = event->HasDuration() ? run->StartedDate + event->Duration() : INT64_MAX;
    for (const auto& chapter : campaign->Chapters) {
      for (const auto& act : chapter->Acts) {
        const auto model = act->GameItem();
        if (model) GameEnergyNotificationManager::AddEnd(ends, model->StageBattleCostItemId(), end);
      }
    }
  }
});

static const InitializeInventoryFacade::Step _listen(29, [] {
  const Engine::Ref<GameEnergyService> energies = ServiceLookup();
  Morvent::MessageRouter::AddListener<CampaignsListUpdatedMessage>(
      Engine::Bind(&*energies, [energies](const CampaignsListUpdatedMessage&) { energies->UpdateNotifications(); }));
});

}  // namespace Quib
