#include "source/Features/Characters/CharacterFacade.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/item_references.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/CharacterCityBuilderBehavior.h"
#include "source/Features/Characters/CharacterCollaborators.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterPromotionAvailableCommand.h"
#include "source/Features/Characters/EvolutionModel.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/StatBoosts/StatBoostServiceOnline.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterConfig.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Catalogue/Models/GIGenericItem.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<CharacterFacade> _entry(10);

CharacterFacade::CharacterFacade(Engine::Ref<GameItemFacade> gameItemFacade,
                                 Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<TuneUpsFacade> tuneUpsFacade,
                                 Engine::Ref<StoreLinkFacade> storeLinkFacade, Engine::Ref<AssetFacade> assetFacade,
                                 Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                                 Engine::Ref<StatBoostServiceOnline> statBoostService,
                                 Engine::Ref<GadgetService> gadgetService)
    : _collaborators(std::make_shared<const CharacterCollaborators>(
          CharacterCollaborators{gameItemFacade, inventoryFacade, tuneUpsFacade, storeLinkFacade, assetFacade,
                                 globalTimeFacade, statBoostService, gadgetService})) {
  ReadCatalogue();
  gameItemFacade->AddListModelsReceivedListener(Engine::Bind<&CharacterFacade::ReadCatalogue>(this));
  MessageRouter::AddListener<NewCharacterUnlockedMessage>(Engine::Bind<&CharacterFacade::HandleNewCharacter>(this));
  if (!gadgetService) return;
  gadgetService->OnGadgetEquipped.Add(Engine::Bind<&CharacterFacade::RefreshGadgetBoosts>(this));
  gadgetService->OnGadgetUnequipped.Add(Engine::Bind<&CharacterFacade::RefreshGadgetBoosts>(this));
}

CharacterFacade::~CharacterFacade() {
  for (const auto& [characterId, behaviour] : _behaviours) {
    if (behaviour.Handle) behaviour.Handle->Unload();
  }
}

// ---- The records

template <class T>
static std::shared_ptr<T> Find(const std::unordered_map<std::string, std::shared_ptr<T>>& all, const std::string& id) {
  auto found = all.find(id);
  return found == all.end() ? nullptr : found->second;
}

// Reads the recipes for unlocking the characters, for their ranks and for their evolutions.
static void ReadRecipes(const GameItemFacade& catalogue, const CharacterFacade& characters) {
  const auto forEachCharacterOf = [&characters](const GIRecipe& recipe, auto give) {
    for (int32_t hash : recipe.ApplicableToHash()) {
      if (auto character = characters.GetCharacterByHashId(hash)) give(character->UpgradeRecipes);
    }
  };
  for (const auto& recipe : catalogue.GetGameItemsByType<GIRecipeUnlockCharacter>()) {
    forEachCharacterOf(*recipe, [&](auto& recipes) {
      if (!recipes.Unlock) recipes.Unlock = recipe;
    });
  }
  auto qualities = catalogue.GetGameItemsByType<GIRecipeUpgradeCharacterQuality>();
  std::ranges::stable_sort(qualities, {}, &GIRecipeUpgradeCharacterQuality::TargetQuality);
  for (const auto& recipe : qualities) {
    forEachCharacterOf(*recipe, [&](auto& recipes) { recipes.Quality.push_back(recipe); });
  }
  for (const auto& recipe : catalogue.GetGameItemsByType<GIRecipeCharacterEvolution>()) {
    forEachCharacterOf(*recipe, [&](auto& recipes) {
      if (!recipes.Evolution) recipes.Evolution = recipe;
    });
  }
}

// Known characters keep their objects, because other code holds references to them.
void CharacterFacade::ReadCatalogue() {
  const GameItemFacade& catalogue = *_collaborators->GameItems;
  _characters.clear();
  for (const auto& gameItem : catalogue.GetGameItemsByType<GICharacter>()) {
    Character& character = _charactersById[gameItem->Id()];
    if (!character) character = std::make_shared<CharacterDataInfo>(gameItem, _collaborators);
    _charactersByHash[gameItem->HashId()] = character;
    _characters.push_back(character);

    character->GICharPieces = nullptr;
    character->UpgradeRecipes = {};
    character->Experience = catalogue.GetGameItemById<GIExperience>(gameItem->ExperienceCurveReference());
    const auto& regions = gameItem->RelatedRegionList();
    character->RegionData = regions.empty() ? nullptr : catalogue.GetGameItemById<GIRegion>(regions.front());
  }
  for (const auto& piece : catalogue.GetGameItemsByType<GICharacterPiece>()) {
    if (auto character = Find(_charactersById, piece->CharacterId())) character->GICharPieces = piece;
  }
  ReadRecipes(catalogue, *this);
  OnCatalogueRead.Raise();
}

