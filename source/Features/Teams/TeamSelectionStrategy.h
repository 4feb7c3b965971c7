#pragma once

#include "source/Features/Collection/RosterFilterSets.h"
#include "source/Features/Teams/CharacterRestrictionRosterValidator.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"

namespace Quib {

class GICharacterAttributeData;
class TeamSelectionFacade;
struct TeamSelectionContext;

// Who can be chosen for the team that a context describes, who of them is listed, and how strong they would be.
class TeamSelectionStrategy : public Engine::Object {
 public:
  using Character = std::shared_ptr<CharacterDataInfo>;
  using Characters = std::vector<Character>;
  using Strength = std::shared_ptr<GICharacterAttributeData>;
  using Strengths = std::vector<Strength>;
  using Context = std::shared_ptr<TeamSelectionContext>;

  explicit TeamSelectionStrategy(Engine::Ref<TeamSelectionFacade> facade) : _facade(std::move(facade)) {}
  void SetContext(Context context);  // no filter is on then
  void Refresh();                    // the team, or what the player has, is another

  // ---- Who can be

  const Characters& RestrictedCharacters() const { return _restrictedCharacters; }
  std::shared_ptr<CharacterSelectionInfo> GetCharacterSelectionInfo(
      const Character& character) const;  // none: the character can't
  const std::optional<CharacterRestrictionRosterState>& RosterState() const { return _rosterState; }  // none: no rules

  // ---- Who is listed

  const RosterFilterSets& CachedFilterSets() const;   // by what the characters can be filtered
  void ApplyFilter(std::optional<Characters> found);  // none: no filter is on
  const std::optional<Characters>& FilteredCharacters() const { return _filteredCharacters; }
  Strengths GetSelectableCharacterAttributes() const;

  void SelectCharacter(int32_t slot, const Strength& character);  // whatever is said of him; nobody twice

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
