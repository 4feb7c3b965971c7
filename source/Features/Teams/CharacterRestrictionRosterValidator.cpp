#include "source/Features/Teams/CharacterRestrictionRosterValidator.h"

#include <algorithm>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Once the mandatory rules are fulfilled, they need no further characters.
bool CharacterRestrictionRosterState::HasAvailableRelatedRule(const std::vector<std::string>& ruleIds) const {
  return std::ranges::any_of(ruleIds, [this](const std::string& id) {
    const auto rule = std::ranges::find_if(AvailableSlotRules, [&](const Rule& one) { return one->Identifier == id; });
    return rule != AvailableSlotRules.end() && !((*rule)->Mandatory && CanStartBattle);
  });
}

// ---- Arranging a team

namespace {
class Seating {
 public:
  Seating(CharacterRestrictionRosterState& state, const CharacterRestrictionRosterValidator::Characters& characters,
          int32_t maxCharacters)
      : _state(state), _characters(characters), _places(maxCharacters) {
    for (const auto& rule : state.AllSlotRules) {
      _free.push_back(rule->AffectedSlots);
      _places -= rule->AffectedSlots;
    }
    _freePlaces = _places;
  }

  // Tries each free place for this character, combined with all arrangements of the characters after it.
  void Seat(size_t index) {
    if (index == _characters.size()) return Evaluate();
    for (size_t rule = 0; rule < _free.size(); ++rule) {
      if (_free[rule] < 1) continue;
      if (!CharacterRestrictionsRules::CheckCharacterIsInsideRule(*_characters[index], *_state.AllSlotRules[rule]))
        continue;
      --_free[rule];
      Seat(index + 1);
      ++_free[rule];
    }
    if (_freePlaces < 1) return;
    --_freePlaces;
    Seat(index + 1);
    ++_freePlaces;
  }

 private:
  void Evaluate() {
    const bool isFirst = !std::exchange(_state.IsValid, true);
    bool isComplete = true, hasAllMandatory = true;
    CharacterRestrictionRosterState::Rules open;
    for (size_t rule = 0; rule < _free.size(); ++rule) {
      if (_free[rule] < 1) continue;
      isComplete = false;
      const auto& openRule = _state.AllSlotRules[rule];
      hasAllMandatory = hasAllMandatory && !openRule->Mandatory;
      open.push_back(openRule);
      auto& available = _state.AvailableSlotRules;
      if (std::ranges::find(available, openRule) == available.end()) available.push_back(openRule);
    }
    if (isFirst || (hasAllMandatory && !_state.CanStartBattle)) _state.FirstTeamAvailableRules = std::move(open);
    _state.CanStartBattle = _state.CanStartBattle || hasAllMandatory;
    // If the rules have all their characters, any of the others can be exchanged, so their places count as free.
    _state.AnyCharacterSlots = std::max(_state.AnyCharacterSlots, isComplete ? _places : _freePlaces);
  }

  CharacterRestrictionRosterState& _state;
  const CharacterRestrictionRosterValidator::Characters& _characters;
  std::vector<int32_t> _free;        // free places of each rule
  int32_t _places, _freePlaces = 0;  // places that no rule reserves: all, and those that are still free
};
}  // namespace

CharacterRestrictionRosterState CharacterRestrictionRosterValidator::ValidateRoster(
    const std::vector<GISlotRule>& slotRules, const Characters& characters, int32_t maxCharacters) {
  CharacterRestrictionRosterState state;
  state.RemainingSlots = maxCharacters;
  for (const GISlotRule& rule : slotRules) state.AllSlotRules.push_back(std::make_shared<const GISlotRule>(rule));
  if (int32_t(characters.size()) > maxCharacters) return state;
  Seating(state, characters, maxCharacters).Seat(0);
  state.IsValid = state.IsValid && !characters.empty();
  if (state.IsValid) state.RemainingSlots -= int32_t(characters.size());
  return state;
}

// ---- A single character

static bool Requires(const GISlotRule& rule, const CharacterDataInfo& character) {
  const auto& required = rule.RequiredCharacters;
  return required.empty() || std::ranges::find(required, character.GameItemId()) != required.end();
}
static bool IsStrongEnough(const CharacterDataInfo& character, const GISlotRule& rule) {
  return character.Level() >= rule.MinLevel && character.Quality() >= rule.MinRank &&
         character.Evolution() >= rule.MinTune && character.ActivePromotionLevel() >= rule.MinPromotion;
}

bool CharacterRestrictionsRules::CheckCharacterIsInsideRule(const CharacterDataInfo& character,
                                                            const GISlotRule& rule) {
  return Requires(rule, character) && IsStrongEnough(character, rule);
}

bool CharacterRestrictionsRules::CheckCharacterIsInsideRules(const CharacterDataInfo& character,
                                                             const CharacterRestrictionRosterState& state,
                                                             CharacterRestrictionRosterState::Rule& triggeredRule) {
  triggeredRule = nullptr;
  if (state.AnyCharacterSlots > 0) return true;
  for (const CharacterRestrictionRosterState::Rule& rule : state.AvailableSlotRules) {
    if (!Requires(*rule, character)) continue;
    if (IsStrongEnough(character, *rule)) return true;
    if (!triggeredRule) triggeredRule = rule;
  }
  return false;
}

// ---- All characters

// If the team is full, all rules count, because their characters can still be exchanged.
std::vector<std::shared_ptr<CharacterDataInfo>> CharacterRestrictionsRules::GetCharacters(
    const CharacterRestrictionRosterState& state) {
  Ids ids;
  bool isOpen = state.AnyCharacterSlots > 0;
  for (const CharacterRestrictionRosterState::Rule& rule :
       state.RemainingSlots < 1 ? state.AllSlotRules : state.AvailableSlotRules) {
    if (rule->AffectedSlots < 1) continue;
    isOpen = isOpen || rule->RequiredCharacters.empty();
    for (const std::string& id : rule->RequiredCharacters) {
      if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    }
  }
  CharacterFacade::Characters characters;
  The<CharacterFacade>()->GetCharactersByGameItemIdNonAlloc(ids, characters, false);
  if (!isOpen) return characters;
  for (const auto& character : The<CharacterFacade>()->GetUnlockedCharactersList()) {
    if (std::ranges::find(ids, character->GameItemId()) == ids.end()) characters.push_back(character);
  }
  return characters;
}

bool CharacterRestrictionsRules::CheckPlayerHasRequirementRule(const GISlotRule& rule, const Ids& excludeCharacters) {
  return std::ranges::any_of(rule.RequiredCharacters, [&](const std::string& id) {
    if (std::ranges::find(excludeCharacters, id) != excludeCharacters.end()) return false;
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(id);
    return character && character->Unlocked() && IsStrongEnough(*character, rule);
  });
}
bool CharacterRestrictionsRules::CheckPlayerAnyRules(const CharacterRestrictionRosterState& state,
                                                     const Ids& excludeCharacters) {
  return state.AnyCharacterSlots > 0 ||
         std::ranges::any_of(state.AvailableSlotRules, [&](const CharacterRestrictionRosterState::Rule& rule) {
           return CheckPlayerHasRequirementRule(*rule, excludeCharacters);
         });
}
bool CharacterRestrictionsRules::CheckPlayerHasAllMandatoryRules(const CharacterRestrictionRosterState& state,
                                                                 const Ids& excludeCharacters) {
  return std::ranges::all_of(state.AvailableSlotRules, [&](const CharacterRestrictionRosterState::Rule& rule) {
    return !rule->Mandatory || CheckPlayerHasRequirementRule(*rule, excludeCharacters);
  });
}

}  // namespace Quib
