#include "source/Game/Catalogue/Models/GICrate.h"

#include "source/Game/Catalogue/Models/RecommendedCharacter.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

ECrateRarity GICrate::Rarity() const { return ThriftEnumConversion::ToECrateRarity(Data().Rarity); }

static std::vector<RecommendedCharacter> BestOf(const std::vector<Client::TRecommendedCharacter>& records) {
  std::vector<RecommendedCharacter> characters;
  for (const auto& record : records) characters.push_back({record.CharacterId, true});
  return characters;
}
std::vector<RecommendedCharacter> GICrate::RecommendedAttackers() const { return BestOf(Data().RecommendedAttackers); }
std::vector<RecommendedCharacter> GICrate::RecommendedDefenders() const { return BestOf(Data().RecommendedDefenders); }

}  // namespace Quib
