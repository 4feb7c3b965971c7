#include "source/Features/Campaign/Chapters/CampaignViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignEnergies.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/Chapters/CampaignCoverDeepLink.h"
#include "source/Features/Campaign/Chapters/ChapterDays.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CampaignViewModel, InitializableViewModel, Title, Chapters, HasGiftGrab, _featuredChapter, _offer, _giftGrab,
         _bannerAnchor);

static std::shared_ptr<CampaignInfo> CampaignIn(const Engine::Any& data) {
  const auto chapter = data.TryShare<ChapterInfo>();
  return chapter ? CampaignOf(*chapter).shared_from_this() : data.TryShare<CampaignInfo>();
}
void CampaignViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto campaign = CampaignIn(data)) _campaign = campaign;
}

void CampaignViewModel::ResetData(const Engine::Any& data) {
  const auto campaign = CampaignIn(data);
  if (campaign && campaign != _campaign) ShowPart(*this, data);
}

void CampaignViewModel::Initialize() {
  using Self = CampaignViewModel;
  ListenWhileShown<&Self::HandleCampaign, &Self::HandleList, &Self::HandleStore, &Self::HandleFeature>(this);
}

void CampaignViewModel::OnShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure("open_campaign");
  InitializableViewModel::OnShow();
  HasGiftGrab = false;
  if (!_campaign) _campaign = The<CampaignBattleModeFacade>()->SelectedCampaign;
  if (const auto item = _campaign ? _campaign->GameItem() : nullptr) {
    Title = The<AssetFacade>()->GetMappedAssetEnginePath(*item, EAssetType::CampaignBannerKey);
    ShowChapters();
    ShowBanner();
    ListenToGifts();
    ShowOffer();
  }
  AnalyticsManager::Instance().EndSnappinessMeasure("open_campaign");
  HandleList({});
}

void CampaignViewModel::OnHide() {
  Chapters = {};
  RemoveBanner();
  StopListeningToGifts();
  for (const auto& part : {_featuredChapter, _offer, _giftGrab}) ShowPart(part, {});
  _bar = nullptr;
  InitializableViewModel::OnHide();
}

// ---- The campaign's chapters

void CampaignViewModel::HandleCampaign(const CampaignUpdatedMessage& message) {
  if (_campaign && message.Campaign->CampaignId() == _campaign->CampaignId()) ShowChapters();
}
// Waits one frame: a screen that opened now would receive the same message, which is still being raised.
void CampaignViewModel::HandleList(const CampaignsListUpdatedMessage&) {
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&CampaignViewModel::LeaveIfEnded>(this));
}
void CampaignViewModel::LeaveIfEnded() {
  if (IsShown() && _campaign) The<CampaignBattleModeFacade>()->LeaveIfEnded(*_campaign);
}

void CampaignViewModel::ShowChapters() {
  const auto item = _campaign->GameItem();
  const std::string featuredId = item ? item->FeaturedChapterId() : "";
  std::vector<std::shared_ptr<ChapterInfo>> chapters;
  std::shared_ptr<ChapterInfo> featured;
  for (const auto& chapter : _campaign->Chapters) {
    const UnlockStatus& status = chapter->Status;
    if (status.IsLockedBy(ELockReason::AboveLevel) || status.IsLockedBy(ELockReason::DisappearAfterCompletion))
      continue;
    if (chapter->ChapterId() == featuredId) {
      featured = chapter;
    } else {
      chapters.push_back(chapter);
    }
  }
  ChapterDays::Sort(chapters);
  ShowPart(_featuredChapter, featured);
  _bar = CampaignEnergies::HoldForChapters(chapters);
  Chapters = std::move(chapters);
}

void CampaignViewModel::ShowOffer() {
  if (_campaign)
    ShowPart(_offer, The<CampaignBattleModeFacade>()->FindStoreOfferCardForCampaign(_campaign->CampaignId()));
}

// ---- The campaign's banner

void CampaignViewModel::ShowBanner() {
  RemoveBanner();
  const auto item = _campaign->GameItem();
  if (!_bannerAnchor || !item->AssetsMap().contains(EAssetType::CampaignBannerAsset)) return;
  const auto attachBanner = [this, link = item->CampaignCoverDeepLink()](const AssetHandleRef& handle) {
    const auto banner = handle->Asset().As<Engine::SceneObject>();
    if (!banner) return;
    _banner = Engine::Copy(*banner, _bannerAnchor);
    _banner->SetActive(true);
    if (const auto cover = _banner->FindBelow<CampaignCoverDeepLink>(true)) cover->SetDeepLink(link);
  };
  _bannerHandle = The<AssetFacade>()->GetAssetFromAssetMapByType(*item, _newestBanner.MakeCallback(attachBanner),
                                                                 EAssetType::CampaignBannerAsset);
}
void CampaignViewModel::RemoveBanner() {
  _newestBanner.Forget();
  AssetHandleHelper::Clear(_bannerHandle);
  Engine::Destroy(std::exchange(_banner, {}));
}

// ---- The game of hidden gifts, shown with the daily challenges

void CampaignViewModel::StopListeningToGifts() {
  const auto gifts = The<GiftGrabFacade>();
  gifts->OnGiftGrabConfigUpdated.Remove(Engine::Bind<&CampaignViewModel::HandleGiftRules>(this));
  gifts->OnGiftGrabPlayerStatusUpdated.Remove(Engine::Bind<&CampaignViewModel::HandleGiftStatus>(this));
}
void CampaignViewModel::ListenToGifts() {
  StopListeningToGifts();
  if (!_campaign->IsAvailableDailyChallenge()) return;
  // HandleFeature calls this again.
  if (!The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::GiftGrab)) return;
  const auto gifts = The<GiftGrabFacade>();
  gifts->OnGiftGrabConfigUpdated.Add(Engine::Bind<&CampaignViewModel::HandleGiftRules>(this));
  gifts->OnGiftGrabPlayerStatusUpdated.Add(Engine::Bind<&CampaignViewModel::HandleGiftStatus>(this));
  ShowGifts();
}
void CampaignViewModel::HandleFeature(const FeatureUnlockedMessage& message) {
  if (message.Feature == EPlayerItemType::GiftGrabUnlocker && _campaign) ListenToGifts();
}
void CampaignViewModel::ShowGifts() {
  const auto gifts = The<GiftGrabFacade>();
  const auto config = gifts->CurrentConfig();
  HasGiftGrab = config && gifts->CurrentStatus() && !gifts->FeatureAccessDenied;
  ShowPart(_giftGrab, HasGiftGrab ? Engine::Any(config) : Engine::Any());
}

}  // namespace Quib
