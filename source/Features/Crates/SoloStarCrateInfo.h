#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TGetSoloCrateStatusResponse;
struct TPlayerSoloCrateStatus;
struct TSoloCrateTier;
}  // namespace Client

ENUM(ESoloStarCrateFeatureState, Unknown = -1, InProgress = 0, ReadyToOpen = 1, Completed = 2);

// A crate that opens for a number of stars.
struct SoloStarCrateTier {
  std::string TierId;
  int32_t RequiredStars = 0;
  std::string RewardId, HashReference;
  int32_t Priority = 0;  // the lowest comes first
  std::string IconAssetId, ModelAssetId;
  std::string TitleLocText;

  SoloStarCrateTier() = default;
  SoloStarCrateTier(const Client::TSoloCrateTier& record, std::string title);
};

struct PlayerSoloCrateStatus {
  int64_t NextReset = 0;  // the server's time, in milliseconds
  int32_t StartingLevel = 0, CurrentStars = 0;
  std::vector<std::string> ClaimedTiers;

  PlayerSoloCrateStatus() = default;
  explicit PlayerSoloCrateStatus(const Client::TPlayerSoloCrateStatus& record);
};

// The crates for stars, and how many the player has.
struct SoloStarCrateInfo {
  std::vector<SoloStarCrateTier> AvailableSoloStarCrateTiers;          // by priority
  std::shared_ptr<Quib::PlayerSoloCrateStatus> PlayerSoloCrateStatus;  // null if unknown

  SoloStarCrateInfo() = default;
  explicit SoloStarCrateInfo(const Client::TGetSoloCrateStatusResponse& response);

  ESoloStarCrateFeatureState CurrentState() const;
  int32_t CurrentStars() const { return PlayerSoloCrateStatus ? PlayerSoloCrateStatus->CurrentStars : 0; }
  bool IsTierClaimed(const std::string& tierId) const;
  bool AllTiersClaimed() const;  // false if there are no tiers
  // The first unclaimed one; if all are claimed, the first; null: there are no tiers.
  const SoloStarCrateTier* GetCurrentTier() const;
  int32_t GetCurrentCrateTierIndex() const;  // -1 if there is none
  float GetTimeToResetSoloStarCrateInSeconds() const;

 private:
  const SoloStarCrateTier* FirstOpenTier() const;
};

}  // namespace Quib
