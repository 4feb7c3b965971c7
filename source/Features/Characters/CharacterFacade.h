#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Battle {
class CharacterData;
struct IRestrictedCharacter;
struct IVadovSkillDataProvider;
}  // namespace Battle
class AssetFacade;
class CharacterCityBuilderBehavior;
class CharacterDataInfo;
class EvolutionModel;
class GadgetService;
class GameItemFacade;
class GICharacterAttributeData;
class GICharacterConfig;
class GIModel;
class GlobalTimeFacade;
class InventoryFacade;
class LocalizationService;
class PlayerCharacterAttributeData;
class PlayerItemGadget;
class StatBoostServiceOnline;
class StoreLinkFacade;
class TuneUpsFacade;
struct CharacterCollaborators;
struct IAssetHandle;
struct NewCharacterUnlockedMessage;
enum class ECharacterPromotionAcquisitionState : int32_t;

// All characters of the game, owned or not. There is one CharacterDataInfo for each, shared by all callers.
class CharacterFacade : public Engine::Object {
 public:
  using Character = std::shared_ptr<CharacterDataInfo>;
  using Characters = std::vector<Character>;
  using Ids = std::vector<std::string>;

  CharacterFacade(Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                  Engine::Ref<TuneUpsFacade> tuneUpsFacade, Engine::Ref<StoreLinkFacade> storeLinkFacade,
                  Engine::Ref<AssetFacade> assetFacade, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                  Engine::Ref<StatBoostServiceOnline> statBoostService, Engine::Ref<GadgetService> gadgetService);
  ~CharacterFacade() override;

  // ---- Looking up; null: there is no such character

  Character GetCharacterByGameItemId(const std::string& itemId) const;
  Character GetCharacterByCharPieceId(const std::string& itemId) const;
  Character GetCharacterByName(std::string_view name) const;
  Character GetCharacterByPlayerItemId(std::string_view playerItemId) const;
  Character GetCharacterByHashId(int32_t characterHashId) const;
  bool TryGetCharacterByName(std::string_view name, Character& character) const;  // logs a missing character
  bool IsCharacterUnlocked(const std::string& itemId) const;
  bool HasUnlockedAnyOfTheseCharacters(const Ids& itemIds) const;

  // Lists leave out characters that the player can't get, unless a comment says otherwise. Those that fill a list add
  // to it.
  Characters GetCharactersByGameItemId(const Ids& itemIds) const;  // includes characters that the player can't get
  void GetCharactersByGameItemIdNonAlloc(const Ids& itemIds, Characters& characters, bool getUncollectables) const;
  Characters GetCharactersArrayByGameItemId(const Ids& itemIds) const;  // as many as ids; null: left out
  const Characters& GetCharactersList() const { return _characters; }   // includes all characters
  void GetAllCharactersListNonAlloc(Characters& characters) const;
  Characters GetUnlockedCharactersList() const;
  int32_t GetUnlockedCharactersListNonAlloc(Characters& result) const;  // returns how many were added
  void GetUnlockedCharactersListAsRestrictedNonAlloc(
      std::vector<std::shared_ptr<Battle::IRestrictedCharacter>>& result) const;
  // Includes characters that the player can't get.
  void GetCharactersByRegionId(std::string_view regionId, Characters& characters) const;
  // The characters who need the item for their next evolution, the strongest first.
  Characters FindRelatedCharacters(const GIModel& item) const;

  // ---- Portrait, stars, texts

  Indexed2DValue GetTazoIndex(const CharacterDataInfo& character, int32_t defaultEvolution) const;
  Indexed2DValue GetTazoIndex(const GICharacterAttributeData& character) const;
  Indexed2DValue GetTazoIndex(ECharacterRarity rarity, int32_t evolution) const;
  Indexed2DValue GetTazoIndexByCharacterId(const std::string& characterId, int32_t defaultEvolution) const;
  Indexed2DValue GetTazoIndexByCharacterPieceId(const std::string& characterPieceId, int32_t defaultEvolution) const;
  std::shared_ptr<GICharacterConfig> GetCharacterConfig() const;
  int32_t GetMaxQuality() const;
  static Battle::CharacterStarsData GetStars(int32_t rank, int32_t activePromotion, int32_t promotionOwned);
  static std::string GetCharacterTags(const Battle::CharacterData& data, const CharacterDataInfo& info,
                                      LocalizationService& locale);
  std::string GetBasicAttackSkillId(const Battle::CharacterData& character, Battle::IVadovSkillDataProvider& skills,
                                    const CharacterDataInfo& info) const;
  // Gets the next evolution, and those later ones that unlock something. Calls back after some frames; a new call
  // cancels the previous one.
  using Evolutions = std::vector<std::shared_ptr<EvolutionModel>>;
  void GetEvolutionProgress(const std::string& characterId, Engine::Callback<void(const Evolutions&)> callback);

  // ---- Promotions

  void UpdateOwnedCharacterPromotions(const std::map<std::string, int32_t>& promotions);  // levels by character id
  void EnqueuePromotionAvailablePopup();
  ECharacterPromotionAcquisitionState GetAcquisitionState(const std::string& itemId, int32_t dropLevel) const;
  int32_t GetConvertedLevel(const std::string& itemId, ECharacterPromotionAcquisitionState acquisitionState,
                            int32_t dropLevel) const;
  void UpdateOldOwnedPromotionLevel(const std::string& itemId);
  void UpdateOldOwnedPromotionLevels();

  // ---- Strength, home

  std::shared_ptr<PlayerCharacterAttributeData> UpdatePlayerCharacterAttributes(const std::string& playerItemId);
  using ConfigCallback =
      Engine::Callback<void(const Engine::Ref<CharacterCityBuilderBehavior>& config, const Engine::Any& context)>;
  void GetCharacterConfig(const std::string& characterName, const std::string& characterId, const Engine::Any& context,
                          ConfigCallback callback);  // the character's behaviour at home; null: there is none
  float GetCharacterWalkSpeed(const Engine::Ref<CharacterCityBuilderBehavior>& config) const;

  Engine::Event<const Character&> OnCharacterUnlocked;  // also when an owned character's record was replaced
  Engine::Event<> OnCatalogueRead;                      // there may be new characters
  Engine::Event<> OnPromotionManualUpdateReady;  // the player owns a higher promotion than a character's active one

 private:
  struct Behaviour {  // a file that is loaded or loading
    std::shared_ptr<IAssetHandle> Handle;
    std::vector<std::pair<Engine::Any, ConfigCallback>> Waiting;
  };
  void ReadCatalogue();
  void HandleNewCharacter(const NewCharacterUnlockedMessage& message);
  void RefreshGadgetBoosts(int32_t slotIndex, const std::string& characterId,
                           const std::shared_ptr<PlayerItemGadget>& gadget);
  void CallConfigCallbacks(const std::string& characterId);
  Engine::Routine ListEvolutions(Character character, Engine::Callback<void(const Evolutions&)> callback);

  std::shared_ptr<const CharacterCollaborators> _collaborators;
  Characters _characters;  // in the catalogue's order
  std::unordered_map<std::string, Character> _charactersById;
  std::unordered_map<int32_t, Character> _charactersByHash;
  std::unordered_map<std::string, Behaviour> _behaviours;  // by character id
  Engine::RoutineHandle _evolutionProgressRoutine;
};

}  // namespace Quib
