#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Quib {

ENUM(ESoloStarCrateFeatureState, Unknown = -1, InProgress = 0, ReadyToOpen = 1, Completed = 2);

// A crate that opens at so many stars.
struct SoloStarCrateTier {
  std::string TierId;
  int32_t RequiredStars = 0;
  std::string RewardId, HashReference;
  int32_t Priority = 0;  // the lowest comes first
  std::string IconAssetId, ModelAssetId;
  std::string TitleLocText;
};

struct PlayerSoloCrateStatus {
  int64_t NextReset = 0;  // the server's time, in milliseconds
  int32_t StartingLevel = 0, CurrentStars = 0;
  std::vector<std::string> ClaimedTiers;
};

// The crates for stars, and how far the player is.
struct SoloStarCrateInfo {
  std::vector<SoloStarCrateTier> AvailableSoloStarCrateTiers;          // by priority
  std::shared_ptr<Quib::PlayerSoloCrateStatus> PlayerSoloCrateStatus;  // null: unknown
  ESoloStarCrateFeatureState CurrentState = ESoloStarCrateFeatureState::Unknown;

  int32_t CurrentStars() const { Engine::NotBuilt("SoloStarCrateInfo::CurrentStars"); }
  bool IsTierClaimed(const std::string& /*tierId*/) const { Engine::NotBuilt("SoloStarCrateInfo::IsTierClaimed"); }
  const SoloStarCrateTier* GetCurrentTier() const {  // the first that is open; all claimed: the first; null: none
    Engine::NotBuilt("SoloStarCrateInfo::GetCurrentTier");
  }
  int32_t GetCurrentCrateTierIndex() const {  // -1: none
    Engine::NotBuilt("SoloStarCrateInfo::GetCurrentCrateTierIndex");
  }
  float GetTimeToResetSoloStarCrateInSeconds() const {
    Engine::NotBuilt("SoloStarCrateInfo::GetTimeToResetSoloStarCrateInSeconds");
  }
  void UpdateState() { Engine::NotBuilt("SoloStarCrateInfo::UpdateState"); }
};

}  // namespace Quib
