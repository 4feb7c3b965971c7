#pragma once

#include <optional>
#include <string_view>

#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

struct VadovAITurnData;

// The decision of a computer-controlled fighter for its next action.
struct VadovAIBehaviourContext {
  std::optional<std::string_view> SkillId;    // "": no skill; none before the first decision
  VadovCharacter* OverwriteTarget = nullptr;  // null: one of the valid targets at random
  bool IsValid() const { return SkillId.has_value(); }
  void Clear() {
    SkillId = "";
    OverwriteTarget = nullptr;
  }
};

// Turns a fighter's authored behaviour into a decision.
class VadovAIBehaviorController {
 public:
  explicit VadovAIBehaviorController(VadovModel& vadovModel) : _vadovModel(vadovModel) {}
  VadovAIBehaviourContext Context;
  void Clear() { Context.Clear(); }
  void ProcessAIBehavior(VadovCharacter& character);

 private:
  void ChooseSkill(const VadovAITurnData& turn, const VadovCharacter& character, bool mustIgnoreSilencedState,
                   CharacterSet xTargets);

  VadovModel& _vadovModel;
};

}  // namespace Quib::Battle
