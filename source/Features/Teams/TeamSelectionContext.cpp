#include "source/Features/Teams/TeamSelectionContext.h"

#include <algorithm>

#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = ECharacterSelectionState;

// Most kinds have the name of their mode. Banks are defended in raids, whose mode is Brawl.
Battle::EVadovGameMode TeamSelectionContext::GameMode() const {
  using enum Battle::EVadovGameMode;
  if (TeamSelectionKind == ETeamSelectionKind::Bank) return Brawl;
  return Engine::EnumValue<Battle::EVadovGameMode>(Engine::EnumName(TeamSelectionKind)).value_or(None);
}

std::optional<State> TeamSelectionContext::SelectionStateOf(const CharacterDataInfo&) const { return State::Available; }

std::optional<HealthBarState> TeamSelectionContext::HealthBarOf(const GICharacterAttributeData&, bool) const {
  return std::nullopt;
}
std::optional<Healing> TeamSelectionContext::HealingOf(const GICharacterAttributeData&) const { return std::nullopt; }

std::string TeamSelectionContext::Description() const {
  return Restrictions ? Restrictions->MandatorySlotRuleLocalization : "";
}
std::string SetAttackerTeamSelectionContext::Description() const {
  if (Restrictions) return TeamSelectionContext::Description();
  return PredefinedStats ? PredefinedStats->GetDescription(*The<LocalizationService>(), true) : MatchDescription;
}

std::optional<State> MultiSelectionContext::SelectionStateOf(const CharacterDataInfo& character) const {
  return character.IsSourceable() ? State::Available : State::IdleMissionsUnsourceable;
}

// ---- Banks

// Returns whether the player's defenders are tied to the crate. They still are if the player has lost it but can win it
// back.
static bool IsDefended(const PlayerItemCrate& crate) {
  const bool isContested = crate.ContestState == ECrateContestState::BeingContested ||
                           crate.ContestState == ECrateContestState::RevengeAvailable;
  return isContested || (crate.State == ECrateState::Assigned && crate.IsOwn());
}

int32_t SetDefendersTeamSelectionContext::GetDefendersCount(int64_t serverTime) {
  const auto inventory = The<InventoryFacade>();
  size_t count = 0;
  for (const auto& crate : inventory->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    const bool isStillOpen = serverTime < crate->ReadyAtMillis || crate->IsOwn();
    if (crate->State == ECrateState::Assigned && isStillOpen) count += crate->OwnSide().Defenders.size();
  }
  return int32_t(count);
}

std::optional<State> SetDefendersTeamSelectionContext::SelectionStateOf(const CharacterDataInfo& character) const {
  const auto inventory = The<InventoryFacade>();
  for (const auto& crate : inventory->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)) {
    if (!IsDefended(*crate)) continue;
    const auto& defenders = crate->OwnSide().Defenders;
    if (std::ranges::find(defenders, character.GameItemId()) != defenders.end()) return State::CrateDefender;
  }
  return State::Available;
}

int32_t SetAttackerTeamSelectionContext::GetTotalDefenderTeamPower() const {
  if (TotalPowerOverride > 0) return TotalPowerOverride;
  int32_t power = 0;
  for (const auto& defender : Defenders) power += defender->Power();
  return power;
}

std::shared_ptr<Team> CreateTeamSelectionContext::GetCorrectTeamInstance() const {
  return ContextType == ECreateTeamSelectionContextType::Preview ? LiveOpsTeam : PlayerTeam;
}

}  // namespace Quib
