#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "source/Battle/BattleInstance.h"

namespace Quib::Battle {

struct OutcomeWords;

// Describes a battle in words while it is played, turn by turn.
class BattleStory : public Engine::Object {
 public:
  // isColored: shows each team in a colour of its own, by terminal codes.
  BattleStory(BattleInstance& battle, bool isColored);
  const std::string& Text() const { return _text; }
  // "Ember 212, Frost down and Gale 480"
  std::string DescribeTeam(const std::vector<VadovCharacter*>& team) const;

 private:
  struct Cause {
    const VadovCharacter* User = nullptr;  // null if it happened by itself
    std::string Words;                     // "'s Spite"; of an active skill " uses Strike"
    bool IsActive = false;
  };
  struct Phrase {
    std::string Verb, Rest;
    std::vector<std::string> Objects;
  };
  struct Consequence {  // all that one event did to one fighter
    const VadovCharacter* Fighter;
    std::vector<Phrase> Phrases;
    int32_t HealthLeft = -1;  // -1: unchanged
  };

  void HandleEvent(BattleInstance& battle, const VadovFlowEventArgs& e);
  void HandleError(const std::string& message);
  void BeginTurn(const VadovCharacter& turnOwner, int32_t number);
  void EndTurn();
  void DescribeSkillUse(const ISkill& skill, const VadovCharacter& user, const Outcomes& outcomes);
  void DescribeConsequences(const Cause& cause, const Outcomes& outcomes);
  static std::vector<Consequence> GetConsequences(const Outcomes& outcomes);
  static bool CancelOut(Consequence& consequence, const OutcomeWords& words);
  static void AddPhrase(Consequence& consequence, const BaseEffectOutcome& outcome);
  // `first`: a phrase that comes before the others.
  std::string Describe(const Consequence& consequence, const std::string& first = "") const;
  void AddLine(const std::string& line);

  std::unordered_map<const VadovCharacter*, std::string> _names;
  std::string _text;
  std::set<std::string> _failures;
  int32_t _turn = 0;  // 0: the number is already written
  int32_t _skillsInTurn = 0;
  const VadovCharacter* _turnOwner = nullptr;
  bool _hasActed = false;
  std::string_view _hindrance, _verb;
};

}  // namespace Quib::Battle
