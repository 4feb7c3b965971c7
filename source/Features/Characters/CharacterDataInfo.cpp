#include "source/Features/Characters/CharacterDataInfo.h"

#include <cmath>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterCollaborators.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/MaterialRequirementModel.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterConfig.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

CharacterDataInfo::CharacterDataInfo(std::shared_ptr<GICharacter> gameItem,
                                     std::shared_ptr<const CharacterCollaborators> collaborators)
    : GameItem(std::move(gameItem)),
      _collaborators(std::move(collaborators)),
      _ownedPromotionLevel(ActivePromotionLevel()),
      _oldOwnedPromotionLevel(_ownedPromotionLevel) {}

// ---- Progress

std::shared_ptr<PlayerItemCharacter> CharacterDataInfo::PlayerItem() const {
  return std::dynamic_pointer_cast<PlayerItemCharacter>(_collaborators->Inventory->GetItem(GameItem->Id()));
}
const std::string& CharacterDataInfo::GameItemId() const { return GameItem->Id(); }
int32_t CharacterDataInfo::Level() const {
  auto owned = PlayerItem();
  return owned ? owned->Level : 1;
}
int32_t CharacterDataInfo::Quality() const {
  auto owned = PlayerItem();
  return owned ? owned->Quality : 0;
}
int32_t CharacterDataInfo::Evolution() const {
  auto owned = PlayerItem();
  return owned ? owned->EvolutionLevel : 1;
}
int32_t CharacterDataInfo::MaxEvolution() const {
  return UpgradeRecipes.Evolution ? UpgradeRecipes.Evolution->MaxEvolution() : 1;
}
int32_t CharacterDataInfo::CharacterMaxLevel() const {
  auto config = _collaborators->GameItems->GetFirstOrDefaultItemByType<GICharacterConfig>();
  const int32_t maximum = std::max(config ? config->LevelCap() : 0, _collaborators->Inventory->PlayerExperience.Level);
  if (Curve().empty()) return maximum;
  int32_t level = Level();
  while (level < maximum && GetLevelMaxXp(level) > 0) ++level;
  return std::min(level, maximum);
}
bool CharacterDataInfo::IsUncollectableForPlayer() const {
  return GameItem->IsUncollectable() && !Unlocked() && Pieces() == 0;
}
bool CharacterDataInfo::IsSourceable() const {
  const auto since = GameItem->SourceableTimestamp();
  return since && *since < _collaborators->Time->ServerTime();
}
std::string CharacterDataInfo::GetFamilyName() const { return AssetFacade::GetCharacterFamily(GameItem->Name()); }

// ---- Pieces, rank

int32_t CharacterDataInfo::Pieces() const {
  return GICharPieces ? _collaborators->Inventory->GetItemQuantity(GICharPieces->Id()) : 0;
}
int32_t CharacterDataInfo::PiecesNeeded() const { return Unlocked() ? PiecesToUpgradeQuality() : PiecesToUnlock(); }

int32_t CharacterDataInfo::PiecesToUnlock() const {
  return GICharPieces && UpgradeRecipes.Unlock ? PiecesAmong(UpgradeRecipes.Unlock->Ingredients(), 0) : 0;
}
int32_t CharacterDataInfo::PiecesToUpgradeQuality() const {
  auto recipe = NextQuality();
  return recipe ? PiecesAmong(recipe->Ingredients(), -1) : -1;
}
int32_t CharacterDataInfo::PiecesAmong(std::span<const RecipeIngredient> ingredients, int32_t otherwise) const {
  auto pieces = std::ranges::find_if(ingredients, [this](const RecipeIngredient& ingredient) {
    return ingredient.ItemId.empty() || (GICharPieces && ingredient.ItemId == GICharPieces->Id());
  });
  return pieces == ingredients.end() ? otherwise : pieces->Amount;
}
std::shared_ptr<GIRecipeUpgradeCharacterQuality> CharacterDataInfo::NextQuality() const {
  auto owned = PlayerItem();
  auto next = std::ranges::find_if(UpgradeRecipes.Quality, [&](const auto& recipe) {
    return owned && recipe->StartingQuality() <= owned->Quality && owned->Quality < recipe->TargetQuality();
  });
  return next == UpgradeRecipes.Quality.end() ? nullptr : *next;
}

