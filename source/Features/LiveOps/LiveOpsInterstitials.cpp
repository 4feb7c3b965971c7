#include "source/Features/LiveOps/LiveOpsInterstitials.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Features/LiveOps/InterstitialAppearancesCounter.h"
#include "source/Features/LiveOps/InterstitialOfferCommand.h"
#include "source/Features/LiveOps/LiveOpsStates.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Queue/QueueService.h"

namespace Quib {

LiveOpsInterstitials::~LiveOpsInterstitials() {
  for (const auto& [_, asset] : _assets) asset->Unload();
}

void LiveOpsInterstitials::Setup(Engine::Ref<AssetFacade> assetFacade, Engine::Ref<QueueService> queueService) {
  _assetFacade = std::move(assetFacade);
  _queueService = std::move(queueService);
}

// The catalogue's event, while it runs for the player; null: it is over or unknown.
static std::shared_ptr<GILiveOpsEvent> RunningEvent(const PlayerItemLiveOpsEvent& playerEvent) {
  return playerEvent.GetCurrentState() == ELiveOpsEventState::End ? nullptr : playerEvent.GetGameItem<GILiveOpsEvent>();
}
static LiveOpsInterstitials::Popup PopupOf(const PlayerItemLiveOpsEvent& playerEvent) {
  const auto event = RunningEvent(playerEvent);
  return event ? event->GetMerchandising<Interstitial>() : nullptr;
}

void LiveOpsInterstitials::Update() {
  std::vector<Popup> unwanted;
  for (const auto& [popup, _] : _assets) {
    if (!IsWanted(popup)) unwanted.push_back(popup);
  }
  for (const Popup& popup : unwanted) Unload(popup);
  for (const auto& playerEvent : _playerEvents) TryLoad(*playerEvent);
}

void LiveOpsInterstitials::TryLoad(const PlayerItemLiveOpsEvent& playerEvent) {
  const auto event = RunningEvent(playerEvent);
  if (!event || InterstitialAppearancesCounter::ReachedAppearancesLimit(event->Id())) return;
  if (const auto popup = event->GetMerchandising<Interstitial>()) {
    Load(popup);
  } else if (const auto offer = event->GetMerchandising<InterstitialOffer>()) {
    Offer(event, offer);
  }
}

std::pair<LiveOpsInterstitials::Popup, AssetHandleRef> LiveOpsInterstitials::GetNextLoaded() const {
  for (const auto& playerEvent : _playerEvents) {
    const auto known = _assets.find(PopupOf(*playerEvent));
    if (known != _assets.end() && known->second->Asset()) return *known;
  }
  return {};
}

void LiveOpsInterstitials::Forget(const GILiveOpsEvent& event) {
  Unload(event.GetMerchandising<Interstitial>());
  _offers.erase(event.GetMerchandising<InterstitialOffer>());
}

// ---- Popups with a picture

void LiveOpsInterstitials::Load(const Popup& popup) {
  const std::string path = _assetFacade->GetMerchandisingAsset(*popup, EAssetType::Model);
  if (path.empty() || _assets.contains(popup)) return;
  _assets[popup] = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      path, Engine::Bind(this, [this, popup](const AssetHandleRef& asset) { HandleLoaded(popup, asset); }));
}

void LiveOpsInterstitials::HandleLoaded(const Popup& popup, const AssetHandleRef& asset) {
  if (!asset->Asset() || !IsWanted(popup)) return Unload(popup);
  _queueService->Enqueue(std::make_shared<InterstitialPopupQueueCommand>(LiveOpsStates::INTERSTITIAL_POPUP,
                                                                         EQueuePriority::UIState_InterstitialPopup));
}

void LiveOpsInterstitials::Unload(const Popup& popup) {
  if (const auto known = _assets.extract(popup)) known.mapped()->Unload();
}

bool LiveOpsInterstitials::IsWanted(const Popup& popup) const {
  return std::ranges::any_of(_playerEvents, [&](const auto& playerEvent) { return PopupOf(*playerEvent) == popup; });
}

// ---- Popups that sell something

void LiveOpsInterstitials::Offer(const std::shared_ptr<GILiveOpsEvent>& event,
                                 const std::shared_ptr<InterstitialOffer>& offer) {
  const bool isStoreOffer = std::dynamic_pointer_cast<GIStoreOfferEvent>(event) != nullptr;
  const auto offered = isStoreOffer ? _storeService->GetStoreProductById(event->Id()) : nullptr;
  const auto product = offered ? offered->BaseProduct() : nullptr;
  if (product && product->PurchasedItems().empty()) return;
  if (!_offers.insert(offer).second) return;
  _queueService->Enqueue(std::make_shared<InterstitialOfferCommand>(event, offer));
}

}  // namespace Quib
