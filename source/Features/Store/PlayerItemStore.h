#pragma once

#include "engine/core/Math.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TPlayerStore;
}
class StoreProduct;

// A tab of the shop, with what it offers to this player. When the server sends its new state, products that are still
// sold keep their objects.
class PlayerItemStore : public PlayerItemOf<PlayerItemStore>, public IAssetMapHolder, public ILocalizableItem {
 public:
  using Products = std::vector<std::shared_ptr<StoreProduct>>;

  EStoreIdentifier StoreIdentifier = EStoreIdentifier::None;
  int32_t Priority = 0;  // the lowest comes first
  EBannerType BannerType = EBannerType::None;
  Engine::Color BannerColor;
  std::string BannerText;        // a key
  bool UseLegacyLayout = false;  // the older cards

  explicit PlayerItemStore(const Client::TPlayerStore& record);
  void Copy(const PlayerModel& newItem) override;

  const Products& OriginalProducts() const { return _originalProducts; }  // in the order in which they are shown
  void SetOriginalProducts(Products products);
  std::shared_ptr<StoreProduct> TryGetProductByOfferId(std::string_view offerId) const;  // none: unknown

  const std::string& Name() const;  // a key
  const std::string& ItemName() const override { return Name(); }
  const AssetMap& AssetsMap() const override { return _assetsMap; }
  std::string GetLocalizationKey(std::string_view keyType) const override;
  int32_t Version() const { return 0; }  // of the shop, for analytics

 private:
  static Products ToStoreProducts(const Client::TPlayerStore& record);
  std::string OldName() const;

  AssetMap _assetsMap;
  Client::SortedMap<std::string, std::string> _localizationMap;
  mutable std::string _name;
  Products _originalProducts;
};

}  // namespace Quib
