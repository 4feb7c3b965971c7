#pragma once

#include <vector>

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

class VadovPassiveSkill;

// Lets every passive of every fighter react to a moment, and then to what those did, until nothing new happens.
class PassiveHandler {
 public:
  void RunPassives(VadovContext& context, EActivationMoment moment);

  // For the run in progress: a passive granted meanwhile still has its turn, a removed one no more.
  void AddPassiveToList(VadovPassiveSkill& skill, VadovCharacter& owner);
  void RemovePassiveFromList(const VadovPassiveSkill& skill, const VadovCharacter& owner);  // all of its id

 private:
  struct SkillInfo {
    VadovPassiveSkill* Skill;  // null: removed, keeps its place
    VadovCharacter* Owner;
  };
  // What a passive did, for the others to react to.
  struct Reaction {
    const VadovPassiveSkill* Skill;
    OutcomeList Outcomes;
  };
  void RunRound(OutcomeView seen, EActivationMoment moment, VadovContext& context, std::vector<Reaction>& reactions);
  std::string DescribeLoop(const VadovContext& context, EActivationMoment moment,
                           const std::vector<Reaction>& reactions, size_t firstRemaining) const;

  static constexpr size_t _maxRounds = 1000;
  std::vector<SkillInfo> _passiveList;
};

struct LostHpHandler {
  static void ApplyLostHp(VadovContext& context);  // health lost in earlier battles
};

}  // namespace Quib::Battle
