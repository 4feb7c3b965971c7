#pragma once

#include <optional>

#include "protocol/characters.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {

// A character of the catalogue, which all players share.
class GICharacter : public CatalogueItem<Client::TCharacter, GameItemType::Character> {
 public:
  using Tags = std::vector<std::string>;
  using Skins = Client::SortedMap<int32_t, std::string>;

  ECharacterRarity Rarity() const;
  // The server time from which idle missions can use the character. Empty if never.
  std::optional<int64_t> SourceableTimestamp() const;
  const std::string& ExperienceCurveReference() const { return Data().ExperienceReference; }  // a GIExperience
  bool IsUncollectable() const { return Data().IsUncollectable; }
  std::string LocalizableName() const { return Name() + "_name"; }

  const Tags& RelatedArchetypeList() const { return Data().RelatedArchetypeList; }
  const Tags& RelatedFamilyList() const { return Data().RelatedFamilyList; }
  const Tags& RelatedRaceList() const { return Data().RelatedRaceList; }
  const Tags& RelatedRegionList() const { return Data().RelatedRegionList; }  // the first region counts
  const Tags& RelatedThemeList() const { return Data().RelatedThemeList; }
  Tags GetMaterialRelationTags(EItemReferenceListBehaviorType behaviorType) const;  // the tags that materials name

  const Skins& EvolutionSkinsMap() const;             // by the evolution at which each look begins
  int32_t RetrieveSkinIndex(int32_t evoLevel) const;  // the skin at that evolution, from 1
  bool HasSkinAtEvolutionLevel(int32_t evoLevel) const { return EvolutionSkinsMap().contains(evoLevel); }

  std::string ToString() const override;
};

}  // namespace Quib