float CharacterDataInfo::GetRankUpPercentage() const {
  const int32_t needed = PiecesNeeded();
  if (needed <= 0) return needed < 0 ? -1.f : 1.f;
  return std::clamp(float(Pieces()) / float(needed), 0.f, 1.f);
}
bool CharacterDataInfo::CanUnlock() const { return !Unlocked() && GetUnlockRecipe() && Pieces() >= PiecesToUnlock(); }
bool CharacterDataInfo::HasEnoughPiecesToUpgrade() const {
  const int32_t needed = PiecesToUpgradeQuality();
  return needed >= 0 && Pieces() >= needed;
}
bool CharacterDataInfo::CanUpgradeQuality() const {
  return HasEnoughPiecesToUpgrade() && std::ranges::any_of(UpgradeRecipes.Quality, [this](const auto& recipe) {
           return AllIngredients(recipe->Ingredients());
         });
}
bool CharacterDataInfo::AllIngredients(std::span<const RecipeIngredient> ingredients) const {
  return std::ranges::all_of(ingredients, [this](const RecipeIngredient& needed) {
    return (needed.ItemId.empty() ? Pieces() : _collaborators->Inventory->GetItemQuantity(needed.ItemId)) >=
           needed.Amount;
  });
}
int32_t CharacterDataInfo::GoldToUpgradeQuality() const {
  auto recipe = NextQuality();
  if (!recipe) return -1;
  const std::string& goldId = _collaborators->Inventory->Currency.GoldId;
  auto gold = std::ranges::find(recipe->Ingredients(), goldId, &RecipeIngredient::ItemId);
  return gold == recipe->Ingredients().end() ? 0 : gold->Amount;
}

bool CharacterDataInfo::UpgradeQuality() {
  auto recipe = NextQuality();
  if (!recipe) return false;
  if (_collaborators->StoreLink->NeedLinkToStore(*recipe)) {
    _collaborators->StoreLink->LinkToStore(*recipe);
    return false;
  }
  return _collaborators->TuneUps->UpgradeCharacterQuality(GameItemId(), recipe->Id());
}

// ---- Evolution

const std::vector<Client::TGenericIngredient>& CharacterDataInfo::GetEvolutionIngredients(int32_t evoLevel) const {
  static const std::vector<Client::TGenericIngredient> nothing;
  if (!UpgradeRecipes.Evolution) return nothing;
  const auto& levels = UpgradeRecipes.Evolution->EvolutionIngredientsPerEvoLevel();
  auto level = levels.find(evoLevel);
  return level == levels.end() ? nothing : level->second;
}

std::vector<std::shared_ptr<MaterialRequirementModel>> CharacterDataInfo::GetEvolutionMaterialRequirementModels(
    int32_t evoLevel, const Engine::Ref<InventoryFacade>& inventoryFacade,
    const Engine::Ref<StoreLinkFacade>& storeLinkFacade, const Engine::Ref<GameItemFacade>& gameItemFacade) const {
  MaterialRequirementModel::Models requirements;
  for (const Client::TGenericIngredient& needed : GetEvolutionIngredients(evoLevel)) {
    requirements.push_back(std::make_shared<MaterialRequirementModel>(
        *this, needed.GenericItemReference, needed.GenericItemAmount, inventoryFacade, _collaborators->TuneUps,
        storeLinkFacade, *gameItemFacade));
  }
  return requirements;
}

bool CharacterDataInfo::CanEvolve() const {
  auto owned = PlayerItem();
  if (!owned || owned->EvolutionLevel >= MaxEvolution()) return false;
  return std::ranges::all_of(
      GetEvolutionIngredients(owned->EvolutionLevel + 1), [this](const Client::TGenericIngredient& needed) {
        auto generic = _collaborators->GameItems->GetGameItemById<GIGenericItem>(needed.GenericItemReference);
        auto held = generic ? _collaborators->Inventory->GetItem(generic->GetOverrideForItem(GameItem->Id())) : nullptr;
        return held && held->Quantity >= needed.GenericItemAmount;
      });
}

bool CharacterDataInfo::Evolve() {
  const auto& recipe = UpgradeRecipes.Evolution;
  if (!recipe || !_collaborators->TuneUps->UpgradeCharacterEvolution(GameItemId(), recipe->Id())) return false;
  Morvent::MessageRouter::RaiseMessage(
      OnBeginCharacterEvolutionMessage{.Character = shared_from_this(), .TargetLevel = Evolution() + 1});
  return true;
}

// ---- Experience

const std::vector<int32_t>& CharacterDataInfo::Curve() const {
  static const std::vector<int32_t> none;
  return Experience ? Experience->ExperiencePerLevel() : none;
}
int32_t CharacterDataInfo::GetLevelMaxXp(int32_t level) const {
  const auto& curve = Curve();
  return level >= 1 && size_t(level) < curve.size() ? curve[size_t(level)] : -1;
}

