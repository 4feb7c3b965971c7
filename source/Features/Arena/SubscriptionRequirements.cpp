#include "source/Features/Arena/SubscriptionRequirements.h"

#include <algorithm>

#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Catalogue/Models/RecommendedCharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Lines = BaseSubscriptionRequirement::Lines;

Lines BaseSubscriptionRequirement::Line(int32_t needed, int32_t owned) const {
  return {{Localized(_localizationKey, needed), owned >= needed}};
}

PlayerLevelSubscriptionRequirement::PlayerLevelSubscriptionRequirement(int32_t minPlayerLevel,
                                                                       std::string localizationKey)
    : BaseSubscriptionRequirement(std::move(localizationKey)), MinPlayerLevel(minPlayerLevel) {}
Lines PlayerLevelSubscriptionRequirement::Evaluate() const {
  return Line(MinPlayerLevel, The<InventoryFacade>()->PlayerExperience.Level);
}

ItemSubscriptionRequirement::ItemSubscriptionRequirement(std::string localizationKey, std::string itemId,
                                                         int32_t minQuantity)
    : BaseSubscriptionRequirement(std::move(localizationKey)), ItemId(std::move(itemId)), MinQuantity(minQuantity) {}
Lines ItemSubscriptionRequirement::Evaluate() const {
  return Line(MinQuantity, The<InventoryFacade>()->GetItemQuantity(ItemId));
}

CharacterCountSubscriptionRequirement::CharacterCountSubscriptionRequirement(std::string localizationKey,
                                                                             int32_t minQuantity)
    : BaseSubscriptionRequirement(std::move(localizationKey)), MinQuantity(minQuantity) {}
Lines CharacterCountSubscriptionRequirement::Evaluate() const {
  return Line(MinQuantity, int32_t(The<CharacterFacade>()->GetUnlockedCharactersList().size()));
}

// ---- By rules

CharacterSubscriptionRequirement::CharacterSubscriptionRequirement(std::string localizationKey,
                                                                   std::vector<Battle::CharacterRestrictionRule> rules,
                                                                   int32_t minQuantity)
    : BaseSubscriptionRequirement(std::move(localizationKey)), Rules(std::move(rules)), MinQuantity(minQuantity) {}

namespace {
struct RuleReader : Battle::RestrictedCharactersListValidator {
  Lines Read;
  void AddEntryRequirement(const Battle::CharacterRestrictionRule& rule, bool hasPassed) override {
    Read.push_back({Localized(rule.LocalizationKey, rule.MinQuantity), hasPassed});
  }
};
}  // namespace

Lines CharacterSubscriptionRequirement::Evaluate() const {
  const auto unlocked = The<CharacterFacade>()->GetUnlockedCharactersList();
  std::vector<const Battle::IRestrictedCharacter*> characters;
  for (const auto& character : unlocked) characters.push_back(character.get());
  RuleReader reader;
  reader.Validate(Rules, characters, MinQuantity);
  return std::move(reader.Read);
}

void CharacterSubscriptionRequirement::GetRequiredCharactersNonAlloc(
    std::vector<std::shared_ptr<CharacterDataInfo>>& requiredCharacters,
    const std::vector<RecommendedCharacter>& recommendedCharacters) const {
  const auto all = The<CharacterFacade>();
  for (const Battle::CharacterRestrictionRule& rule : Rules) {
    for (const std::string& id : rule.RelatedCharacters) {
      const bool isListed =
          std::ranges::any_of(requiredCharacters, [&](const auto& character) { return character->GameItemId() == id; });
      const auto character = isListed ? nullptr : all->GetCharacterByGameItemId(id);
      if (!character || character->IsUncollectableForPlayer()) continue;
      character->Flagged = std::ranges::find(recommendedCharacters, id, &RecommendedCharacter::CharacterId) !=
                           recommendedCharacters.end();
      requiredCharacters.push_back(character);
    }
  }
}

}  // namespace Quib
