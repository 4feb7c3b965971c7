#pragma once

#include <vector>

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

class VadovPassiveSkill;
class VadovPassiveToggleSkill;

// Runs a skill, and then the skills that it has queued, one after the other. An error in a skill is logged, and ends
// only that skill.
class SkillHandler {
 public:
  void RunSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                bool ignoreToonKnockedOut);
  // A toggle skill first evaluates its condition, and runs if that switches it on.
  void RunSkill(VadovPassiveSkill& skill, EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                bool ignoreToonKnockedOut);
  void QueueSkill(const ISkill& skill);  // throws InvalidOperationError unless a skill runs

 private:
  struct QueuedSkill {
    const ISkill* Skill;
    VadovPassiveToggleSkill* Toggle;  // the same skill, if it is one
  };
  void RunSkill(QueuedSkill skill, EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                bool ignoreToonKnockedOut);
  void RunQueue(EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                bool ignoreToonKnockedOut);
  static void InternalRunSkill(QueuedSkill skill, EActivationMoment moment, VadovContext& context,
                               VadovCharacter& perpetrator);
  static void RunRegularSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context,
                              VadovCharacter& perpetrator);
  static void RunToggleSkill(VadovPassiveToggleSkill& toggleSkill, EActivationMoment moment, VadovContext& context,
                             VadovCharacter& perpetrator);
  static bool IsSuccessfulPassiveSkill(OutcomeView outcomes);

  static constexpr size_t _maxSkillsPerRun = 1000;  // a skill may queue itself
  std::vector<QueuedSkill> _queue;                  // empty if no skill runs
};

}  // namespace Quib::Battle
