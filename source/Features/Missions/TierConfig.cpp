#include "source/Features/Missions/TierConfig.h"

#include "protocol/item_drops.h"
#include "protocol/missions.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Missions/MissionsHelper.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Tiers

int32_t TierConfig::GetTier(int64_t collectionPower) const {
  int32_t reached = 1;
  for (const auto& [tier, threshold] : TiersLevelCurve) {
    if (threshold >= collectionPower) break;
    reached = tier;
  }
  return reached;
}

void TierConfig::UpdateHighestCollectionPower(int64_t collectionPower) {
  HighestCollectionPower = collectionPower;
  UpdateTier();
}

bool TierConfig::TryGetNextTier(int32_t& next) const {
  next = IsAtMaxTier() ? 0 : CurrentTier + 1;
  return next != 0;
}

TierConfig::Progress TierConfig::GetTierProgress(int32_t tier) const {
  const auto threshold = [this](int32_t of, int64_t otherwise) {
    const auto found = TiersLevelCurve.find(of);
    return found == TiersLevelCurve.end() ? otherwise : found->second;
  };
  return {threshold(tier, 0), IsAtMaxTier(tier) ? -1 : threshold(tier + 1, -1), HighestCollectionPower};
}

// ---- The server's configuration

void TierConfig::Update(const Client::TIdleMissionConfig& config, int32_t resetMultiplier, int64_t collectionPower) {
  TiersLevelCurve = {config.TierLevelCurve.begin(), config.TierLevelCurve.end()};
  UpdateHighestCollectionPower(collectionPower);
  ResetMultiplier = resetMultiplier;
  RarityMultipliers.clear();
  for (const auto& [rarity, factor] : config.CharacterRarityMultipliers) {
    RarityMultipliers[ThriftEnumConversion::ToECharacterRarity(rarity)] = factor;
  }
  if (config.RewardsItemGroups.IsSet()) ReadGroups(config);
  ReadRanges(config);
}

void TierConfig::ReadGroups(const Client::TIdleMissionConfig& config) {
  RewardItemGroups.clear();
  CharacterPieceGroupIds.clear();
  for (const auto& [id, rewards] : config.RewardsItemGroups) {
    RewardItemGroup& group = RewardItemGroups[id];
    group.ItemGroupId = id;
    group.Type = ThriftEnumConversion::ToEItemReferenceListBehaviorType(rewards.ItemReferenceListBehaviorType);
    for (const std::string& item : rewards.ItemReferenceList) {
      group.ItemReferenceList.push_back(The<GameItemFacade>()->GetGameItemById(item));
    }
    if (group.Type == EItemReferenceListBehaviorType::CharacterPiece) CharacterPieceGroupIds.insert(id);
  }
}

// The ranges are the same for all places, so those of the first one serve. A tier that the server leaves out keeps its
// ranges.
void TierConfig::ReadRanges(const Client::TIdleMissionConfig& config) {
  for (int32_t tier = CurrentTier; tier <= MaxTier(); ++tier) {
    const auto rewards = config.PossibleRewards.find(tier);
    if (rewards == config.PossibleRewards.end()) continue;
    auto& ranges = PossibleRewardsRangeByTier[tier];
    ranges.clear();
    const auto first = rewards->second.find(1);
    if (first == rewards->second.end()) continue;
    for (const Client::TMissionRewardItem& reward : first->second.PossibleRewards) {
      const std::string& key = MissionsHelper::GetRewardKey(reward);
      ranges[key] = RangeOf(reward, key);
    }
  }
}

TierConfig::Range TierConfig::RangeOf(const Client::TMissionRewardItem& reward, const std::string& key) const {
  const Range range{reward.Min, reward.Max};
  if (!CharacterPieceGroupIds.contains(key)) return range;
  const auto piece = The<GameItemFacade>()->GetGameItemById<GICharacterPiece>(reward.ItemId);
  const int32_t factor = piece ? PieceFactorOf(piece->CharacterId()) : 0;
  return factor == 0 ? range : Range{range.Min / factor, range.Max / factor};
}

int32_t TierConfig::PieceFactorOf(const std::string& characterId) const {
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(characterId);
  const auto factor = character ? RarityMultipliers.find(character->Rarity()) : RarityMultipliers.end();
  if (factor != RarityMultipliers.end()) return factor->second;
  QuibDebug::LogError("The mission has no number of pieces for this character: " + characterId);
  return 1;
}

}  // namespace Quib
