#include "source/Features/Gacha/Summary/GachaDropOrder.h"

#include <algorithm>
#include <array>
#include <map>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Drops = std::vector<std::shared_ptr<GachaDrop>>;
using Group = EGachaDropOrderGroup;

static Group GroupOf(const GachaDrop& drop) {
  switch (drop.ItemType) {
    case GameItemType::CharacterPiece:
      return drop.IsJackpot ? Group::JackpotCharacterPiece : Group::CharacterPiece;
    case GameItemType::Material:
      return drop.IsJackpot ? Group::JackpotMaterial : Group::Material;
    case GameItemType::GadgetDrop:
      return drop.IsJackpot ? Group::JackpotGadget : Group::Gadget;
    default:
      return Group::Unknown;
  }
}

static void AddBesideItsLike(Drops& group, const std::shared_ptr<GachaDrop>& drop) {
  const auto same = std::ranges::find(group, drop->ItemId, [](const auto& other) { return other->ItemId; });
  group.insert(same == group.end() ? same : same + 1, drop);
}

static void SortByCharacters(Drops& group) {
  std::map<std::string, int32_t> appearances;  // by character
  for (const auto& drop : group) {
    const auto character = The<CharacterFacade>()->GetCharacterByCharPieceId(drop->ItemId);
    const std::string id = character ? character->GameItemId() : drop->ItemId;
    drop->CharacterRarity = character ? character->GameItem->Rarity() : ECharacterRarity::Common;
    drop->OrderOfAppearanceIndex = appearances.try_emplace(id, int32_t(appearances.size())).first->second;
  }
  std::ranges::stable_sort(group, {}, [](const auto& drop) {
    return std::pair(-int32_t(drop->CharacterRarity), drop->OrderOfAppearanceIndex);
  });
}

void SortGachaDrops(Drops& drops) {
  std::array<Drops, size_t(Group::Count)> groups;
  for (const auto& drop : drops) AddBesideItsLike(groups[size_t(GroupOf(*drop))], drop);
  for (const Group group : {Group::JackpotCharacterPiece, Group::CharacterPiece})
    SortByCharacters(groups[size_t(group)]);
  drops.clear();
  for (const Drops& group : groups) drops.insert(drops.end(), group.begin(), group.end());
}

}  // namespace Quib
