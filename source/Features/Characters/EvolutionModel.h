#pragma once

#include <memory>
#include <optional>
#include <string>

#include "source/Features/Characters/MaterialRequirementModel.h"

namespace Quib {

namespace Battle {
class CharacterData;
struct ISkill;
struct IVadovSkillDataProvider;
}  // namespace Battle
class GICharacter;
struct CharacterSkillModel;
struct CharacterStatValuesModel;

// A character in one of its skins.
struct CharacterSkinInfo {
  std::shared_ptr<GICharacter> Character;
  int32_t SkinId = 0;  // from 1
  bool IsLocked = false;
  bool operator==(const CharacterSkinInfo&) const = default;
};

// A coming evolution of a character: what it unlocks and what it takes.
class EvolutionModel : public Engine::Object {
 public:
  const int32_t EvolutionLevel;
  bool HasSkillUnlock = false, HasSkinUnlock = false, HasStatUnlock = false;
  std::optional<CharacterSkinInfo> SkinUnlock;
  std::shared_ptr<CharacterSkillModel> UnlockedSkill;  // the stat, if there are both; empty, if neither
  MaterialRequirementModel::Models Requirements;

  EvolutionModel(std::shared_ptr<CharacterDataInfo> character, int32_t evolutionLevel,
                 const Battle::CharacterData& battleData, Battle::IVadovSkillDataProvider& skills,
                 const TuneUpsFacade& tuneUpsFacade, const Engine::Ref<InventoryFacade>& inventoryFacade,
                 const Engine::Ref<StoreLinkFacade>& storeLinkFacade, const Engine::Ref<GameItemFacade>& gameItemFacade,
                 const std::string& initialBasicSkillId);

  bool IsActive() const;  // the character has not reached it yet
  bool IsNextEvolution() const;
  bool CanEvolve() const;  // the player has all that it takes
  const std::shared_ptr<GICharacter>& GameCharacter() const;
  CharacterStatValuesModel StatsAt(int32_t evolutionLevel) const;  // with the character's other values unchanged
  bool HasAnyUnlock() const { return HasSkinUnlock || HasSkillOrStatUnlock(); }
  bool HasSkillAndStatUnlock() const { return HasSkillUnlock && HasStatUnlock; }
  bool HasSkillOrStatUnlock() const { return HasSkillUnlock || HasStatUnlock; }
  bool HasSkinAndOtherUnlock() const { return HasSkinUnlock && HasSkillOrStatUnlock(); }

  bool Evolve();  // requests the character's next evolution; false: no request was sent
  void FindResources() const;

 private:
  std::shared_ptr<CharacterDataInfo> _character;
};

}  // namespace Quib
