#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Features/Teams/StageRestrictions.h"

namespace Quib {

class CharacterDataInfo;

// How far a team fulfils the rules of a stage, and what room they leave.
struct CharacterRestrictionRosterState {
  using Rule = std::shared_ptr<const GISlotRule>;
  using Rules = std::vector<Rule>;

  bool IsValid = false;         // the team isn't empty, and the rules allow all of its characters
  bool CanStartBattle = false;  // no character is missing that a mandatory rule demands
  Rules AllSlotRules;
  Rules AvailableSlotRules;  // rules with room for another character
  // The same for a single arrangement, if possible for one with which the battle can start.
  Rules FirstTeamAvailableRules;
  int32_t AnyCharacterSlots = 0;  // free places that no rule reserves
  int32_t RemainingSlots = 0;     // how many characters can still be added

  bool HasAvailableRelatedRule(const std::vector<std::string>& ruleIds) const;
};

// Checks whether a team fulfils the rules of a stage, in whatever order its characters stand.
struct CharacterRestrictionRosterValidator {
  using State = CharacterRestrictionRosterState;
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  static State ValidateRoster(const std::vector<GISlotRule>& slotRules, const Characters& characters,
                              int32_t maxCharacters);
};

// Which characters can fill the room that the rules leave.
struct CharacterRestrictionsRules {
  using State = CharacterRestrictionRosterState;
  using Ids = std::vector<std::string>;

  // Those that a rule names come first.
  static std::vector<std::shared_ptr<CharacterDataInfo>> GetCharacters(const State& state);
  // If it returns false, `triggeredRule` is a rule that allows the character, but at a higher level; null if there is
  // none.
  static bool CheckCharacterIsInsideRules(const CharacterDataInfo& character, const State& state,
                                          State::Rule& triggeredRule);
  static bool CheckCharacterIsInsideRule(const CharacterDataInfo& character, const GISlotRule& rule);
  // Returns whether the player has a character for the rule. A rule that names no characters counts as not fulfilled.
  static bool CheckPlayerHasRequirementRule(const GISlotRule& rule, const Ids& excludeCharacters = {});
  static bool CheckPlayerAnyRules(const State& state, const Ids& excludeCharacters = {});
  static bool CheckPlayerHasAllMandatoryRules(const State& state, const Ids& excludeCharacters = {});
};

}  // namespace Quib
