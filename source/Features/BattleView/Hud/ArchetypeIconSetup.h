#pragma once

#include <span>

#include "engine/assets/DataAsset.h"
#include "source/Battle/Model/VadovCharacter.h"

namespace Quib {

// The icons of attackers, defenders and supporters, as paths for picture bindings.
class ArchetypeIconSetup : public Engine::DataAsset {
 public:
  struct TagIconPair {
    Battle::ECharacterArchetype Archetype = {};
    std::string Icon;
    RECORD(TagIconPair)
  };
  std::string GetIcon(Battle::ECharacterArchetype archetype) const;  // empty: it has no icon
  // Uses the first tag that names an archetype.
  std::string GetCharacterArchetypeIcon(std::span<const std::string> tags) const;

 private:
  std::vector<TagIconPair> _archetypeIconMap;
  DESCRIBED(ArchetypeIconSetup)
};

}  // namespace Quib
