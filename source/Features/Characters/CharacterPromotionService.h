#pragma once

#include <map>

#include "source/Features/Characters/CharacterPromotionRatesConfig.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetPlayerPromotionStoreResponse;
struct TListPromotionConfigsResponse;
struct TPromotionStore;
struct TPromotionStoreConfig;
}  // namespace Client
class GameItemService;
class GIItemDropEntity;
class InventoryService;
class PlayerItemStore;

// The rules of the store with changing offers.
struct PromotionStoreConfig {
  bool CanRefresh = false;
  std::string RefreshMaterial;  // an item of the catalogue
  int32_t MaxPurchasesPerOffer = 1;
  std::map<int32_t, std::shared_ptr<GIItemDropEntity>> OfferCostPerLevel;
  std::map<int32_t, int32_t> RefreshStoreScalingCost;  // number of the refresh in the period, from 1 → its price

  explicit PromotionStoreConfig(const Client::TPromotionStoreConfig& record);
};
struct RotationStoreInfo {
  int64_t RefreshesInPeriod = 0;
  int64_t NextStoreResetAt = 0;  // server time, in milliseconds
};

// The server's calls for promotions: the player's own, and the store that sells them.
class CharacterPromotionService : public IClientSubService {
 public:
  using Configured = Engine::Callback<void(const std::shared_ptr<CharacterPromotionRatesConfig>& rates,
                                           const std::shared_ptr<PromotionStoreConfig>& store)>;  // null: no store
  using Owned = Engine::Callback<void(const std::map<std::string, int32_t>& levels)>;  // levels by character id
  using Offered = Engine::Callback<void(const RotationStoreInfo& info)>;
  using Done = Engine::Callback<void()>;

  CharacterPromotionService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                            Engine::Ref<GameItemService> gameItemService);
  void Initialize() override { Status = EStatus::Ready; }

  void RequestConfigData(bool unrestricted, Configured done, Done failed = {});
  void RequestOwnedCharacterPromotions(Owned done, bool unrestricted);
  void ActivatePromotion(const std::string& characterId, Done failed = {});
  void RequestGetPlayerPromotionStoreOffers(Offered done, Done failed = {});
  void RequestRefreshPromotionStore(Offered done, Done failed = {});                                     // pays
  void RequestPurchasePromotionOffer(const std::string& characterId, Done done = {}, Done failed = {});  // pays
  const std::shared_ptr<PlayerItemStore>& GetPlayerItemStore() const { return _store; }  // null: not configured yet

 private:
  void ApplyConfig(const Client::TListPromotionConfigsResponse& response, const Configured& done);
  RotationStoreInfo ApplyOffers(const Client::TGetPlayerPromotionStoreResponse& response);

  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  std::shared_ptr<PlayerItemStore> _store;
};

}  // namespace Quib
