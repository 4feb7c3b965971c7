#pragma once

#include "source/Features/Collection/RosterFilterSets.h"
#include "source/Features/Teams/CharacterRestrictionRosterValidator.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"

namespace Quib {

class GICharacterAttributeData;
class TeamSelectionFacade;
struct TeamSelectionContext;

// Decides which characters can be chosen for the team of a context, and which of them are listed, and calculates their
// strength in the battle.
class TeamSelectionStrategy : public Engine::Object {
 public:
  using Character = std::shared_ptr<CharacterDataInfo>;
  using Characters = std::vector<Character>;
  using Strength = std::shared_ptr<GICharacterAttributeData>;
  using Strengths = std::vector<Strength>;
  using Context = std::shared_ptr<TeamSelectionContext>;

  explicit TeamSelectionStrategy(Engine::Ref<TeamSelectionFacade> facade) : _facade(std::move(facade)) {}
  void SetContext(Context context);  // switches all filters off
  void Refresh();                    // called when the team or the player's characters have changed

  // ---- Which characters can be chosen

  const Characters& RestrictedCharacters() const { return _restrictedCharacters; }
  // Returns null if it isn't known yet whether the character can be chosen.
  std::shared_ptr<CharacterSelectionInfo> GetCharacterSelectionInfo(const Character& character) const;
  // Returns nothing if the stage has no rules.
  const std::optional<CharacterRestrictionRosterState>& RosterState() const { return _rosterState; }

  // ---- Which characters are listed

  const RosterFilterSets& CachedFilterSets() const;  // the properties by which the listed characters can be filtered
  // `found` are the characters that pass the filter; nullopt switches the filter off.
  void ApplyFilter(std::optional<Characters> found);
  const std::optional<Characters>& FilteredCharacters() const { return _filteredCharacters; }
  Strengths GetSelectableCharacterAttributes() const;

  // Doesn't check whether the character is allowed. Does nothing if the character is already in the team.
  void SelectCharacter(int32_t slot, const Strength& character);

 private:
  bool IsCharacterSelected(const CharacterDataInfo& character) const;
  void RefreshRestrictions();
  Strength ForStage(const Strength& character) const;

  Engine::Ref<TeamSelectionFacade> _facade;
  Context _context;
  Characters _restrictedCharacters;
  std::optional<Characters> _filteredCharacters;
  std::optional<CharacterRestrictionRosterState> _rosterState;
  mutable RosterFilterSets _cachedFilterSets;
  mutable bool _areSetsOutdated = true;
};

}  // namespace Quib
