#include "source/Features/Teams/TeamSelectionStrategy.h"

#include <algorithm>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PredefinedStatsCharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static constexpr ptrdiff_t TRENDING_TOONS_SORT_LIMIT = 6;  // how many trending characters are listed before all others

void TeamSelectionStrategy::SetContext(Context context) {
  _context = std::move(context);
  _rosterState.reset();
  _filteredCharacters.reset();
  Refresh();
}

// ---- Which characters can be chosen

// A team to save may contain characters that the player doesn't have.
void TeamSelectionStrategy::Refresh() {
  if (!_context) return;
  if (_context->TeamSelectionKind == ETeamSelectionKind::CreateTeam) {
    _restrictedCharacters.clear();
    The<CharacterFacade>()->GetAllCharactersListNonAlloc(_restrictedCharacters);
  } else {
    if (_context->Restrictions) RefreshRestrictions();
    if (!_context->Restrictions || _context->ListsForbidden) {
      _restrictedCharacters = The<CharacterFacade>()->GetUnlockedCharactersList();
    }
  }
  _areSetsOutdated = true;
  _facade->OnSelectionUpdated.Raise();
}

// The team's own characters stay listed. The one in the opened slot doesn't count, because it is about to be exchanged.
void TeamSelectionStrategy::RefreshRestrictions() {
  const Team& team = *_facade->GetPlayerTeam();
  Characters roster, others;
  for (const Strength& member : team.GetCharactersAttributeData()) {
    const auto character = member ? The<CharacterFacade>()->GetCharacterByGameItemId(member->GameItem->Id()) : nullptr;
    if (!character) continue;
    (member->IsLent() || _facade->IsLastSelectedCharacter(*character) ? others : roster).push_back(character);
  }
  _rosterState = CharacterRestrictionRosterValidator::ValidateRoster(_context->Restrictions->SlotRules, roster,
                                                                     _facade->GetMaxCharactersPerTeam());
  _restrictedCharacters = CharacterRestrictionsRules::GetCharacters(*_rosterState);
  roster.insert(roster.end(), others.begin(), others.end());
  for (const Character& character : roster) {
    const bool isListed = std::ranges::find(_restrictedCharacters, character) != _restrictedCharacters.end();
    if (!isListed) _restrictedCharacters.push_back(character);
  }
}

bool TeamSelectionStrategy::IsCharacterSelected(const CharacterDataInfo& character) const {
  // For this kind the screen keeps the selection itself.
  if (_context->TeamSelectionKind == ETeamSelectionKind::None) return false;
  const bool counts = character.Unlocked() || _context->TeamSelectionKind == ETeamSelectionKind::CreateTeam;
  return counts && _facade->GetPlayerTeam()->HasCharacter(character.GameItemId());
}

std::shared_ptr<CharacterSelectionInfo> TeamSelectionStrategy::GetCharacterSelectionInfo(
    const Character& character) const {
  using enum ECharacterSelectionState;
  if (!character || !_context) return nullptr;
  auto info = std::make_shared<CharacterSelectionInfo>();
  if (IsCharacterSelected(*character)) {
    info->State = Selected;
  } else if (!character->Unlocked()) {
    info->State = character->CanUnlock() ? CanUnlock : NotUnlocked;
  } else if (_rosterState &&
             !CharacterRestrictionsRules::CheckCharacterIsInsideRules(*character, *_rosterState, info->TriggeredRule)) {
    info->State = BlockedByRules;
  } else {
    const auto state = _context->SelectionStateOf(*character);
    if (!state) return nullptr;
    info->State = *state;
  }
  const auto& trending = _context->TrendingToons;
  const auto place = std::ranges::find(trending, character->GameItemId()) - trending.begin();
  info->IsInInitialGroup = place < std::min(TRENDING_TOONS_SORT_LIMIT, std::ssize(trending));
  if (info->IsInInitialGroup) info->InitialPriority = int32_t(place);
  return info;
}

// ---- Which characters are listed

// Calculated only when a panel needs them, not after each change of the team.
const RosterFilterSets& TeamSelectionStrategy::CachedFilterSets() const {
  if (!std::exchange(_areSetsOutdated, false)) return _cachedFilterSets;
  Characters characters = _restrictedCharacters;
  std::erase_if(characters, [this](const Character& character) { return IsCharacterSelected(*character); });
  The<CollectionFacade>()->CacheFilterSets(_cachedFilterSets, characters);
  return _cachedFilterSets;
}

void TeamSelectionStrategy::ApplyFilter(std::optional<Characters> found) {
  _filteredCharacters = std::move(found);
  _facade->OnApplyFilter.Raise();
  _facade->OnSelectionUpdated.Raise();
}

TeamSelectionStrategy::Strengths TeamSelectionStrategy::GetSelectableCharacterAttributes() const {
  Strengths strengths;
  for (const Character& character : _filteredCharacters ? *_filteredCharacters : _restrictedCharacters) {
    const auto strength = character->GetAttributes();
    strengths.push_back(_context && _context->ListsForbidden ? strength : ForStage(strength));
  }
  return strengths;
}

// ---- The characters' strength in the battle

// The stage's limits and bonus apply only to the player's own characters.
TeamSelectionStrategy::Strength TeamSelectionStrategy::ForStage(const Strength& character) const {
  auto own = std::dynamic_pointer_cast<PlayerCharacterAttributeData>(character);
  if (!own) return character;
  if (const auto limited = std::dynamic_pointer_cast<PredefinedStatsCharacterAttributeData>(own)) {
    own = limited->OriginalCharacter;
  }
  const Battle::CustomFloat bonus = _context->PlayerPowerBonusPercent;
  if (!_context->PredefinedStats && bonus == Battle::CustomFloat()) return own;
  return std::make_shared<PredefinedStatsCharacterAttributeData>(own, _context->PredefinedStats, bonus);
}

void TeamSelectionStrategy::SelectCharacter(int32_t slot, const Strength& character) {
  Team& team = *_facade->GetPlayerTeam();
  if (!character || team.HasCharacter(character->GameItem->Id())) return;
  team.PutCharacterInSlot(slot, ForStage(character));
  if (_context->Restrictions) RefreshRestrictions();
}

}  // namespace Quib
