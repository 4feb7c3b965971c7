#include "source/Features/Characters/CharacterFacade.h"

#include "engine/core/Error.h"
#include "source/Features/Characters/CharacterDataInfo.h"

namespace Quib {

CharacterFacade::CharacterFacade(Engine::Ref<GameItemFacade>, Engine::Ref<ResourceSearchFacade>,
                                 Engine::Ref<InventoryFacade>, Engine::Ref<TuneUpsFacade>, Engine::Ref<StoreLinkFacade>,
                                 Engine::Ref<AssetFacade>, Engine::Ref<GlobalTimeFacade>,
                                 Engine::Ref<StatBoostServiceOnline>, Engine::Ref<LocalizationService>) {}

CharacterFacade::Character CharacterFacade::GetCharacterByGameItemId(const std::string&) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterByGameItemId");
}
CharacterFacade::Character CharacterFacade::GetCharacterByCharPieceId(const std::string&) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterByCharPieceId");
}
CharacterFacade::Character CharacterFacade::GetCharacterByName(std::string_view) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterByName");
}
CharacterFacade::Character CharacterFacade::GetCharacterByPlayerItemId(std::string_view) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterByPlayerItemId");
}
CharacterFacade::Character CharacterFacade::GetCharacterByHashId(int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterByHashId");
}
bool CharacterFacade::TryGetCharacterByName(std::string_view, Character&) const {
  Engine::NotBuilt("CharacterFacade::TryGetCharacterByName");
}
bool CharacterFacade::IsCharacterUnlocked(const std::string&) const {
  Engine::NotBuilt("CharacterFacade::IsCharacterUnlocked");
}
bool CharacterFacade::HasUnlockedAnyOfTheseCharacters(const Ids&) const {
  Engine::NotBuilt("CharacterFacade::HasUnlockedAnyOfTheseCharacters");
}
CharacterFacade::Characters CharacterFacade::GetCharactersByGameItemId(const Ids&) const {
  Engine::NotBuilt("CharacterFacade::GetCharactersByGameItemId");
}
void CharacterFacade::GetCharactersByGameItemIdNonAlloc(const Ids&, Characters&, bool) const {
  Engine::NotBuilt("CharacterFacade::GetCharactersByGameItemIdNonAlloc");
}
CharacterFacade::Characters CharacterFacade::GetCharactersArrayByGameItemId(const Ids&) const {
  Engine::NotBuilt("CharacterFacade::GetCharactersArrayByGameItemId");
}
CharacterFacade::Characters CharacterFacade::GetCharactersList() const {
  Engine::NotBuilt("CharacterFacade::GetCharactersList");
}
void CharacterFacade::GetAllCharactersListNonAlloc(Characters&) const {
  Engine::NotBuilt("CharacterFacade::GetAllCharactersListNonAlloc");
}
CharacterFacade::Characters CharacterFacade::GetUnlockedCharactersList() const {
  Engine::NotBuilt("CharacterFacade::GetUnlockedCharactersList");
}
int32_t CharacterFacade::GetUnlockedCharactersListNonAlloc(Characters&) const {
  Engine::NotBuilt("CharacterFacade::GetUnlockedCharactersListNonAlloc");
}
void CharacterFacade::GetUnlockedCharactersListAsRestrictedNonAlloc(
    std::vector<std::shared_ptr<Battle::IRestrictedCharacter>>&) const {
  Engine::NotBuilt("CharacterFacade::GetUnlockedCharactersListAsRestrictedNonAlloc");
}
void CharacterFacade::GetCharactersByRegionId(std::string_view, Characters&) const {
  Engine::NotBuilt("CharacterFacade::GetCharactersByRegionId");
}
Indexed2DValue CharacterFacade::GetTazoIndex(const CharacterDataInfo&, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetTazoIndex");
}
Indexed2DValue CharacterFacade::GetTazoIndex(const GICharacterAttributeData&) const {
  Engine::NotBuilt("CharacterFacade::GetTazoIndex");
}
Indexed2DValue CharacterFacade::GetTazoIndex(ECharacterRarity, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetTazoIndex");
}
Indexed2DValue CharacterFacade::GetTazoIndexByCharacterId(const std::string&, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetTazoIndexByCharacterId");
}
Indexed2DValue CharacterFacade::GetTazoIndexByCharacterPieceId(const std::string&, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetTazoIndexByCharacterPieceId");
}
std::shared_ptr<GICharacterConfig> CharacterFacade::GetCharacterConfig() const {
  Engine::NotBuilt("CharacterFacade::GetCharacterConfig");
}
int32_t CharacterFacade::GetMaxQuality() const { Engine::NotBuilt("CharacterFacade::GetMaxQuality"); }
Battle::CharacterStarsData CharacterFacade::GetStars(int32_t, int32_t, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetStars");
}
std::string CharacterFacade::GetCharacterTags(const Battle::CharacterData&, const CharacterDataInfo&,
                                              LocalizationService&) {
  Engine::NotBuilt("CharacterFacade::GetCharacterTags");
}
std::string CharacterFacade::GetBasicAttackSkillId(const Battle::CharacterData&, Battle::IVadovSkillDataProvider&,
                                                   const CharacterDataInfo&) const {
  Engine::NotBuilt("CharacterFacade::GetBasicAttackSkillId");
}
void CharacterFacade::GetEvolutionProgress(
    const std::string&, Engine::Callback<void(const std::vector<std::shared_ptr<EvolutionModel>>&)>) {
  Engine::NotBuilt("CharacterFacade::GetEvolutionProgress");
}
void CharacterFacade::UpdateOwnedCharacterPromotions(const std::map<std::string, int32_t>&) {
  Engine::NotBuilt("CharacterFacade::UpdateOwnedCharacterPromotions");
}
void CharacterFacade::EnqueuePromotionAvailablePopup() {
  Engine::NotBuilt("CharacterFacade::EnqueuePromotionAvailablePopup");
}
ECharacterPromotionAcquisitionState CharacterFacade::GetAcquisitionState(const std::string&, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetAcquisitionState");
}
int32_t CharacterFacade::GetConvertedLevel(const std::string&, ECharacterPromotionAcquisitionState, int32_t) const {
  Engine::NotBuilt("CharacterFacade::GetConvertedLevel");
}
void CharacterFacade::UpdateOldOwnedPromotionLevel(const std::string&) {
  Engine::NotBuilt("CharacterFacade::UpdateOldOwnedPromotionLevel");
}
void CharacterFacade::UpdateOldOwnedPromotionLevels() {
  Engine::NotBuilt("CharacterFacade::UpdateOldOwnedPromotionLevels");
}
std::shared_ptr<PlayerCharacterAttributeData> CharacterFacade::UpdatePlayerCharacterAttributes(const std::string&) {
  Engine::NotBuilt("CharacterFacade::UpdatePlayerCharacterAttributes");
}
void CharacterFacade::GetCharacterConfig(const std::string&, const std::string&, const Engine::Any&, ConfigCallback) {
  Engine::NotBuilt("CharacterFacade::GetCharacterConfig");
}
float CharacterFacade::GetCharacterWalkSpeed(const Engine::Ref<CharacterCityBuilderBehavior>&) const {
  Engine::NotBuilt("CharacterFacade::GetCharacterWalkSpeed");
}
void CharacterFacade::ResetCharactersCache() { Engine::NotBuilt("CharacterFacade::ResetCharactersCache"); }

}  // namespace Quib
