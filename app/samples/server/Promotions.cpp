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
  std::optional<int64_t> Period;  // the period of the current offers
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

static const TListPromotionConfigsResponse& Known() {
  static const auto known = Authored<TListPromotionConfigsResponse>("promotions");
  return known;
}
static const Answer _configs("/promotion/listConfigs", TListPromotionConfigsResponse::Own, "promotions");

static void TellOwned(TPlayerCharacterPromotions& told, Visit& visit) {
  for (const auto& [character, level] : visit.Player().Of<Promotions>().Owned) {
    told.OwnedCharacterPromotions[character] = level;
  }
}
static const Answer _owned("/promotion/listPlayerCharacterPromotions", &TellOwned);

void SetPromotion(Visit& visit, const std::string& characterId, int32_t level) {
  visit.Player().Of<Promotions>().Owned[characterId] = level;
}

static void Activate(const TActivatePromotionRequest& asked, TActivatePromotionResponse& told, Visit& visit) {
  const auto& owned = visit.Player().Of<Promotions>().Owned;
  auto& characters = visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
  const auto character =
      std::ranges::find_if(characters, [&](const auto& one) { return one.ItemId == asked.CharacterId; });
  const auto promotion = owned.find(asked.CharacterId);
  if (character == characters.end() || promotion == owned.end()) Visit::Refuse(ERROR_INVALID_PROMOTION);
  character->PromotionLevel = promotion->second;
  told.UpdatedCharacter = *character;
  visit.Changes.ModifiedPlayerModels->PlayerCharacterListResponse->PlayerCharacterList = {*character};
}
static const Answer _activate("/promotion/activateCharacterPromotion", &Activate);

// ---- The store

// Returns the current offers. In each period they change, and the price for refreshing them is reset.
static Promotions& PromotionsNow(Visit& visit) {
  auto& promotions = visit.Player().Of<Promotions>();
  const int64_t duration = Known().PromotionStoreConfig->PeriodDuration;
  const int64_t period = duration > 0 ? visit.Time / duration : 0;
  if (std::exchange(promotions.Period, period).value_or(period) == period) return promotions;
  promotions.FirstOffer += 2;
  promotions.Refreshes = 0;
  promotions.Bought.clear();
  return promotions;
}

static void TellOffers(TGetPlayerPromotionStoreResponse& told, Visit& visit) {
  const auto& promotions = PromotionsNow(visit);
  told.NextStoreResetAt = (*promotions.Period + 1) * Known().PromotionStoreConfig->PeriodDuration;  // 0: never
  told.RefreshesInPeriod = promotions.Refreshes;
  for (size_t i = 0; i < 2; ++i) {
    const Offer& offer = _offers[(promotions.FirstOffer + i) % std::size(_offers)];
    TPlayerPromotionStoreOffer& listed = told.Offers.emplace_back();
    listed.CharacterId = offer.CharacterId;
    listed.PromotionLevel = offer.Level;
    listed.NumberOfPurchases = int32_t(promotions.Bought.count(offer.CharacterId));
  }
}
static const Answer _listOffers("/promotion/getPlayerPromotionStoreOffers", &TellOffers);

static void Refresh(TGetPlayerPromotionStoreResponse& told, Visit& visit) {
  auto& promotions = PromotionsNow(visit);
  const auto& prices = Known().PromotionStoreConfig->RefreshStoreScalingCost.Entries();
  Take(visit, Known().PromotionStoreConfig->RefreshMaterial,
       prices[std::min(size_t(promotions.Refreshes), prices.size() - 1)].second);
  ++promotions.Refreshes;
  ++promotions.FirstOffer;
  promotions.Bought.clear();
  TellOffers(told, visit);
}
static const Answer _refresh("/promotion/refreshPlayerPromotionStoreOffers", &Refresh);

static void Buy(const TPurchaseCharacterPromotionRequest& asked, Visit& visit) {
  auto& promotions = visit.Player().Of<Promotions>();
  TGetPlayerPromotionStoreResponse store;
  TellOffers(store, visit);
  const auto offer =
      std::ranges::find_if(store.Offers, [&](const auto& one) { return one.CharacterId == asked.CharacterId; });
  if (offer == store.Offers.end() || offer->NumberOfPurchases > 0) Visit::Refuse(ERROR_INVALID_PROMOTION);
  const TItemDrop& price = Known().PromotionStoreConfig->OfferCostPerLevel.at(int32_t(offer->PromotionLevel));
  Take(visit, price.ItemId, price.Amount);
  promotions.Bought.insert(asked.CharacterId);
  int32_t& owned = promotions.Owned[asked.CharacterId];
  TRequestItemDrop& drop = visit.Changes.RequestItemDrops.emplace_back();
  if (owned < offer->PromotionLevel) {
    owned = offer->PromotionLevel;
    drop.ItemDrop->ItemId = "promotion_" + std::string(asked.CharacterId);
    drop.ItemDrop->Amount = owned;
  } else {
    const auto& instead = Known().CharacterPromotionConfig->StoreDuplicationRate.at(int32_t(offer->PromotionLevel));
    drop.DuplicatedPromotionDrops->ItemId = instead.ItemIdentifier;
    drop.DuplicatedPromotionDrops->Amount = instead.ItemAmount;
    Give(visit, instead.ItemIdentifier, instead.ItemAmount);
  }
}
static const Answer _buy("/promotion/purchasePromotionStoreOffer", &Buy);

}  // namespace Quib::Samples
