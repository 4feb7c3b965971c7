// The possible contents of rewards and products, for players who want to know them before they buy or open something.

#include "app/samples/server/RewardInfos.h"

#include "app/samples/game/ProductRewards.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "protocol/odds_disclosure.h"

namespace Quib::Samples {

using namespace Client;

struct RewardInfos : TListHashInfoResponse {
  RewardInfos() : TListHashInfoResponse(Authored<TListHashInfoResponse>("reward_infos")) {}
};

// ---- By hash

static void List(const TListHashInfoRequest& asked, TListHashInfoResponse& told, Visit& visit) {
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  for (const std::string& hash : asked.HashIdentifiers) {
    if (const auto info = known.find(hash); info != known.end()) told.HashInfoMap[hash] = info->second;
  }
}
static const Answer _list("/infobutton/listHashInfo", &List);
static const Answer _listWheels("/infobutton/listGachaHashInfo", &List);

static void Tell(const TGetHashInfoRequest& asked, TGetRewardInfoResponse& told, Visit& visit) {
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  const auto info = known.find(asked.HashIdentifier);
  if (info == known.end()) Visit::Refuse(TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, asked.HashIdentifier);
  told.Info = info->second;
}
static const Answer _tell("/infobutton/getHashInfo", &Tell);
static const Answer _tellWheel("/infobutton/getGachaHashInfo", &Tell);

// ---- Drawing rewards

struct Draws {  // per player
  std::map<std::string, int32_t> ByHash;
};

static void Add(const TRewardItem& item, std::vector<TItemDrop>& drops) {
  if (item.GameItemId.empty()) return;  // stands for a kind of item
  TItemDrop& drop = drops.emplace_back();
  drop.ItemId = item.GameItemId;
  drop.Amount = item.Min;
  drop.IsSpecial = item.Special;
}

// Returns whether this draw contains the item. One with a chance of a third comes with every third draw.
static bool IsDue(const TRewardItem& item, int32_t draw) {
  double chance = 0;
  for (const TDiscloseOdds& odds : item.Odds) chance += odds.Chance / 100;
  return int32_t(draw * chance) > int32_t((draw - 1) * chance);
}

std::vector<TItemDrop> DrawReward(Visit& visit, const std::string& hash) {
  std::vector<TItemDrop> drops;
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  const auto info = known.find(hash);
  if (info == known.end()) return drops;
  const int32_t draw = ++visit.Player().Of<Draws>().ByHash[hash];
  for (const TRewardItem& item : info->second.GuaranteedItems) Add(item, drops);
  for (const auto& items : info->second.GuaranteedOneOfTheseItems) {
    if (!items.empty()) Add(items[size_t(draw) % items.size()], drops);
  }
  for (const auto* items : {&info->second.PossibleItems, &info->second.JackpotItems}) {
    for (const TRewardItem& item : *items) {
      if (IsDue(item, draw)) Add(item, drops);
    }
  }
  return drops;
}

std::vector<TItemDrop> GiveReward(Visit& visit, const std::string& hash) {
  std::vector<TItemDrop> drops = DrawReward(visit, hash);
  for (const TItemDrop& drop : drops) {
    if (!GiveGadget(visit, drop.ItemId)) Give(visit, drop.ItemId, drop.Amount);
  }
  const auto& known = visit.World.Of<RewardInfos>().HashInfoMap;
  if (const auto info = known.find(hash); info != known.end()) AddPointsOfReward(visit, info->second.RewardId);
  return drops;
}

// ---- By product. What is bought is certain

static TRewardInfo InfoOf(Visit& visit, const std::string& productId) {
  return ProductRewards(visit.World.Of<Catalogue>().Models)[productId];
}
static void TellProduct(const TGetProductRewardInfoRequest& asked, TGetProductRewardInfoResponse& told, Visit& visit) {
  told.Info = InfoOf(visit, asked.ProductIdentifier);
}
static const Answer _tellProduct("/infobutton/getProductRewardInfo", &TellProduct);

static void ListProducts(const TListProductRewardInfoRequest& asked, TListRewardInfoResponse& told, Visit& visit) {
  for (const std::string& id : asked.ProductIdentifiers) told.ProductRewardInfos[id] = InfoOf(visit, id);
}
static const Answer _listProducts("/infobutton/listProductRewardInfo", &ListProducts);

}  // namespace Quib::Samples
