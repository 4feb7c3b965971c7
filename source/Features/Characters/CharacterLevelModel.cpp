#include "source/Features/Characters/CharacterLevelModel.h"

#include <algorithm>
#include <ranges>

#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterXpPotionModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

int32_t CharacterLevelModel::CurrentXp() const {
  const auto owned = _character->PlayerItem();
  return owned ? owned->CurrentLevelExperience : 0;
}
int32_t CharacterLevelModel::OriginalLevel() const { return _character->Level(); }
float CharacterLevelModel::OriginalLevelXpProportion() const {
  return _character->Unlocked() ? GetXpProportion(CurrentXp(), OriginalLevel()) : 0;
}
std::string CharacterLevelModel::CurrentXpLabel() const {
  return _character->Unlocked() ? GetXpLabel(CurrentXp(), OriginalLevel()) : "";
}
bool CharacterLevelModel::IsCurrentLevelMax() const {
  return _character->Unlocked() && OriginalLevel() >= _character->CharacterMaxLevel();
}

float CharacterLevelModel::GetXpProportion(int32_t currentXp, int32_t level) const {
  const int32_t needed = _character->GetLevelMaxXp(level);
  return needed > 0 && level < _character->CharacterMaxLevel() ? float(currentXp) / float(needed) : 1;
}
std::string CharacterLevelModel::GetXpLabel(int32_t currentXp, int32_t level) const {
  const int32_t needed = _character->GetLevelMaxXp(level);
  if (needed <= 0 || level > _character->CharacterMaxLevel()) return "";
  return std::to_string(currentXp) + "/" + std::to_string(needed) + " " + Localized("xp");
}

// ---- What the player can afford

const CharacterLevelModel::Potions& CharacterLevelModel::AvailableXpPotions() {
  if (!_potions.empty()) return _potions;
  for (const auto& potion : The<GameItemFacade>()->GetGameItemsByType<GIPotion>()) {
    if (potion->ExperiencePoints() > 0) _potions.push_back(std::make_shared<CharacterXpPotionModel>(potion));
  }
  std::ranges::stable_sort(_potions, {}, &CharacterXpPotionModel::XpValue);
  return _potions;
}

static int32_t Gold() { return The<InventoryFacade>()->Currency.Gold; }

int32_t CharacterLevelModel::AffordableXp() {
  int64_t all = 0;
  for (const auto& potion : AvailableXpPotions()) all += int64_t(potion->InventoryAmount()) * potion->XpValue();
  const int32_t xp = int32_t(std::min<int64_t>(all, INT32_MAX / 2));  // leaves room to add a potion without overflow
  // Experience beyond the highest level costs nothing.
  return _character->GetCostForXpUpgrade(xp) <= Gold() ? xp : _character->GetMaxXpUpgradeWithGold(Gold(), xp);
}

CharacterLevelModel::Progress CharacterLevelModel::With(int32_t xp) const {
  Progress reached;
  reached.Level =
      _character->GetLevelFromExperienceAndStartingLevel(CurrentXp() + xp, OriginalLevel(), reached.Experience);
  return reached;
}
int32_t CharacterLevelModel::MaxLevelPossible() const {
  CharacterLevelModel all(_character);
  all.FetchPotionsForDesiredLevel(_character->CharacterMaxLevel(), false);
  return all.PreviewLevel();
}

int32_t CharacterLevelModel::CalculateNeededXp(int32_t targetLevel) const {
  int32_t needed = -CurrentXp();
  for (int32_t level = OriginalLevel(); level < targetLevel; ++level) {
    needed += std::max(0, _character->GetLevelMaxXp(level));
  }
  return needed;
}

// ---- A plan of potions

void CharacterLevelModel::ResetXpPotions() {
  for (const auto& potion : _potions) potion->AllocatedAmount = 0;
  _hasManualAllocations = false;
}

