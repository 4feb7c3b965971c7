#pragma once

#include <string>
#include <string_view>

namespace Quib::Battle {

class VadovCharacter;
struct BaseEffectOutcome;

// The end of a sentence that begins with the target's name: "takes 182 damage". Empty for what is no news to a reader.
std::string DescribeOutcome(const BaseEffectOutcome& outcome);
// "ember_1_fire_wall" of Ember: "Fire wall".
std::string DescribeSkill(std::string_view skillId, const VadovCharacter& owner);
std::string DescribeNumber(int64_t number);  // "12,345"

}  // namespace Quib::Battle
