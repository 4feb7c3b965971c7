#pragma once

#include <string>
#include <string_view>

namespace Quib::Battle {

class VadovCharacter;
struct BaseEffectOutcome;

// The end of a sentence that begins with the target's name: "takes" "182" "damage". Things that differ only in their
// object can be told at once.
struct OutcomeWords {
  std::string Verb, Object, Rest;
  bool IsEmpty() const { return Verb.empty(); }  // no news to a reader
};
OutcomeWords DescribeOutcome(const BaseEffectOutcome& outcome);
// "ember_1_fire_wall" of Ember: "Fire wall".
std::string DescribeSkill(std::string_view skillId, const VadovCharacter& owner);
std::string DescribeNumber(int64_t number);  // "12,345"

}  // namespace Quib::Battle
