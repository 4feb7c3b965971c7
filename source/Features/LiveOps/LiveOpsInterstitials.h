#pragma once

#include <map>
#include <set>
#include <string>

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

class AssetFacade;
class GILiveOpsEvent;
struct Interstitial;
class InterstitialOffer;
class PlayerItemLiveOpsEvent;
class QueueService;
class StoreService;

// The popups that advertise events. Their pictures are loaded while the event runs; then they wait until the player is
// at home.
class LiveOpsInterstitials : public Engine::Object {
 public:
  using PlayerEvents = std::vector<std::shared_ptr<PlayerItemLiveOpsEvent>>;
  using Popup = std::shared_ptr<Interstitial>;

  // The owner keeps the list in the order in which events are shown.
  LiveOpsInterstitials(const PlayerEvents& playerEvents, Engine::Ref<StoreService> storeService)
      : _playerEvents(playerEvents), _storeService(std::move(storeService)) {}
  ~LiveOpsInterstitials() override;
  void Setup(Engine::Ref<AssetFacade> assetFacade, Engine::Ref<QueueService> queueService);

  void Update();  // to be called when the list has changed
  void TryLoad(const PlayerItemLiveOpsEvent& playerEvent);
  std::pair<Popup, AssetHandleRef> GetNextLoaded() const;  // nulls: there is none
  void Forget(const GILiveOpsEvent& event);                // called as soon as the event's popup has been shown

 private:
  void Load(const Popup& popup);
  void HandleLoaded(const Popup& popup, const AssetHandleRef& asset);
  void Unload(const Popup& popup);
  bool IsWanted(const Popup& popup) const;
  void Offer(const std::shared_ptr<GILiveOpsEvent>& event, const std::shared_ptr<InterstitialOffer>& offer);

  const PlayerEvents& _playerEvents;
  std::map<Popup, AssetHandleRef> _assets;  // also those that are still loading
  // Those that have been given to the queue, even if it has dropped them.
  std::set<std::shared_ptr<InterstitialOffer>> _offers;
  Engine::Ref<StoreService> _storeService;
  Engine::Ref<AssetFacade> _assetFacade;
  Engine::Ref<QueueService> _queueService;
};

}  // namespace Quib
