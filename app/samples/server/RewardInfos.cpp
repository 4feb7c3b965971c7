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

static void List(const TListHashInfoRequest& request, TListHashInfoResponse& response, ServerCall& call) {
  const auto& infos = call.World.Of<RewardInfos>().HashInfoMap;
  for (const std::string& hash : request.HashIdentifiers) {
    if (const auto info = infos.find(hash); info != infos.end()) response.HashInfoMap[hash] = info->second;
  }
}
static const Endpoint _list("/infobutton/listHashInfo", &List);
static const Endpoint _listWheels("/infobutton/listGachaHashInfo", &List);

static void GetRewards(const TGetHashInfoRequest& request, TGetRewardInfoResponse& response, ServerCall& call) {
  const auto& infos = call.World.Of<RewardInfos>().HashInfoMap;
  const auto info = infos.find(request.HashIdentifier);
  if (info == infos.end()) ServerCall::Refuse(TECustomErrorType::ERROR_RECIPE_ITEM_NOT_FOUND, request.HashIdentifier);
  response.Info = info->second;
}
static const Endpoint _getRewards("/infobutton/getHashInfo", &GetRewards);
static const Endpoint _getWheel("/infobutton/getGachaHashInfo", &GetRewards);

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

std::vector<TItemDrop> DrawReward(ServerCall& call, const std::string& hash) {
  std::vector<TItemDrop> drops;
  const auto& infos = call.World.Of<RewardInfos>().HashInfoMap;
  const auto info = infos.find(hash);
  if (info == infos.end()) return drops;
  const int32_t draw = ++call.Player().Of<Draws>().ByHash[hash];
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

std::vector<TItemDrop> GiveReward(ServerCall& call, const std::string& hash) {
  std::vector<TItemDrop> drops = DrawReward(call, hash);
  for (const TItemDrop& drop : drops) {
    if (!GiveGadget(call, drop.ItemId)) Give(call, drop.ItemId, drop.Amount);
  }
  const auto& infos = call.World.Of<RewardInfos>().HashInfoMap;
  if (const auto info = infos.find(hash); info != infos.end()) AddPointsOfReward(call, info->second.RewardId);
  return drops;
}

// ---- By product. What is bought is certain

static TRewardInfo InfoOf(ServerCall& call, const std::string& productId) {
  return ProductRewards(call.World.Of<Catalogue>().Models)[productId];
}
static void GetProduct(const TGetProductRewardInfoRequest& request, TGetProductRewardInfoResponse& response,
                       ServerCall& call) {
  response.Info = InfoOf(call, request.ProductIdentifier);
}
static const Endpoint _getProduct("/infobutton/getProductRewardInfo", &GetProduct);

static void ListProducts(const TListProductRewardInfoRequest& request, TListRewardInfoResponse& response,
                         ServerCall& call) {
  for (const std::string& id : request.ProductIdentifiers) response.ProductRewardInfos[id] = InfoOf(call, id);
}
static const Endpoint _listProducts("/infobutton/listProductRewardInfo", &ListProducts);

}  // namespace Quib::Samples