void CharacterFacade::HandleNewCharacter(const NewCharacterUnlockedMessage& message) {
  if (Character character = GetCharacterByGameItemId(message.NewItem->ItemId)) OnCharacterUnlocked.Raise(character);
}

// ---- Looking up

CharacterFacade::Character CharacterFacade::GetCharacterByGameItemId(const std::string& itemId) const {
  return Find(_charactersById, itemId);
}
CharacterFacade::Character CharacterFacade::GetCharacterByCharPieceId(const std::string& itemId) const {
  auto piece = _collaborators->GameItems->GetGameItemById<GICharacterPiece>(itemId);
  return piece ? GetCharacterByGameItemId(piece->CharacterId()) : nullptr;
}
CharacterFacade::Character CharacterFacade::GetCharacterByName(std::string_view name) const {
  auto gameItem = _collaborators->GameItems->GetGameItemByName<GICharacter>(name, GameItemType::Character);
  return gameItem ? GetCharacterByGameItemId(gameItem->Id()) : nullptr;
}
CharacterFacade::Character CharacterFacade::GetCharacterByPlayerItemId(std::string_view playerItemId) const {
  auto item = _collaborators->Inventory->GetItemByPlayerItemId(playerItemId);
  return item ? GetCharacterByGameItemId(item->ItemId) : nullptr;
}
CharacterFacade::Character CharacterFacade::GetCharacterByHashId(int32_t characterHashId) const {
  auto found = _charactersByHash.find(characterHashId);
  return found == _charactersByHash.end() ? nullptr : found->second;
}
bool CharacterFacade::TryGetCharacterByName(std::string_view name, Character& character) const {
  character = GetCharacterByName(name);
  if (!character) QuibDebug::LogError("Could not find character by name = '" + std::string(name) + "'");
  return character != nullptr;
}
bool CharacterFacade::IsCharacterUnlocked(const std::string& itemId) const {
  Character character = GetCharacterByGameItemId(itemId);
  return character && character->Unlocked();
}
bool CharacterFacade::HasUnlockedAnyOfTheseCharacters(const Ids& itemIds) const {
  return std::ranges::any_of(itemIds, [this](const std::string& id) { return IsCharacterUnlocked(id); });
}

// ---- Lists

CharacterFacade::Characters CharacterFacade::GetCharactersByGameItemId(const Ids& itemIds) const {
  Characters characters;
  GetCharactersByGameItemIdNonAlloc(itemIds, characters, true);
  return characters;
}
void CharacterFacade::GetCharactersByGameItemIdNonAlloc(const Ids& itemIds, Characters& characters,
                                                        bool getUncollectables) const {
  for (const std::string& id : itemIds) {
    Character character = GetCharacterByGameItemId(id);
    if (character && (getUncollectables || !character->IsUncollectableForPlayer())) characters.push_back(character);
  }
}
CharacterFacade::Characters CharacterFacade::GetCharactersArrayByGameItemId(const Ids& itemIds) const {
  Characters characters;
  for (const std::string& id : itemIds) {
    Character character = GetCharacterByGameItemId(id);
    characters.push_back(character && !character->IsUncollectableForPlayer() ? character : nullptr);
  }
  return characters;
}
void CharacterFacade::GetAllCharactersListNonAlloc(Characters& characters) const {
  std::ranges::copy_if(_characters, std::back_inserter(characters),
                       [](const Character& character) { return !character->IsUncollectableForPlayer(); });
}
CharacterFacade::Characters CharacterFacade::GetUnlockedCharactersList() const {
  Characters characters;
  GetUnlockedCharactersListNonAlloc(characters);
  return characters;
}
int32_t CharacterFacade::GetUnlockedCharactersListNonAlloc(Characters& result) const {
  const size_t before = result.size();
  std::ranges::copy_if(_characters, std::back_inserter(result), &CharacterDataInfo::Unlocked);
  return int32_t(result.size() - before);
}
void CharacterFacade::GetUnlockedCharactersListAsRestrictedNonAlloc(
    std::vector<std::shared_ptr<Battle::IRestrictedCharacter>>& result) const {
  std::ranges::copy_if(_characters, std::back_inserter(result), &CharacterDataInfo::Unlocked);
}
void CharacterFacade::GetCharactersByRegionId(std::string_view regionId, Characters& characters) const {
  std::ranges::copy_if(_characters, std::back_inserter(characters), [&](const Character& character) {
    return character->RegionData && character->RegionData->Id() == regionId;
  });
}
CharacterFacade::Characters CharacterFacade::FindRelatedCharacters(const GIModel& item) const {
  Characters characters;
  if (item.Type() == GameItemType::Currency) return characters;
  for (const Character& character : GetUnlockedCharactersList()) {
    const auto& needed = character->GetEvolutionIngredients(character->Evolution() + 1);
    const bool needsIt = std::ranges::any_of(needed, [&](const Client::TGenericIngredient& ingredient) {
      const auto generic = _collaborators->GameItems->GetGameItemById<GIGenericItem>(ingredient.GenericItemReference);
      return generic && generic->GetOverrideForItem(character->GameItemId()) == item.Id();
    });
    if (needsIt) characters.push_back(character);
  }
  std::ranges::stable_sort(characters, std::greater(),
                           [](const Character& character) { return character->GetAttributes()->Power(); });
  return characters;
}

