#pragma once

#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Features/Arena/Info/ArenaInfoTab.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"

namespace Quib {

// The conditions for taking part in a tournament, and the player's characters that fulfil them.
class ArenaInfoTabRequirements : public ArenaInfoTab, public ICharacterTagger {
 public:
  PropertyBinding<std::vector<Battle::ArenaEntryRequirement>> EntryRequirements;
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> RecommendedCharacters;
  PropertyBinding<bool> HasToons;

  int32_t GetTabId() const override { return int32_t(EArenaInfoPopupTab::Requirements); }
  void OnDismiss() override;
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

 protected:
  void ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) override;

 private:
  std::vector<std::string> _taggedCharacterIds;
  DESCRIBED(ArenaInfoTabRequirements)
};

}  // namespace Quib
