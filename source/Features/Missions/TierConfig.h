#pragma once

#include <cstdint>
#include <map>
#include <set>

#include "source/Features/Missions/PossibleReward.h"

namespace Quib {

namespace Client {
struct TIdleMissionConfig;
struct TMissionRewardItem;
}  // namespace Client

// The reward tiers. The stronger the player's characters are together, the higher is the player's tier.
class TierConfig {
 public:
  struct Range {
    int32_t Min = 0, Max = 0;
    bool operator==(const Range&) const = default;
  };
  struct Progress {
    int64_t Threshold = 0;
    int64_t NextThreshold = -1;  // -1: there is no higher tier
    int64_t CollectionPower = 0;
    bool operator==(const Progress&) const = default;
  };

  std::map<int32_t, int64_t> TiersLevelCurve;  // above which strength each tier begins; from tier 1 on
  int64_t HighestCollectionPower = 0;          // the greatest strength that the player's characters have ever had
  int32_t CurrentTier = 1;

  // ---- What the tiers bring

  int32_t ResetMultiplier = 1;                            // how often the event restarts while it lasts
  std::map<ECharacterRarity, int32_t> RarityMultipliers;  // factors for the character's own pieces
  std::map<std::string, RewardItemGroup> RewardItemGroups;
  std::set<std::string> CharacterPieceGroupIds;  // the groups that stand for such pieces
  // What one character brings, by tier and by group, or by item where there is no group. Numbers of pieces are divided
  // by `PieceFactorOf`: multiply them by it again to show them.
  std::map<int32_t, std::map<std::string, Range>> PossibleRewardsRangeByTier;

  int32_t PieceFactorOf(const std::string& characterId) const;  // 1: the character's rarity has none

  void Update(const Client::TIdleMissionConfig& config, int32_t resetMultiplier, int64_t collectionPower);

  int32_t MaxTier() const { return int32_t(TiersLevelCurve.size()); }
  int32_t GetTier(int64_t collectionPower) const;
  int32_t GetCurrentTier() const { return GetTier(HighestCollectionPower); }
  void UpdateTier() { CurrentTier = GetCurrentTier(); }
  void UpdateHighestCollectionPower(int64_t collectionPower);
  bool IsAtMaxTier(int32_t tier) const { return tier >= MaxTier(); }
  bool IsAtMaxTier() const { return IsAtMaxTier(CurrentTier); }
  bool TryGetNextTier(int32_t& next) const;  // 0 if there is none
  Progress GetTierProgress(int32_t tier) const;

 private:
  void ReadGroups(const Client::TIdleMissionConfig& config);
  void ReadRanges(const Client::TIdleMissionConfig& config);
  Range RangeOf(const Client::TMissionRewardItem& reward, const std::string& key) const;
};

}  // namespace Quib