// ---- Portrait, stars, texts

Indexed2DValue CharacterFacade::GetTazoIndex(const CharacterDataInfo& character, int32_t defaultEvolution) const {
  return GetTazoIndex(character.GameItem->Rarity(), character.Unlocked() ? character.Evolution() : defaultEvolution);
}
Indexed2DValue CharacterFacade::GetTazoIndex(const GICharacterAttributeData& character) const {
  return {character.Rarity(), character.Evolution()};
}
Indexed2DValue CharacterFacade::GetTazoIndex(ECharacterRarity rarity, int32_t evolution) const {
  return {int32_t(rarity), evolution};
}
Indexed2DValue CharacterFacade::GetTazoIndexByCharacterId(const std::string& characterId,
                                                          int32_t defaultEvolution) const {
  Character character = GetCharacterByGameItemId(characterId);
  return character ? GetTazoIndex(*character, defaultEvolution) : Indexed2DValue();
}
Indexed2DValue CharacterFacade::GetTazoIndexByCharacterPieceId(const std::string& characterPieceId,
                                                               int32_t defaultEvolution) const {
  Character character = GetCharacterByCharPieceId(characterPieceId);
  return character ? GetTazoIndex(*character, defaultEvolution) : Indexed2DValue();
}

std::shared_ptr<GICharacterConfig> CharacterFacade::GetCharacterConfig() const {
  return _collaborators->GameItems->GetFirstOrDefaultItemByType<GICharacterConfig>();
}
int32_t CharacterFacade::GetMaxQuality() const {
  auto config = GetCharacterConfig();
  return config && config->MaximumQuality() > 0 ? config->MaximumQuality() : 29;
}
Battle::CharacterStarsData CharacterFacade::GetStars(int32_t rank, int32_t activePromotion, int32_t promotionOwned) {
  Battle::CharacterStarsData stars = Battle::RankStarFragmentsConfig::GetStarsByRank(rank, activePromotion);
  stars.OwnedStars = promotionOwned;
  return stars;
}

// The name of an archetype depends on the character's rarity.
std::string CharacterFacade::GetCharacterTags(const Battle::CharacterData& data, const CharacterDataInfo& info,
                                              LocalizationService& locale) {
  const std::string rarity = Engine::ToLower(Engine::EnumName(info.GameItem->Rarity())) + "_";
  std::string tags;
  for (const std::string& tag : data.StatsScreenTags) {
    if (!tags.empty()) tags += ", ";
    tags += locale.Localize(tag.starts_with("tag_archetype") ? rarity + tag : tag);
  }
  return tags;
}

std::string CharacterFacade::GetBasicAttackSkillId(const Battle::CharacterData& character,
                                                   Battle::IVadovSkillDataProvider& skills,
                                                   const CharacterDataInfo& info) const {
  std::vector<std::string_view> ids;
  character.GetSkillsAtEvolution(info.Evolution(), skills, ids);
  auto basic = std::ranges::find_if(ids, [&](std::string_view id) {
    const auto& skill = skills.GetSkill(id);
    return skill && skill->SkillType == Battle::ESkillType::Active;
  });
  return basic == ids.end() ? "" : std::string(*basic);
}

void CharacterFacade::GetEvolutionProgress(const std::string& characterId,
                                           Engine::Callback<void(const Evolutions&)> callback) {
  Morvent::EventProxy::StopCoroutine(_evolutionProgressRoutine);
  _evolutionProgressRoutine =
      Morvent::EventProxy::StartCoroutine(ListEvolutions(GetCharacterByGameItemId(characterId), std::move(callback)));
}

