#include "source/Features/Missions/PossibleReward.h"

#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIResources.h"

namespace Quib {

std::shared_ptr<GIMaterial> RewardItemGroup::GetRelatedMaterial(const std::string& relationTag) const {
  for (const auto& item : ItemReferenceList) {
    auto material = std::dynamic_pointer_cast<GIMaterial>(item);
    if (material && material->MatchCharacter(Type, relationTag)) return material;
  }
  return nullptr;
}

std::shared_ptr<GIBaseItem> RewardItemGroup::GetItemFor(const GICharacter& character) const {
  for (const std::string& tag : character.GetMaterialRelationTags(Type)) {
    if (auto material = GetRelatedMaterial(tag)) return material;
  }
  return ItemReferenceList.empty() ? nullptr : ItemReferenceList.front();
}

}  // namespace Quib
