#include "source/Features/Arena/Info/ArenaInfoTabRequirements.h"

#include <algorithm>

#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/SubscriptionRequirements.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaInfoTabRequirements, ArenaInfoTab, EntryRequirements, RecommendedCharacters, HasToons);

using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

static Characters CharactersFor(const ArenaTournamentInfo& tournament) {
  Characters characters;
  for (const auto& requirement : tournament.Requirements) {
    if (const auto* named = dynamic_cast<const CharacterSubscriptionRequirement*>(requirement.get())) {
      named->GetRequiredCharactersNonAlloc(characters, tournament.RecommendedCharacters);
    }
  }
  std::ranges::stable_sort(characters, std::greater(), [](const auto& character) {
    return std::pair(character->Flagged, character->GetAttributes()->Power());
  });
  return characters;
}

void ArenaInfoTabRequirements::ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  BaseSubscriptionRequirement::Lines lines;
  for (const auto& requirement : tournament->Requirements) {
    const auto more = requirement->Evaluate();
    lines.insert(lines.end(), more.begin(), more.end());
  }
  const Characters characters = CharactersFor(*tournament);
  _taggedCharacterIds.clear();
  for (const auto& character : characters) _taggedCharacterIds.push_back(character->GameItemId());
  The<CharacterHighlightedTagManager>()->SetHighlightedTags(*this, tournament->HighlightedTags);
  EntryRequirements = lines;
  RecommendedCharacters = characters;
  HasToons = !characters.empty();
}

void ArenaInfoTabRequirements::OnDismiss() {
  EntryRequirements.Clear();
  RecommendedCharacters.Clear();
  _taggedCharacterIds.clear();
  The<CharacterHighlightedTagManager>()->ClearHighlightedTags(*this);
}

}  // namespace Quib
