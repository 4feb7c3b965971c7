// The event in which characters collect rewards by themselves. It starts again whenever it ends. The game predicts a
// claim exactly, because it uses the same rules as the server.

#include "app/samples/server/Battles.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Expeditions.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/StatBoosts.h"
#include "engine/core/SubtractiveRandom.h"
#include "protocol/home_screen.h"
#include "protocol/mission_requests.h"
#include "protocol/player_characters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Features/Characters/GadgetBoosts.h"
#include "source/Features/Missions/MissionsHelper.h"
#include "source/Features/Missions/Prediction/IdleMissionProgress.h"
#include "source/Features/Missions/TierConfig.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Prediction::IdleMissionPredictionService;

struct Expedition {  // per player
  Prediction::IdleMissionProgress Progress;
  int64_t Start = 0, Seed = 17;
  int64_t CollectionPower = 0;  // the highest that the player has ever had
};

static const TMissionsEvaluateResponse& Authored() {
  static const auto all = Samples::Authored<TMissionsEvaluateResponse>("missions");
  return all;
}
static const TIdleMissionConfig& Config() { return *Authored().Config; }

// ---- The player's strength

static int32_t PowerOf(const TPlayerCharacter& character, ServerCall& call) {
  using Battle::BattleUtils;
  if (!BattleData().HasCharacter(character.ItemId)) return 0;
  TBattleCharacter dressed;
  dressed.Identifier = character.ItemId;
  AddGadgets(call.Player(), dressed);
  return BattleUtils::CalculateCharacterPower(
      *BattleData().Provider, character.ItemId, character.Level, character.Quality, character.Evolution,
      Battle::RankStarFragmentsConfig::GetStarsByRank(character.Quality, character.PromotionLevel).BuffingStars,
      StatBoostsOf(call.Player(), character.ItemId),
      BattleUtils::ParseBoostDictionary(GadgetBoosts(dressed.Gadgets, dressed.GadgetSets).Total));
}

static int64_t CollectionPowerOf(ServerCall& call) {
  int64_t power = 0;
  const auto& items = call.Player().Of<Inventory>().Items;
  for (const auto& one : items.PlayerCharacterListResponse->PlayerCharacterList) power += PowerOf(one, call);
  return power;
}

static int32_t TierOf(const Expedition& expedition) {
  TierConfig tiers;
  tiers.TiersLevelCurve = {Config().TierLevelCurve.begin(), Config().TierLevelCurve.end()};
  return tiers.GetTier(expedition.CollectionPower);
}

// ---- Rewards of a character

using Rewards = std::vector<TMissionRewardItem>;

// Returns the rewards that every character gives, before the factor for the character's own pieces.
static const Rewards& RewardsOf(int32_t tier) { return Config().PossibleRewards.at(tier).at(1).PossibleRewards; }

static const TCharacter& Character(ServerCall& call, const std::string& id) {
  const auto& all = call.World.Of<Catalogue>().Models.CharacterListResponse->CharacterList;
  const auto found = std::ranges::find_if(all, [&](const TCharacter& one) { return one.Id == id; });
  if (found == all.end()) ServerCall::Refuse(ERROR_RECIPE_ITEM_NOT_FOUND, id);
  return *found;
}

// Returns the material of the group that matches the character.
static std::string MaterialFor(const TCharacter& character, const TItemGroup& itemGroup, ServerCall& call) {
  RewardItemGroup group;
  group.Type = ThriftEnumConversion::ToEItemReferenceListBehaviorType(itemGroup.ItemReferenceListBehaviorType);
  const std::vector<std::string>& ids = itemGroup.ItemReferenceList;
  for (const TMaterial& material : call.World.Of<Catalogue>().Models.MaterialListResponse->MaterialList) {
    if (std::ranges::count(ids, material.Id) > 0) group.ItemReferenceList.push_back(MakeItem<GIMaterial>(material));
  }
  return group.GetItemFor(*MakeItem<GICharacter>(character))->Id();
}

static Rewards RewardsOf(int32_t tier, const TCharacter& character, ServerCall& call) {
  Rewards rewards = RewardsOf(tier);
  for (TMissionRewardItem& reward : rewards) {
    if (!reward.ItemGroupId.IsSet()) continue;
    const TItemGroup& group = Config().RewardsItemGroups.at(reward.ItemGroupId);
    if (group.ItemReferenceListBehaviorType != TEItemReferenceListBehaviorType::CHARACTER_PIECE) {
      reward.ItemId = MaterialFor(character, group, call);
      continue;
    }
    const int32_t factor = Config().CharacterRarityMultipliers.at(character.Rarity);
    reward.ItemId = "piece_" + character.Id;
    reward.Min = reward.Min * factor;
    reward.Max = reward.Max * factor;
  }
  return rewards;
}

static int32_t TimesInEvent() { return int32_t(Config().EventDuration / Config().EventResetTime); }

