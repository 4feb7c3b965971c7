#include "source/Features/Store/PlayerItemStore.h"

#include "engine/core/Text.h"
#include "protocol/player_models.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Inventory/Items/RefreshList.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static const PlayerList::Entry _stores =
    PlayerList::From<&TListPlayerModelsResponse::PlayerStoreListResponse, &TListPlayerStoreResponse::PlayerStoreList,
                     PlayerItemStore>();

static Engine::Color ParseBannerColor(const std::string& color) {
  static constexpr Engine::Color magenta{1, 0, 1, 1};
  return Engine::ParseColor(color.starts_with("0x") ? "#" + color.substr(2) : color).value_or(magenta);
}

PlayerItemStore::PlayerItemStore(const TPlayerStore& record)
    : PlayerItemOf(record.Id, record.ItemId, EPlayerItemType::Store, -1, record.ClientData),
      StoreIdentifier(ThriftEnumConversion::ToEStoreIdentifier(record.StoreIdentifier)),
      Priority(record.Priority),
      BannerType(ThriftEnumConversion::ToEBannerType(record.StoreBanner)),
      BannerColor(ParseBannerColor(record.BackgroundColor)),
      BannerText(record.RibbonText),
      UseLegacyLayout(!record.CardRedesignAbTest),
      _assetsMap(record.AssetsMap),
      _localizationMap(record.LocalizationKeysMap),
      _name(record.StoreLocalizedName) {
  SetOriginalProducts(ToStoreProducts(record));
}

PlayerItemStore::Products PlayerItemStore::ToStoreProducts(const TPlayerStore& record) {
  if (record.ProductReferenceGroupList.empty()) return {};
  std::unordered_map<std::string, const TPrioritizedModelReference*> references;
  for (const auto& reference : record.ProductReferenceGroupList[0].PrioritizedModelReferences) {
    if (!reference.ModelReferenceIdentifier.empty()) references[reference.ModelReferenceIdentifier[0]] = &reference;
  }

  std::vector<TStoreProductInfo> infos = record.StoreProductInfoList;
  std::ranges::stable_sort(infos, {}, [](const TStoreProductInfo& info) { return int32_t(info.Weight); });
  Products products;
  for (const TStoreProductInfo& info : infos) {
    auto reference = references.find(info.ProductId);
    if (reference == references.end()) {
      QuibDebug::LogError("Could not found 'TPrioritizedModelReference' by ProductId: '" + info.ProductId + "'");
    } else {
      products.push_back(std::make_shared<StoreProduct>(*reference->second, info, nullptr));
    }
  }
  return products;
}

void PlayerItemStore::SetOriginalProducts(Products products) {
  _originalProducts = std::move(products);
  for (const auto& product : _originalProducts) product->Store = this;
}

void PlayerItemStore::Copy(const PlayerModel& newItem) {
  auto newer = dynamic_cast<const PlayerItemStore*>(&newItem);
  if (!newer || newer == this) return;
  Products products = std::move(_originalProducts);
  PlayerItemOf::Copy(newItem);
  RefreshList(products, newer->_originalProducts, [](const StoreProduct& a, const StoreProduct& b) {
    return !a.ProductId.empty() && a.ProductId == b.ProductId && a.UniqueEventId == b.UniqueEventId;
  });
  SetOriginalProducts(std::move(products));
}

// If an offer has several products, the last one counts.
std::shared_ptr<StoreProduct> PlayerItemStore::TryGetProductByOfferId(std::string_view offerId) const {
  if (offerId.empty()) return nullptr;
  const auto hasOfferId = [&](const auto& product) { return product->UniqueEventId == offerId; };
  const auto last = std::find_if(_originalProducts.rbegin(), _originalProducts.rend(), hasOfferId);
  return last == _originalProducts.rend() ? nullptr : *last;
}

const std::string& PlayerItemStore::Name() const {
  if (_name.empty()) _name = OldName();
  return _name;
}

// The name of stores that the server sends without one: it comes from the catalogue.
std::string PlayerItemStore::OldName() const {
  auto item = GetGameItem<GIModel>();
  const std::string title = item ? item->GetLocalizationKey("TITLE") : "";
  if (!title.empty()) return title;
  const std::string& assetId = _assetsMap[EAssetType::TitleKey];
  auto asset = The<GameItemFacade>()->GetGameItemById<GIAsset>(assetId);
  return asset ? asset->EnginePath() : assetId;
}

std::string PlayerItemStore::GetLocalizationKey(std::string_view keyType) const {
  auto key = _localizationMap.find(keyType);
  return key == _localizationMap.end() ? "" : key->second;
}

}  // namespace Quib
