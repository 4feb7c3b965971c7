#pragma once

#include <cstdint>
#include <vector>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

// Runs the turn owner's selected skill and everything that it triggers: passives, counter-attacks, and assists, which
// may trigger further counter-attacks and assists.
class SkillUse {
 public:
  explicit SkillUse(VadovModel& vadovModel) : _vadovModel(vadovModel) {}
  void UseSelectedSkill(FlowEventList& events);  // does nothing if no skill is selected

 private:
  struct Reactions {
    std::vector<CounterSkillData> Counters;
    std::vector<AssistSkillData> Assists;
  };
  // Runs one skill with the counter-attacks and assists that it triggers. `assistSkill`: the assist that this skill is
  // part of, or null.
  void RunSkill(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter& mainTarget,
                const AssistSkillData* assistSkill, FlowEventList& events);
  Reactions RunSkillAlone(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter& mainTarget,
                          const AssistSkillData* assistSkill, FlowEventList& events);
  void RunCounter(const CounterSkillData& counter, FlowEventList& events);
  void RunAssist(const AssistSkillData& assist, VadovCharacter& mainTarget, FlowEventList& events);
  bool HasAssistLoopLock(const AssistSkillData* assistSkill, const std::vector<AssistSkillData>& assists);

  static constexpr int32_t MAX_ASSIST_LOOP_ITERATIONS = 6;
  // Limits all assists that a selected skill leads to. If each assist triggers several others, the limit above is
  // reached again and again, but never ends them all.
  static constexpr int32_t _maxAssists = 100;
  VadovModel& _vadovModel;
  int32_t _assistLoopIteration = 0;
  int32_t _assistsLeft = 0;
};

}  // namespace Quib::Battle