// Draws the amounts for each place. They don't depend on the character there.
static void DrawRewards(Expedition& expedition, ServerCall& call) {
  const int32_t tier = TierOf(expedition);
  for (int32_t draw = int32_t(expedition.Start / Config().EventDuration); auto& slot : expedition.Progress.Slots) {
    Engine::SubtractiveRandom random(draw += 1000);
    if (!slot || slot->AssignedToon.empty()) continue;
    const TCharacter& character = Character(call, slot->AssignedToon);
    slot->CharacterPieceMultiplier = Config().CharacterRarityMultipliers.at(character.Rarity);
    slot->PossibleRewards.clear();
    for (size_t i = 0; const TMissionRewardItem& item : RewardsOf(tier, character, call)) {
      const TMissionRewardItem& limits = RewardsOf(tier)[i++];
      auto& reward = slot->PossibleRewards.emplace_back();
      reward.ItemId = item.ItemId;
      if (item.ItemGroupId.IsSet()) reward.ItemGroupId = item.ItemGroupId;
      reward.Min = limits.Min * TimesInEvent();
      reward.Actual = random.Next(reward.Min, limits.Max * TimesInEvent() + 1);
    }
  }
}

// ---- The event

static Expedition& Of(ServerCall& call) {
  auto& expedition = call.Player().Of<Expedition>();
  const int64_t start = call.Time / Config().EventDuration * Config().EventDuration;
  if (std::exchange(expedition.Start, start) == start) return expedition;
  expedition.Progress.QuickClaimCount = 0;
  for (auto& slot : expedition.Progress.Slots) {  // the characters stay
    if (!slot) continue;
    slot->GrantedRewards.clear();
    slot->LostTime = 0;
    slot->LastAssignedTimestamp = start;
  }
  DrawRewards(expedition, call);
  return expedition;
}
static std::string KeyOf(const Expedition& expedition) { return "expedition_" + std::to_string(expedition.Start); }

static void FillPlaces(const Expedition& expedition, SortedMap<int32_t, TIdleMissionPlayerSlot>& places) {
  for (int32_t number = 0; const auto& slot : expedition.Progress.Slots) {
    ++number;
    if (!slot) continue;
    TIdleMissionPlayerSlot& place = places[number];
    if (!slot->AssignedToon.empty()) place.AssignedToon = slot->AssignedToon;
    place.LastAssignedTimestamp = slot->LastAssignedTimestamp;
    place.LostTime = slot->LostTime;
    place.GrantedRewards = slot->GrantedRewards;
    for (const auto& reward : slot->PossibleRewards) place.EventActualDropsPerReward[reward.Key()] = reward.Actual;
  }
}

// Fills in the rewards of every tier, so that the player sees what can be reached. If no character is assigned, the
// first place has the rewards that every character gives.
template <class TResponse>
static void FillRewards(const Expedition& expedition, TResponse& response, ServerCall& call) {
  for (const auto& [tier, rewards] : Config().PossibleRewards) {
    auto& places = response.PossibleRewards[tier] = rewards;
    for (int32_t number = 0; const auto& slot : expedition.Progress.Slots) {
      ++number;
      if (!slot || slot->AssignedToon.empty()) continue;
      places[number].PossibleRewards = RewardsOf(tier, Character(call, slot->AssignedToon), call);
    }
  }
}

static void Evaluate(TMissionsEvaluateResponse& response, ServerCall& call) {
  if (call.World.Of<ExpeditionPause>().IsOn) return;
  Expedition& expedition = Of(call);
  expedition.CollectionPower = std::max(expedition.CollectionPower, CollectionPowerOf(call));
  DrawRewards(expedition, call);  // a stronger player gets better ones
  response = Authored();
  TIdleMissionConfig& config = *response.Config;
  config.EventStartTimestamp = expedition.Start;
  FillRewards(expedition, config, call);
  for (const TMissionRewardItem& reward : RewardsOf(TierOf(expedition))) {
    config.EventMinimumDropsPerReward[1][MissionsHelper::GetRewardKey(reward)] = reward.Min * TimesInEvent();
  }
  TIdleMissionPlayerState& state = *response.PlayerIdleState;
  state.EventKey = KeyOf(expedition);
  state.LastInteractionTimestamp = expedition.Progress.LastInteractionTimestamp;
  state.HighestCollectionPower = expedition.CollectionPower;
  state.QuickClaimCount = expedition.Progress.QuickClaimCount;
  state.Seed = expedition.Seed;
  FillPlaces(expedition, state.EventSlotRewards);
}
static const Endpoint _evaluate("/missions/evaluate", &Evaluate);

// ---- The player's actions. Each request contains the moment for which the game has predicted the result

template <class TRequest>
static Expedition& Of(const TRequest& request, ServerCall& call) {
  Expedition& expedition = Of(call);
  const bool isSameRules = request.PredictionVersion == Prediction::PredictionVersionUtils::GetVersion();
  if (!isSameRules || request.EventKey != KeyOf(expedition)) ServerCall::Refuse(ERROR_RECIPE_INVALID_PARAMETERS);
  return expedition;
}
static void CheckTime(const Expedition& expedition, int64_t time, const ServerCall& call) {
  constexpr int64_t patience = 10000;  // the tolerated difference between the clocks
  const bool isPossible = time >= expedition.Progress.LastInteractionTimestamp && time <= call.Time + patience;
  if (!isPossible) ServerCall::Refuse(ERROR_RECIPE_INVALID_PARAMETERS);
}