// False if a newer catalogue has removed the potion's experience since the potions were listed.
static bool GivesExperience(const std::shared_ptr<CharacterXpPotionModel>& potion) { return potion->XpValue() > 0; }

// First takes the strongest potions that stay below the needed experience, then the weakest ones that reach it. Finally
// it removes those that are no longer needed.
void CharacterLevelModel::Plan(int32_t needed, int32_t affordable) {
  ResetXpPotions();
  if (needed < 1) return;
  int32_t gained = 0;
  const auto allocate = [&gained](const std::shared_ptr<CharacterXpPotionModel>& potion, int32_t count) {
    count = std::clamp(count, -potion->AllocatedAmount, potion->Room());
    potion->AllocatedAmount += count;
    gained += count * potion->XpValue();
  };
  auto useful = _potions | std::views::filter(&GivesExperience);
  for (const auto& potion : useful | std::views::reverse) {
    allocate(potion, std::max(0, (std::min(affordable, needed - 1) - gained) / potion->XpValue()));
  }
  for (const auto& potion : useful) {
    const int32_t xp = potion->XpValue();
    allocate(potion, std::max(0, std::min((needed - gained + xp - 1) / xp, (affordable - gained) / xp)));
  }
  for (const auto& potion : useful | std::views::reverse) {
    allocate(potion, -std::max(0, (gained - needed) / potion->XpValue()));
  }
}

void CharacterLevelModel::FetchPotionsForDesiredLevel(int32_t targetLevel, bool floorLevel) {
  if (floorLevel && _hasManualAllocations) ++targetLevel;
  const int32_t affordable = AffordableXp();
  targetLevel = std::max(OriginalLevel(), std::min(targetLevel, With(affordable).Level));
  Plan(CalculateNeededXp(targetLevel), affordable);
  if (!floorLevel) return;
  for (int32_t lower = PreviewLevel() - 1; PreviewLevel() > targetLevel; --lower) {
    Plan(CalculateNeededXp(lower), affordable);  // no potions if `lower` is the current level
  }
}

bool CharacterLevelModel::CanAllocate(const CharacterXpPotionModel& potion) const {
  return _character->Unlocked() && potion.Room() > 0 && potion.XpValue() > 0 &&
         PreviewLevel() < _character->CharacterMaxLevel() &&
         _character->GetCostForXpUpgrade(PlannedXp() + potion.XpValue()) <= Gold();
}
void CharacterLevelModel::AllocateOne(CharacterXpPotionModel& potion) {
  if (!CanAllocate(potion)) return;
  ++potion.AllocatedAmount;
  _hasManualAllocations = true;
}

bool CharacterLevelModel::IsCovered() const {
  return LevelUpGoldCost() <= Gold() &&
         std::ranges::all_of(_potions, [](const auto& potion) { return potion->AvailableAmount() >= 0; });
}

std::vector<std::shared_ptr<GIPotion>> CharacterLevelModel::PlannedPotions() const {
  std::vector<std::shared_ptr<GIPotion>> potions;
  for (const auto& potion : _potions) {
    potions.insert(potions.end(), size_t(potion->AllocatedAmount), potion->GameItem);
  }
  return potions;
}

// ---- The result of the plan

int32_t CharacterLevelModel::PlannedXp() const {
  int32_t xp = 0;
  for (const auto& potion : _potions) xp += potion->AllocatedAmount * potion->XpValue();
  return xp;
}
int32_t CharacterLevelModel::PreviewLevel() const { return With(PlannedXp()).Level; }
float CharacterLevelModel::PreviewLevelXpProportion() const {
  const Progress reached = With(PlannedXp());
  return GetXpProportion(reached.Experience, reached.Level);
}
std::string CharacterLevelModel::PreviewXpLabel() const {
  const Progress reached = With(PlannedXp());
  return GetXpLabel(reached.Experience, reached.Level);
}
int32_t CharacterLevelModel::LevelUpGoldCost() const { return _character->GetCostForXpUpgrade(PlannedXp()); }

}  // namespace Quib
