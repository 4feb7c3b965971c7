#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

namespace Battle {
class VadovCharacter;
}
namespace Client {
struct TBattleCharacter;
}
class GICharacterAttributeData;
class PlayerItemGadget;
struct SynergyModel;

// A fighter's data as texts, in the format that analytics expects.
struct BattleCharacterTexts {
  // `recorded` is the character from the server's record, which alone distinguishes gadgets from gadget sets. `fought`
  // is the fighter at the battle's end; null: the character is not among the fighters.
  static std::string Stats(const GICharacterAttributeData& character, const GICharacterAttributeData& recorded,
                           const Battle::VadovCharacter* fought);
  static std::string Gadgets(const GICharacterAttributeData& character,
                             const std::vector<std::shared_ptr<PlayerItemGadget>>& worn);
  static std::string Gadgets(const GICharacterAttributeData& character, const Client::TBattleCharacter* record);
  static std::string GadgetSets(const Client::TBattleCharacter* record);  // null: the fighter wears nothing
  static std::string Synergies(const std::vector<std::shared_ptr<const SynergyModel>>& received);
};

}  // namespace Quib
