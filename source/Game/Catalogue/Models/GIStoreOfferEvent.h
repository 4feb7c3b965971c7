#pragma once

#include "protocol/live_ops_offers.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvent.h"

namespace Quib {

ENUM(ERewardIconRule, ShowRewards = 0, ShowDescription = 1);

// How a product is offered.
struct StoreProductOffer {
  int32_t MaxPurchases = -1;  // -1 for no limit
  std::string ReplacedProductTag;
  bool SpecialButton = false;
  std::string CharacterOnCard;
  bool IsSpecialCharacterAnimation = false;
  ERewardIconRule RewardIconRule = ERewardIconRule::ShowRewards;

  StoreProductOffer() = default;
  explicit StoreProductOffer(const Client::TStoreOfferProperties& record);
};

// Products that the store offers for a while, some of which replace others. They are identified by their tags.
class GIStoreOfferEvent
    : public CatalogueItem<Client::TStoreOffersLiveOpsEvent, GameItemType::LiveOpsEvent, GILiveOpsEvent> {
 public:
  static bool IsValidData(const Client::TStoreOffersLiveOpsEvent& record);

  // The main offer: the last one received.
  const std::string& StoreProductTag() const { return MainOffer().first; }
  const Quib::StoreProductOffer& StoreProductOffer() const { return MainOffer().second; }
  bool DisplayTimer() const { return !Data().AllowedToHideTimer; }

  using Offers = Client::ReceivedMap<std::string, Quib::StoreProductOffer>;
  const Offers& StoreProductOfferByTag() const { return _offers; }
  bool HasProductTag(std::string_view tag) const { return _offers.contains(tag); }
  int32_t GetMaxPurchasesForProductTag(std::string_view tag) const;  // -1 for no limit
  bool ReplacesProductTag(std::string_view tag) const { return !GetReplacementProductTagForProductTag(tag).empty(); }
  const std::string& GetReplacementProductTagForProductTag(std::string_view tag) const;  // "": none replaces it

 protected:
  void Prepare() override;

 private:
  const Offers::value_type& MainOffer() const;

  Offers _offers;
};

}  // namespace Quib
