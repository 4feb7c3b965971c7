#pragma once

#include <cstdint>
#include <vector>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

// The turn owner uses the chosen skill, and all that this sets off is played to its end: passives, counter-attacks,
// assists, which may be countered and assisted in turn.
class SkillUse {
 public:
  explicit SkillUse(VadovModel& vadovModel) : _vadovModel(vadovModel) {}
  void UseSelectedSkill(FlowEventList& events);  // none selected: nothing

 private:
  struct Answers {
    std::vector<CounterSkillData> Counters;
    std::vector<AssistSkillData> Assists;
  };
  // One use with its answers. `assistSkill`: what called for this use, if it is an assist.
  void RunSkill(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter& mainTarget,
                const AssistSkillData* assistSkill, FlowEventList& events);
  Answers RunSkillAlone(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter& mainTarget,
                        const AssistSkillData* assistSkill, FlowEventList& events);
  void RunCounter(const CounterSkillData& counter, FlowEventList& events);
  void RunAssist(const AssistSkillData& assist, VadovCharacter& mainTarget, FlowEventList& events);
  bool HasAssistLoopLock(const AssistSkillData* assistSkill, const std::vector<AssistSkillData>& assists);

  static constexpr int32_t MAX_ASSIST_LOOP_ITERATIONS = 6;
  // Where each assist calls for several, the limit above is reached again and again, and never ends them all.
  static constexpr int32_t _mostAssists = 100;
  VadovModel& _vadovModel;
  int32_t _assistLoopIteration = 0;
  int32_t _assistsLeft = 0;
};

}  // namespace Quib::Battle
