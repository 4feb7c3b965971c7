#pragma once

#include <cstdint>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

// The turn owner uses the chosen skill, and all that this sets off is played to its end: passives, counter-attacks,
// assists, which may be countered and assisted in turn.
class SkillUse {
 public:
  explicit SkillUse(VadovModel& vadovModel) : _vadovModel(vadovModel) {}
  void UseSelectedSkill(FlowEventList& events);  // none selected: nothing
  void ResetAssistLoop() { _assistLoopIteration = 0; }

 private:
  void RunSkill(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter* mainTarget,
                const AssistSkillData* assistSkill, FlowEventList& events);
  bool HasAssistLoopLock(const AssistSkillData* assistSkill, const std::vector<AssistSkillData>& assists);

  static constexpr int32_t MAX_ASSIST_LOOP_ITERATIONS = 6;
  VadovModel& _vadovModel;
  int32_t _assistLoopIteration = 0;
};

}  // namespace Quib::Battle