// Creates one evolution per frame, because each may read a file. The next evolution is always listed: otherwise the
// player couldn't get past one that unlocks nothing.
Engine::Routine CharacterFacade::ListEvolutions(Character character,
                                                Engine::Callback<void(const Evolutions&)> callback) {
  co_await Engine::NextFrame();
  const auto provider = VadovDataProviderFactory::GetFactory();
  if (!character || !provider) co_return callback({});
  const auto battleData = provider->GetCharacterDataProvider()->GetCharacterData(character->GameItemId());
  Evolutions evolutions;
  for (int32_t level = character->Evolution() + 1; battleData && level <= character->MaxEvolution(); ++level) {
    auto& skills = *provider->GetSkillDataProvider();
    auto evolution = std::make_shared<EvolutionModel>(
        character, level, *battleData, skills, *_collaborators->TuneUps, _collaborators->Inventory,
        _collaborators->StoreLink, _collaborators->GameItems, GetBasicAttackSkillId(*battleData, skills, *character));
    if (evolution->HasAnyUnlock() || evolution->IsNextEvolution()) evolutions.push_back(std::move(evolution));
    co_await Engine::NextFrame();
  }
  callback(evolutions);
}

// ---- Promotions

void CharacterFacade::UpdateOwnedCharacterPromotions(const std::map<std::string, int32_t>& promotions) {
  bool isAnyNew = false;
  for (const auto& [characterId, level] : promotions) {
    Character character = GetCharacterByGameItemId(characterId);
    if (!character) continue;
    isAnyNew |= character->Unlocked() && level > character->PromotionOwned();
    character->UpdateOwnedPromotionLevel(level);
  }
  if (!isAnyNew) return;
  OnPromotionManualUpdateReady.Raise();
  EnqueuePromotionAvailablePopup();
}

void CharacterFacade::EnqueuePromotionAvailablePopup() {
  auto queue = The<QueueService>();
  if (!queue->QueueContainsCommand<CharacterPromotionAvailableCommand>()) {
    queue->Enqueue(std::make_shared<CharacterPromotionAvailableCommand>());
  }
}

ECharacterPromotionAcquisitionState CharacterFacade::GetAcquisitionState(const std::string& itemId,
                                                                         int32_t dropLevel) const {
  Character character = GetCharacterByGameItemId(itemId);
  return character ? character->GetAcquisitionState(dropLevel) : ECharacterPromotionAcquisitionState::NEW;
}
int32_t CharacterFacade::GetConvertedLevel(const std::string& itemId,
                                           ECharacterPromotionAcquisitionState acquisitionState,
                                           int32_t dropLevel) const {
  Character character = GetCharacterByGameItemId(itemId);
  return character ? character->GetConvertedLevel(acquisitionState, dropLevel) : 0;
}
void CharacterFacade::UpdateOldOwnedPromotionLevel(const std::string& itemId) {
  if (Character character = GetCharacterByGameItemId(itemId)) character->UpdateOldOwnedPromotionLevel();
}
void CharacterFacade::UpdateOldOwnedPromotionLevels() {
  for (const Character& character : _characters) character->UpdateOldOwnedPromotionLevel();
}

// ---- Strength

std::shared_ptr<PlayerCharacterAttributeData> CharacterFacade::UpdatePlayerCharacterAttributes(
    const std::string& playerItemId) {
  Character character = GetCharacterByPlayerItemId(playerItemId);
  return character ? character->GetPlayerAttributes() : nullptr;
}
void CharacterFacade::RefreshGadgetBoosts(int32_t, const std::string& characterId,
                                          const std::shared_ptr<PlayerItemGadget>&) {
  if (Character character = GetCharacterByGameItemId(characterId)) character->GetPlayerAttributes();
}

// ---- Behaviour at home

void CharacterFacade::GetCharacterConfig(const std::string& characterName, const std::string& characterId,
                                         const Engine::Any& context, ConfigCallback callback) {
  Behaviour& behaviour = _behaviours[characterId];
  behaviour.Waiting.emplace_back(context, std::move(callback));
  if (!behaviour.Handle) {
    const std::string path =
        AssetBundlePaths::AssetsLocalPath + (CharacterCityBuilderBehavior::Path + ("/" + characterName) + ".asset");
    behaviour.Handle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
        path, Engine::Bind(this, [this, characterId](const AssetHandleRef&) { CallConfigCallbacks(characterId); }));
  } else if (behaviour.Handle->Asset()) {
    CallConfigCallbacks(characterId);
  }
}

// A file that has failed to load is requested again by the next call.
void CharacterFacade::CallConfigCallbacks(const std::string& characterId) {
  Behaviour& behaviour = _behaviours[characterId];
  const auto config = behaviour.Handle->Asset().As<CharacterCityBuilderBehavior>();
  const auto waiting = std::exchange(behaviour.Waiting, {});
  if (!config) _behaviours.erase(characterId);
  for (const auto& [context, callback] : waiting) callback(config, context);
}

float CharacterFacade::GetCharacterWalkSpeed(const Engine::Ref<CharacterCityBuilderBehavior>& config) const {
  return config ? config->CharacterBehavior()._walkSpeed : 1;
}

}  // namespace Quib
