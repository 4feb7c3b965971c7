#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"

#include <algorithm>

namespace Quib {

// An unknown rule of a newer server gives the usual icon, because the offer can still be sold.
static ERewardIconRule RuleOf(Client::TERewardIconRule rule) {
  return rule == Client::TERewardIconRule::SHOW_DESCRIPTION ? ERewardIconRule::ShowDescription
                                                            : ERewardIconRule::ShowRewards;
}

StoreProductOffer::StoreProductOffer(const Client::TStoreOfferProperties& record)
    : MaxPurchases(record.MaxPurchases < 1 ? -1 : int32_t(record.MaxPurchases)),
      ReplacedProductTag(record.ReplacedElementTag),
      SpecialButton(record.SpecialButton),
      CharacterOnCard(record.CharacterOnCard),
      IsSpecialCharacterAnimation(record.SpecialAnimationOverride),
      RewardIconRule(RuleOf(record.RewardIconRule)) {}

bool GIStoreOfferEvent::IsValidData(const Client::TStoreOffersLiveOpsEvent& record) {
  const auto& offers = record.TagStoreOfferPropertiesMap;
  return !offers.empty() && !offers.contains("");
}

void GIStoreOfferEvent::Prepare() {
  _offers.clear();
  for (const auto& [tag, properties] : Data().TagStoreOfferPropertiesMap) {
    _offers[tag] = Quib::StoreProductOffer(properties);
  }
}

const GIStoreOfferEvent::Offers::value_type& GIStoreOfferEvent::MainOffer() const {
  static const Offers::value_type none;
  return _offers.empty() ? none : _offers.Entries().back();
}

int32_t GIStoreOfferEvent::GetMaxPurchasesForProductTag(std::string_view tag) const {
  auto offer = _offers.find(tag);
  return offer == _offers.end() ? -1 : offer->second.MaxPurchases;
}

const std::string& GIStoreOfferEvent::GetReplacementProductTagForProductTag(std::string_view tag) const {
  static const std::string none;
  auto offer = std::ranges::find_if(_offers, [&](const auto& entry) { return entry.second.ReplacedProductTag == tag; });
  return offer == _offers.end() || tag.empty() ? none : offer->first;
}

}  // namespace Quib
