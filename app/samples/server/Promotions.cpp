// Promotions of characters, and the store that offers two of them at a time. If the player already has a promotion, the
// server gives something else instead.

#include "app/samples/server/Promotions.h"

#include <algorithm>
#include <set>

#include "app/samples/server/Inventory.h"
#include "protocol/envelope.h"
#include "protocol/promotions.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

namespace {

struct Promotions {  // per player
  std::map<std::string, int32_t> Owned;
  std::optional<int64_t> Period;  // number of the period in which the current offers are valid
  size_t FirstOffer = 0;
  int32_t Refreshes = 0;
  std::set<std::string> Bought;  // those of the current offers
};
struct Offer {
  const char* CharacterId;
  int32_t Level;
};
constexpr Offer _offers[] = {{"chief", 1}, {"judge", 2}, {"mend", 1}, {"chief", 1}, {"ember", 5}, {"frost", 7}};

}  // namespace

static const TListPromotionConfigsResponse& AuthoredPromotions() {
  static const auto authored = Authored<TListPromotionConfigsResponse>("promotions");
  return authored;
}
static const Endpoint _configs("/promotion/listConfigs", TListPromotionConfigsResponse::Own, "promotions");

static void GetOwned(TPlayerCharacterPromotions& response, ServerCall& call) {
  for (const auto& [character, level] : call.Player().Of<Promotions>().Owned) {
    response.OwnedCharacterPromotions[character] = level;
  }
}
static const Endpoint _owned("/promotion/listPlayerCharacterPromotions", &GetOwned);

void SetPromotion(ServerCall& call, const std::string& characterId, int32_t level) {
  call.Player().Of<Promotions>().Owned[characterId] = level;
}

static void Activate(const TActivatePromotionRequest& request, TActivatePromotionResponse& response, ServerCall& call) {
  const auto& owned = call.Player().Of<Promotions>().Owned;
  auto& characters = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const auto character =
      std::ranges::find_if(characters, [&](const auto& one) { return one.ItemId == request.CharacterId; });
  const auto promotion = owned.find(request.CharacterId);
  if (character == characters.end() || promotion == owned.end()) ServerCall::Refuse(ERROR_INVALID_PROMOTION);
  character->PromotionLevel = promotion->second;
  response.UpdatedCharacter = *character;
  call.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList = {*character};
}
static const Endpoint _activate("/promotion/activateCharacterPromotion", &Activate);

// ---- The store

// Returns the current offers. In each period they change, and the price for refreshing them is reset.
static Promotions& PromotionsNow(ServerCall& call) {
  auto& promotions = call.Player().Of<Promotions>();
  const int64_t duration = AuthoredPromotions().PromotionStoreConfig->PeriodDuration;
  const int64_t period = duration > 0 ? call.Time / duration : 0;
  if (std::exchange(promotions.Period, period).value_or(period) == period) return promotions;
  promotions.FirstOffer += 2;
  promotions.Refreshes = 0;
  promotions.Bought.clear();
  return promotions;
}

static void GetOffers(TGetPlayerPromotionStoreResponse& response, ServerCall& call) {
  const auto& promotions = PromotionsNow(call);
  response.NextStoreResetAt =
      (*promotions.Period + 1) * AuthoredPromotions().PromotionStoreConfig->PeriodDuration;  // 0: never
  response.RefreshesInPeriod = promotions.Refreshes;
  for (size_t i = 0; i < 2; ++i) {
    const Offer& offer = _offers[(promotions.FirstOffer + i) % std::size(_offers)];
    TPlayerPromotionStoreOffer& listed = response.Offers.emplace_back();
    listed.CharacterId = offer.CharacterId;
    listed.PromotionLevel = offer.Level;
    listed.NumberOfPurchases = int32_t(promotions.Bought.count(offer.CharacterId));
  }
}
static const Endpoint _listOffers("/promotion/getPlayerPromotionStoreOffers", &GetOffers);

static void Refresh(TGetPlayerPromotionStoreResponse& response, ServerCall& call) {
  auto& promotions = PromotionsNow(call);
  const auto& prices = AuthoredPromotions().PromotionStoreConfig->RefreshStoreScalingCost.Entries();
  Take(call, AuthoredPromotions().PromotionStoreConfig->RefreshMaterial,
       prices[std::min(size_t(promotions.Refreshes), prices.size() - 1)].second);
  ++promotions.Refreshes;
  ++promotions.FirstOffer;
  promotions.Bought.clear();
  GetOffers(response, call);
}
static const Endpoint _refresh("/promotion/refreshPlayerPromotionStoreOffers", &Refresh);

static void Buy(const TPurchaseCharacterPromotionRequest& request, ServerCall& call) {
  auto& promotions = call.Player().Of<Promotions>();
  TGetPlayerPromotionStoreResponse store;
  GetOffers(store, call);
  const auto offer =
      std::ranges::find_if(store.Offers, [&](const auto& one) { return one.CharacterId == request.CharacterId; });
  if (offer == store.Offers.end() || offer->NumberOfPurchases > 0) ServerCall::Refuse(ERROR_INVALID_PROMOTION);
  const TItemDrop& price =
      AuthoredPromotions().PromotionStoreConfig->OfferCostPerLevel.at(int32_t(offer->PromotionLevel));
  Take(call, price.ItemId, price.Amount);
  promotions.Bought.insert(request.CharacterId);
  int32_t& owned = promotions.Owned[request.CharacterId];
  TRequestItemDrop& drop = call.Changes.RequestItemDrops.emplace_back();
  if (owned < offer->PromotionLevel) {
    owned = offer->PromotionLevel;
    drop.ItemDrop->ItemId = "promotion_" + std::string(request.CharacterId);
    drop.ItemDrop->Amount = owned;
  } else {
    const auto& instead =
        AuthoredPromotions().CharacterPromotionConfig->StoreDuplicationRate.at(int32_t(offer->PromotionLevel));
    drop.DuplicatedPromotionDrops->ItemId = instead.ItemIdentifier;
    drop.DuplicatedPromotionDrops->Amount = instead.ItemAmount;
    Give(call, instead.ItemIdentifier, instead.ItemAmount);
  }
}
static const Endpoint _buy("/promotion/purchasePromotionStoreOffer", &Buy);

}  // namespace Quib::Samples
