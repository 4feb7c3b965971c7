#include "source/Features/BattleView/Hud/ArchetypeIconSetup.h"

namespace Quib {

using Battle::ECharacterArchetype;

DESCRIBE(ArchetypeIconSetup::TagIconPair, void, Archetype, Icon);
DESCRIBE(ArchetypeIconSetup, Engine::DataAsset, _archetypeIconMap);

std::string ArchetypeIconSetup::GetIcon(ECharacterArchetype archetype) const {
  const auto found = std::ranges::find(_archetypeIconMap, archetype, &TagIconPair::Archetype);
  return found == _archetypeIconMap.end() ? "" : found->Icon;
}

std::string ArchetypeIconSetup::GetCharacterArchetypeIcon(std::span<const std::string> tags) const {
  for (const std::string& tag : tags) {
    if (tag == "tag_archetype_attacker") return GetIcon(ECharacterArchetype::Attacker);
    if (tag == "tag_archetype_defender") return GetIcon(ECharacterArchetype::Defender);
    if (tag == "tag_archetype_support") return GetIcon(ECharacterArchetype::Support);
  }
  return "";
}

}  // namespace Quib