int32_t CharacterDataInfo::GetLevelFromExperienceAndStartingLevel(int32_t xp, int32_t level,
                                                                  int32_t& xpLeftOver) const {
  for (int32_t needed; (needed = GetLevelMaxXp(level)) > 0 && xp >= needed; ++level) xp -= needed;
  xpLeftOver = xp;
  return std::min(level, CharacterMaxLevel());
}

int32_t CharacterDataInfo::GetCharacterXpCap() const {
  int64_t all = 0;
  for (int32_t level = 1, last = CharacterMaxLevel(); level <= last; ++level) all += std::max(0, GetLevelMaxXp(level));
  return int32_t(std::min<int64_t>(all, INT32_MAX));
}

float CharacterDataInfo::ClampMultiplier(double multiplier) {
  return std::ceil(float(multiplier) * 100000.f) / 100000.f;
}

CharacterDataInfo::Costs CharacterDataInfo::ExperienceCosts() const {
  auto recipe = _collaborators->GameItems->GetFirstOrDefaultItemByType<GIRecipeConsumePotion>();
  const auto& curve = Curve();
  Costs costs;
  for (size_t level = 0; recipe && level < std::min(curve.size(), recipe->LevelMultipliers().size()); ++level) {
    costs.push_back({curve[level], ClampMultiplier(recipe->LevelMultipliers()[level])});
  }
  return costs;
}

// Rounds each level's cost on its own.
int32_t CharacterDataInfo::GetCostForXpUpgrade(int32_t totalXp, int32_t currentLevelXp, int32_t currentLevel,
                                               int32_t maxLevel, const Costs& costs) {
  int64_t gold = 0;
  for (; currentLevel < std::min(maxLevel, int32_t(costs.size())) && totalXp > 0; ++currentLevel) {
    const auto& [experience, multiplier] = costs[size_t(currentLevel)];
    const int32_t taken = std::min(totalXp, std::max(0, experience - currentLevelXp));
    gold += int64_t(multiplier * float(taken));
    totalXp -= taken;
    currentLevelXp = 0;
  }
  return int32_t(std::min<int64_t>(gold, INT32_MAX));
}
int32_t CharacterDataInfo::CurrentLevelExperience() const {
  auto owned = PlayerItem();
  return owned ? owned->CurrentLevelExperience : 0;
}
int32_t CharacterDataInfo::GetCostForXpUpgrade(int32_t totalXp) const {
  return GetCostForXpUpgrade(totalXp, CurrentLevelExperience(), Level(), CharacterMaxLevel(), ExperienceCosts());
}

int32_t CharacterDataInfo::GetMaxXpUpgradeWithGold(int32_t gold, int32_t maxXp) const {
  const Costs costs = ExperienceCosts();
  const int32_t gained = CurrentLevelExperience(), level = Level(), maxLevel = CharacterMaxLevel();
  // The cost never decreases with more experience, which allows a binary search.
  int32_t affordable = 0;
  for (int32_t tooMuch = std::min(GetCharacterXpCap(), std::max(0, maxXp)); affordable < tooMuch;) {
    const int32_t middle = tooMuch - (tooMuch - affordable) / 2;
    if (GetCostForXpUpgrade(middle, gained, level, maxLevel, costs) > gold) {
      tooMuch = middle - 1;
    } else {
      affordable = middle;
    }
  }
  return affordable;
}

bool CharacterDataInfo::UseXpPotions(const std::vector<std::shared_ptr<GIPotion>>& potions,
                                     Engine::Callback<void(bool isDone)> callback) {
  int32_t experience = 0;
  for (const auto& potion : potions) experience += potion->ExperiencePoints();
  if (_collaborators->Inventory->Currency.Gold < GetCostForXpUpgrade(experience)) {
    _collaborators->StoreLink->LinkToStore(EStoreElement::Gold, 0);
    return false;
  }
  auto recipe = _collaborators->GameItems->GetFirstOrDefaultItemByType<GIRecipeConsumePotion>();
  if (!recipe || !Unlocked()) return false;
  _collaborators->Inventory->ConsumePotions(GameItemId(), recipe->Id(), potions, std::move(callback));
  return true;
}

// ---- Stars, promotions

