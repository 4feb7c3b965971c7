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
  std::string GetIcon(Battle::ECharacterArchetype archetype) const;                // empty: none
  std::string GetCharacterArchetypeIcon(std::span<const std::string> tags) const;  // by the first tag that tells it

 private:
  std::vector<TagIconPair> _archetypeIconMap;
  DESCRIBED(ArchetypeIconSetup)
};

}  // namespace Quib
