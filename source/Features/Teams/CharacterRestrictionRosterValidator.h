#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Features/BattleModes/StageRestrictions.h"

namespace Quib {

class CharacterDataInfo;

// What the rules of a stage leave open for a team.
struct CharacterRestrictionRosterState {
  using Rule = std::shared_ptr<const GISlotRule>;
  using Rules = std::vector<Rule>;

  bool IsValid = false;         // there is somebody, and all who are there can stay
  bool CanStartBattle = false;  // nobody is missing whom a rule demands
  Rules AllSlotRules;
  Rules AvailableSlotRules;       // that have room
  Rules FirstTeamAvailableRules;  // the same in one seating; a battle can start with it, if with any
  int32_t AnyCharacterSlots = 0;  // room that no rule reserves
  int32_t RemainingSlots = 0;     // how many may still come

  bool HasAvailableRelatedRule(const std::vector<std::string>& ruleIds) const;
};

// Finds out whether a team can stand as the rules of a stage want it, in whatever order.
struct CharacterRestrictionRosterValidator {
  using State = CharacterRestrictionRosterState;
  using Characters = std::vector<std::shared_ptr<CharacterDataInfo>>;

  static State ValidateRoster(const std::vector<GISlotRule>& slotRules, const Characters& characters,
                              int32_t maxCharacters);
};

// Who may come where the rules have left room.
struct CharacterRestrictionsRules {
  using State = CharacterRestrictionRosterState;
  using Ids = std::vector<std::string>;

  static std::vector<std::shared_ptr<CharacterDataInfo>> GetCharacters(const State& state);  // those required first
  // If not, `triggeredRule` is the one that wants him, but stronger.
  static bool CheckCharacterIsInsideRules(const CharacterDataInfo& character, const State& state,
                                          State::Rule& triggeredRule);
  static bool CheckCharacterIsInsideRule(const CharacterDataInfo& character, const GISlotRule& rule);
  // Whether the player has somebody for it; nobody in particular is nobody.
  static bool CheckPlayerHasRequirementRule(const GISlotRule& rule, const Ids& excludeCharacters = {});
  static bool CheckPlayerAnyRules(const State& state, const Ids& excludeCharacters = {});
  static bool CheckPlayerHasAllMandatoryRules(const State& state, const Ids& excludeCharacters = {});
};

}  // namespace Quib
