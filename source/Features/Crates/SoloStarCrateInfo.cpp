#include "source/Features/Crates/SoloStarCrateInfo.h"

#include <algorithm>

#include "protocol/solo_crates.h"
#include "source/Common/Localization/Localized.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- The server's records

SoloStarCrateTier::SoloStarCrateTier(const Client::TSoloCrateTier& record, std::string title)
    : TierId(record.Identifier),
      RequiredStars(record.RequiredStars),
      RewardId(record.RewardReference),
      HashReference(record.HashReference),
      Priority(record.Priority),
      TitleLocText(std::move(title)) {
  const AssetMap assets(record.AssetsMap);
  IconAssetId = assets[EAssetType::Icon];
  ModelAssetId = assets[EAssetType::Model];
}

PlayerSoloCrateStatus::PlayerSoloCrateStatus(const Client::TPlayerSoloCrateStatus& record)
    : NextReset(record.NextReset),
      StartingLevel(record.StartingLevel),
      CurrentStars(record.CurrentStars),
      ClaimedTiers(record.ClaimedTiers) {}

SoloStarCrateInfo::SoloStarCrateInfo(const Client::TGetSoloCrateStatusResponse& response) {
  if (!response.PlayerSoloCrateStatus.IsSet()) return;
  PlayerSoloCrateStatus = std::make_shared<Quib::PlayerSoloCrateStatus>(*response.PlayerSoloCrateStatus);
  const std::string title = Localized("solo_star_crate_title");
  for (const auto& tier : response.AvailableTiers) AvailableSoloStarCrateTiers.emplace_back(tier, title);
  std::ranges::stable_sort(AvailableSoloStarCrateTiers, {}, &SoloStarCrateTier::Priority);
}

// ---- The player's progress

bool SoloStarCrateInfo::IsTierClaimed(const std::string& tierId) const {
  return PlayerSoloCrateStatus && std::ranges::count(PlayerSoloCrateStatus->ClaimedTiers, tierId) > 0;
}
const SoloStarCrateTier* SoloStarCrateInfo::FirstOpenTier() const {
  const auto open = std::ranges::find_if(AvailableSoloStarCrateTiers,
                                         [this](const SoloStarCrateTier& tier) { return !IsTierClaimed(tier.TierId); });
  return open == AvailableSoloStarCrateTiers.end() ? nullptr : &*open;
}
bool SoloStarCrateInfo::AllTiersClaimed() const { return !AvailableSoloStarCrateTiers.empty() && !FirstOpenTier(); }

const SoloStarCrateTier* SoloStarCrateInfo::GetCurrentTier() const {
  return AllTiersClaimed() ? &AvailableSoloStarCrateTiers.front() : FirstOpenTier();
}
int32_t SoloStarCrateInfo::GetCurrentCrateTierIndex() const {
  const auto* tier = GetCurrentTier();
  return tier ? int32_t(tier - AvailableSoloStarCrateTiers.data()) : -1;
}

ESoloStarCrateFeatureState SoloStarCrateInfo::CurrentState() const {
  using enum ESoloStarCrateFeatureState;
  if (AllTiersClaimed()) return Completed;
  const auto* open = FirstOpenTier();
  return open && CurrentStars() >= open->RequiredStars ? ReadyToOpen : InProgress;
}

float SoloStarCrateInfo::GetTimeToResetSoloStarCrateInSeconds() const {
  if (!PlayerSoloCrateStatus) return 0;
  return The<GlobalTimeFacade>()->GetDifferenceInSeconds(PlayerSoloCrateStatus->NextReset);
}

}  // namespace Quib