static auto MissionOf(const Expedition& expedition) {
  return expedition.Progress.In(expedition.Start, Config().EventDuration, Authored().PlayerIdleState->TimeVault);
}
static std::set<std::string> PieceGroups() {
  std::set<std::string> ids;
  for (const auto& [id, group] : Config().RewardsItemGroups) {
    if (group.ItemReferenceListBehaviorType == TEItemReferenceListBehaviorType::CHARACTER_PIECE) ids.insert(id);
  }
  return ids;
}
static void Give(const Prediction::GenerateIdleMissionRewardsResult& rewards, Expedition& expedition,
                 ServerCall& call) {
  for (const auto& drop : MissionsHelper::ConvertGeneratedRewards(rewards)) Give(call, drop->ItemId, drop->Amount);
  expedition.Seed = Engine::SubtractiveRandom(int32_t(expedition.Seed)).Next();
}

static void EmptyVault(Expedition& expedition, int64_t time, ServerCall& call) {
  const auto rewards = IdleMissionPredictionService::GenerateIdleMissionRewards(
      MissionOf(expedition), time, expedition.Seed, PieceGroups(), Config().FallbackItemId);
  Give(rewards, expedition, call);
  expedition.Progress.Collect(rewards, time);
}

static void Assign(const TMissionsAssignToonsRequest& request, TMissionsAssignToonsResponse& response,
                   ServerCall& call) {
  Expedition& expedition = Of(request, call);
  const int64_t time = request.ClientGeneratedCurrentTime;
  CheckTime(expedition, time, call);
  std::vector<std::string> characters;
  for (const auto& [number, id] : request.CharacterIds) {
    const auto& owned = call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList;
    const bool isOwn = std::ranges::any_of(owned, [&](const TPlayerCharacter& one) { return one.ItemId == id; });
    const bool isNew = std::ranges::count(characters, id) == 0;
    characters.push_back(id);
    if (!isOwn || !isNew || number != int32_t(characters.size()))
      ServerCall::Refuse(ERROR_RECIPE_PLAYER_ITEM_NOT_FOUND, id);
  }
  const std::map<int32_t, int32_t> places(Config().IdleSlotsUnlockCurve.begin(), Config().IdleSlotsUnlockCurve.end());
  if (int32_t(characters.size()) > MissionsHelper::GetAvailableSlotCount(places, call.Player().Level)) {
    ServerCall::Refuse(ERROR_RECIPE_INVALID_PARAMETERS);
  }
  if (expedition.Progress.CanCollect(time)) EmptyVault(expedition, time, call);
  expedition.Progress.Assign(characters, time, expedition.Start);
  DrawRewards(expedition, call);
  FillPlaces(expedition, response.PlayerSlots);
  FillRewards(expedition, response, call);
  response.Seed = expedition.Seed;
}
static const Endpoint _assign("/missions/assignToons", &Assign);

static void Claim(const TMissionsClaimRewardsRequest& request, TMissionsClaimRewardsResponse& response,
                  ServerCall& call) {
  Expedition& expedition = Of(request, call);
  const int64_t time = request.ClientGeneratedCurrentTime;
  CheckTime(expedition, time, call);
  if (!expedition.Progress.CanCollect(time)) ServerCall::Refuse(ERROR_RECIPE_NOT_APPLICABLE);
  EmptyVault(expedition, time, call);
  FillPlaces(expedition, response.PlayerSlots);
  response.Seed = expedition.Seed;
}
static const Endpoint _claim("/missions/claimRewards", &Claim);

static void QuickClaim(const TMissionsQuickClaimRewardsRequest& request, TMissionsQuickClaimRewardsResponse& response,
                       ServerCall& call) {
  Expedition& expedition = Of(request, call);
  const int32_t count = expedition.Progress.QuickClaimCount + 1;
  const int64_t time = expedition.Start + Config().QuickClaimTimeWindow * count;
  if (request.ClientQuickClaimTime != time) ServerCall::Refuse(ERROR_RECIPE_INVALID_PARAMETERS);
  GIQuantifiedGameItemReference price;
  MissionsHelper::TryGetCurrentQuickClaimCost(
      MissionsHelper::ParseQuickClaimCostCurveByTierLevel(*Config().QuickClaimCostCurve), count - 1, price);
  if (price.Amount > 0) Take(call, price.ItemId, price.Amount);
  Give(IdleMissionPredictionService::GenerateQuickIdleMissionRewards(MissionOf(expedition), time, expedition.Seed,
                                                                     PieceGroups()),
       expedition, call);
  expedition.Progress.QuickClaimCount = count;
  FillPlaces(expedition, response.PlayerSlots);
  response.Seed = expedition.Seed;
}
static const Endpoint _quickClaim("/missions/quickClaimRewards", &QuickClaim);

static const Endpoint _homeSlots("/homescreen/slot/list", THomeScreenSlotResponse::Own, "home_slots");

}  // namespace Quib::Samples
