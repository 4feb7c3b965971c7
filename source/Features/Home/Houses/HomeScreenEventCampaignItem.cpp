#include "source/Features/Home/Houses/HomeScreenEventCampaignItem.h"

#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignsProvider.h"
#include "source/Features/Home/Houses/EventCampaignController.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenEventCampaignItem, BaseHomeScreenItem, BannerImage, HasBanner, EnduranceTowerIndicator,
         _enduranceTowerBannerPath);

void HomeScreenEventCampaignItem::Initialize() {
  _controller = The<EventCampaignController>();
  _enduranceTowerFacade = The<EnduranceTowerFacade>();
  const auto update = Engine::Bind<&HomeScreenEventCampaignItem::Update>(this);
  _controller->OnEventCampaignsChanged.Add(update);
  _enduranceTowerFacade->OnEnduranceTowerCacheEvaluationUpdated.Add(update);
  Update();
}

void HomeScreenEventCampaignItem::Update() {
  EnduranceTowerIndicator = _enduranceTowerFacade->GetMainEnduranceTowerEvent() != nullptr;
  const std::string banner = FindBanner();
  HasBanner = !banner.empty();
  if (BannerImage != banner) BannerImage = banner;  // an unchanged picture isn't loaded again
}

std::string HomeScreenEventCampaignItem::FindBanner() const {
  const auto campaign = _controller->GetMainEventCampaign();
  if (!campaign) return EnduranceTowerIndicator ? _enduranceTowerBannerPath : "";
  const auto event = CampaignsProvider::GetCampaignEvent(campaign->CampaignId());
  const std::string banner = event ? The<AssetFacade>()->GetAssetEnginePath(event->BannerBackground()) : "";
  // An event without a picture keeps that of the last one, but not the tower's.
  const bool keepsPicture = banner.empty() && BannerImage != _enduranceTowerBannerPath;
  return keepsPicture ? BannerImage.Value() : banner;
}

}  // namespace Quib
