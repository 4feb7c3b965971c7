#pragma once

#include <string>
#include <string_view>

namespace Quib::Battle {

class VadovCharacter;
struct BaseEffectOutcome;

// The end of a sentence that begins with the target's name: "takes" "182" "damage". Sentences that differ only in the
// object can be joined.
struct OutcomeWords {
  std::string Verb, Object, Rest;
  bool IsEmpty() const { return Verb.empty(); }  // not worth mentioning
};
OutcomeWords DescribeOutcome(const BaseEffectOutcome& outcome);
// "ember_1_fire_wall" of Ember: "Fire wall".
std::string DescribeSkill(std::string_view skillId, const VadovCharacter& owner);
std::string DescribeNumber(int64_t number);  // "12,345"

}  // namespace Quib::Battle