Battle::CharacterStarsData CharacterDataInfo::StarsOfRank(int32_t rank) const {
  return CharacterFacade::GetStars(rank, ActivePromotionLevel(), PromotionOwned());
}
Battle::CharacterStarsData CharacterDataInfo::Stars() const { return StarsOfRank(Quality()); }
Battle::CharacterStarsData CharacterDataInfo::GetStarsFromRarity() const {
  static constexpr std::array ranks{1, 2, 4, 7};  // Common to Legendary
  const auto rarity = size_t(GameItem->Rarity());
  return StarsOfRank(rarity < ranks.size() ? ranks[rarity] : 0);
}
int32_t CharacterDataInfo::ActivePromotionLevel() const {
  auto owned = PlayerItem();
  return owned ? owned->ActivatedPromotionLevel : 0;
}
int32_t CharacterDataInfo::PromotionOwned() const { return std::max(_ownedPromotionLevel, ActivePromotionLevel()); }
int32_t CharacterDataInfo::PromotionBuffing() const { return Stars().BuffingStars; }
int32_t CharacterDataInfo::AvailableBuffPromotionLevel() const {
  return Battle::RankStarFragmentsConfig::GetStarsByRank(Quality(), _ownedPromotionLevel).BuffingStars;
}
bool CharacterDataInfo::CanPromoteCharacter() const {
  return Unlocked() && PromotionBuffing() < AvailableBuffPromotionLevel();
}
bool CharacterDataInfo::IsPromotionReady() const { return _ownedPromotionLevel > ActivePromotionLevel(); }

void CharacterDataInfo::UpdateOwnedPromotionLevel(int32_t promotionLevel) {
  _ownedPromotionLevel = std::max(promotionLevel, ActivePromotionLevel());
}
void CharacterDataInfo::ActivatePromotion() {
  if (auto owned = PlayerItem()) owned->ActivatedPromotionLevel = _ownedPromotionLevel;
  UpdateOldOwnedPromotionLevel();
}
void CharacterDataInfo::UpdateOldOwnedPromotionLevel() { _oldOwnedPromotionLevel = PromotionOwned(); }

ECharacterPromotionAcquisitionState CharacterDataInfo::GetAcquisitionState(int32_t dropLevel) const {
  using State = ECharacterPromotionAcquisitionState;
  const int32_t before = std::max(PromotionBuffing(), _oldOwnedPromotionLevel);
  if (before == 0) return State::NEW;
  return before < dropLevel ? State::UPGRADE : State::DUPLICATE;
}
int32_t CharacterDataInfo::GetConvertedLevel(ECharacterPromotionAcquisitionState acquisitionState,
                                             int32_t dropLevel) const {
  switch (acquisitionState) {
    case ECharacterPromotionAcquisitionState::UPGRADE:
      return _oldOwnedPromotionLevel;
    case ECharacterPromotionAcquisitionState::DUPLICATE:
      return dropLevel;
    case ECharacterPromotionAcquisitionState::NEW:
      break;
  }
  return 0;
}

// ---- Strength

void CharacterDataInfo::ApplyBoosts(GICharacterAttributeData& attributes) const {
  auto boosts = _collaborators->StatBoosts ? _collaborators->StatBoosts->GetPlayerInfo() : nullptr;
  attributes.ApplyAllBoosts(boosts ? boosts->GetCharacterBoosts(GameItem->Id()) : Battle::StatBoosts(),
                            _collaborators->Gadgets
                                ? _collaborators->Gadgets->GetTotalGadgetBoostsByCharacter(GameItem->Id())
                                : Battle::StatBoosts());
}

std::shared_ptr<PlayerCharacterAttributeData> CharacterDataInfo::GetPlayerAttributes() {
  auto owned = PlayerItem();
  if (!owned) return nullptr;
  if (!_attributes || _attributes->PlayerItem != owned) {
    _attributes = std::make_shared<PlayerCharacterAttributeData>(owned);
  }
  ApplyBoosts(*_attributes);
  _attributes->SetPromotionOwned(_ownedPromotionLevel);
  return _attributes;
}

std::shared_ptr<GICharacterAttributeData> CharacterDataInfo::GetAttributes() {
  if (auto owned = GetPlayerAttributes()) return owned;
  return CreateCharacterAttributeData(1, 0, 1, 0, _ownedPromotionLevel);
}

std::shared_ptr<GICharacterAttributeData> CharacterDataInfo::CreateCharacterAttributeData(
    int32_t level, int32_t quality, int32_t evolution, int32_t activePromotionLevel,
    int32_t ownedPromotionLevel) const {
  auto attributes = std::make_shared<GICharacterAttributeData>(
      GameItem, CharacterProgress{level, quality, evolution, activePromotionLevel, ownedPromotionLevel});
  ApplyBoosts(*attributes);
  return attributes;
}

}  // namespace Quib
