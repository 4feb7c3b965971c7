#include "source/Game/Catalogue/Models/GICharacter.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

ECharacterRarity GICharacter::Rarity() const { return ThriftEnumConversion::ToECharacterRarity(Data().Rarity); }

std::optional<int64_t> GICharacter::SourceableTimestamp() const {
  const auto& timestamp = Data().SourceableTimestamp;
  return timestamp.IsSet() ? std::optional<int64_t>(timestamp) : std::nullopt;
}

GICharacter::Tags GICharacter::GetMaterialRelationTags(EItemReferenceListBehaviorType behaviorType) const {
  switch (behaviorType) {
    case EItemReferenceListBehaviorType::CharacterArchetype:
      return RelatedArchetypeList();
    case EItemReferenceListBehaviorType::CharacterFamily:
      return RelatedFamilyList();
    case EItemReferenceListBehaviorType::CharacterRace:
      return RelatedRaceList();
    case EItemReferenceListBehaviorType::CharacterRarity:
      return {std::string(Engine::EnumName(Rarity()))};
    case EItemReferenceListBehaviorType::CharacterRegion:
      return RelatedRegionList();
    case EItemReferenceListBehaviorType::CharacterTheme:
      return RelatedThemeList();
    default:
      return {};
  }
}

const GICharacter::Skins& GICharacter::EvolutionSkinsMap() const {
  static const Skins onlyOne{{1, ""}};
  return Data().EvolutionSkinsMap.empty() ? onlyOne : Data().EvolutionSkinsMap;
}

int32_t GICharacter::RetrieveSkinIndex(int32_t evoLevel) const {
  auto begins = [&](const auto& skin) { return skin.first <= evoLevel; };
  return std::max(1, int32_t(std::ranges::count_if(EvolutionSkinsMap(), begins)));
}

std::string GICharacter::ToString() const {
  return StringUtils::TryFormat("[GICharacter: Rarity={0}, ExperienceCurveReference={1}]\n{2}", Rarity(),
                                ExperienceCurveReference(), GIBaseItem::ToString());
}

}  // namespace Quib
