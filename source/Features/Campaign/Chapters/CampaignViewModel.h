#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class CampaignInfo;
class ChapterInfo;
class GiftGrabConfig;
class GiftGrabStatus;
struct CampaignsListUpdatedMessage;
struct CampaignUpdatedMessage;
struct FeatureUnlockedMessage;
struct StoreContextUpdate;

// The chapters of a campaign. One may be featured on a card of its own.
class CampaignViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title;  // the key of the banner's text
  PropertyBinding<std::vector<std::shared_ptr<ChapterInfo>>> Chapters;
  PropertyBinding<bool> HasGiftGrab;

  void SetData(const Engine::Any& data) override;    // a CampaignInfo or a ChapterInfo of it; else the last one stays
  void ResetData(const Engine::Any& data) override;  // the screen stays and shows another campaign
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleCampaign(const CampaignUpdatedMessage& message);
  void HandleList(const CampaignsListUpdatedMessage&);
  void LeaveIfEnded();
  void HandleStore(const StoreContextUpdate&) { ShowOffer(); }
  void HandleFeature(const FeatureUnlockedMessage& message);
  void ShowChapters();
  void ShowOffer();
  void ShowBanner();
  void RemoveBanner();
  void ListenToGifts();
  void StopListeningToGifts();
  void HandleGiftRules(const std::shared_ptr<GiftGrabConfig>&) { ShowGifts(); }
  void HandleGiftStatus(const std::shared_ptr<GiftGrabStatus>&) { ShowGifts(); }
  void ShowGifts();

  std::shared_ptr<CampaignInfo> _campaign;
  Engine::Ref<ViewModel> _featuredChapter, _offer, _giftGrab;  // may be missing
  Engine::Ref<Engine::SceneObject> _bannerAnchor;              // the campaign's own banner is placed there
  Engine::Ref<Engine::SceneObject> _banner;
  AssetHandleRef _bannerHandle;
  LatestResponse _newestBanner;
  SharedGuard _bar;
  DESCRIBED(CampaignViewModel)
};

}  // namespace Quib
