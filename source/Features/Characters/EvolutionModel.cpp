/*
 * Describes one evolution of a character: what it unlocks, what it takes and the stats at its
 * level. The constructor works out the unlocks and the list of requirements once. IsActive,
 * IsNextEvolution and CanEvolve ask the character or the materials at each call, so their answers
 * can change during the model's life. Evolving itself is left to the character.
 */
#include "source/Features/Characters/EvolutionModel.h"

#include <algorithm>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterSkillModel.h"
#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

using Skills = Battle::IVadovSkillDataProvider;

// Null if the evolution unlocks no skill that players can see.
static std::shared_ptr<const Battle::ISkill> SkillAt(const Battle::CharacterData& character, int32_t level,
                                                     Skills& skills) {
  std::vector<std::string> unlocks;
  character.GetEvolutionSkillUnlocks(unlocks);
  // The evolution level is the index. A list of four covers levels 0 to 3, so level 4 gives null.
  // A negative level becomes a huge size_t and gives null as well.
  if (size_t(level) >= unlocks.size() || !Battle::CharacterData::IsValidSkillId(unlocks[size_t(level)])) return nullptr;
  const auto& skill = skills.GetSkill(unlocks[size_t(level)]);
  return skill && skill->SkillType != Battle::ESkillType::Invisible ? skill : nullptr;
}

// True also for upgrades of the basic attack.
static bool IsBasicAttack(const std::shared_ptr<const Battle::ISkill>& skill, const std::string& basicId,
                          Skills& skills) {
  // An upgrade has an id of its own, so the versions that lead to the skill are searched for the
  // basic one.
  return std::ranges::any_of(CharacterUtils::VersionsUpTo(skill, skills),
                             [&](const auto& version) { return version->Id == basicId; });
}

EvolutionModel::EvolutionModel(std::shared_ptr<CharacterDataInfo> character, int32_t evolutionLevel,
                               const Battle::CharacterData& battleData, Skills& skills,
                               const TuneUpsFacade& tuneUpsFacade, const Engine::Ref<InventoryFacade>& inventoryFacade,
                               const Engine::Ref<StoreLinkFacade>& storeLinkFacade,
                               const Engine::Ref<GameItemFacade>& gameItemFacade,
                               const std::string& initialBasicSkillId)
    : EvolutionLevel(evolutionLevel), _character(std::move(character)) {
  // The parameter `character` is empty from here on, because the member has taken it over.
  const auto skill = SkillAt(battleData, evolutionLevel, skills);
  const auto stat = tuneUpsFacade.GetUnlockedTuneUpStatsAtEvo(*_character, evolutionLevel);
  HasSkillUnlock = skill != nullptr;
  HasStatUnlock = stat != nullptr;
  // The stats win if an evolution unlocks both, though both flags are then true. With neither, the
  // model is made from a null skill, so UnlockedSkill itself is never null after construction.
  UnlockedSkill = stat ? std::make_shared<CharacterSkillModel>(stat)
                       : std::make_shared<CharacterSkillModel>(skill, *_character->GetAttributes(),
                                                               IsBasicAttack(skill, initialBasicSkillId, skills));
  const GICharacter& item = *_character->GameItem;
  // With a single entry in the map there is no other skin to change to, even if that entry belongs
  // to this level.
  HasSkinUnlock = item.EvolutionSkinsMap().size() > 1 && item.HasSkinAtEvolutionLevel(evolutionLevel);
  // The third value is the state at construction. CharacterEvolutionItemViewModel::Draw sets the
  // lock again from the present state.
  if (HasSkinUnlock) SkinUnlock = {_character->GameItem, item.RetrieveSkinIndex(evolutionLevel), !IsNextEvolution()};
  Requirements = _character->GetEvolutionMaterialRequirementModels(evolutionLevel, inventoryFacade, storeLinkFacade,
                                                                   gameItemFacade);
}

// True for evolutions still ahead. At evolution 3, levels 4 and up are active, but only 4 is the
// next one, and only if the character is unlocked.
bool EvolutionModel::IsActive() const { return EvolutionLevel > _character->Evolution(); }
bool EvolutionModel::IsNextEvolution() const {
  return _character->Unlocked() && _character->Evolution() + 1 == EvolutionLevel;
}
// Looks at the materials alone; whether it is this evolution's turn is up to IsNextEvolution. An
// empty list counts as enough.
bool EvolutionModel::CanEvolve() const {
  return std::ranges::all_of(Requirements, [](const auto& material) { return material->HasEnough(); });
}
const std::shared_ptr<GICharacter>& EvolutionModel::GameCharacter() const { return _character->GameItem; }

// Varies only the evolution level and keeps the present level, quality and promotions. The
// difference between two calls is therefore what the evolution itself brings.
CharacterStatValuesModel EvolutionModel::StatsAt(int32_t evolutionLevel) const {
  const auto now = _character->GetAttributes();
  CharacterStatValuesModel stats;
  stats.UpdateValues(*_character->CreateCharacterAttributeData(now->Level(), now->Quality(), evolutionLevel,
                                                               now->ActivePromotionLevel(), now->PromotionOwned()),
                     false);
  return stats;
}

// False means that the request wasn't started; PlayEvolution then stops before its animation.
bool EvolutionModel::Evolve() { return _character->Evolve(); }
// Hands over the whole list, including materials that the player has enough of.
void EvolutionModel::FindResources() const { MaterialRequirementModel::FindMaterials(Requirements); }

}  // namespace Quib
