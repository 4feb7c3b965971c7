#include "source/Features/BattleView/Director/QuibInputHandler.h"

namespace Quib {

using namespace Battle;

BattleUtils::Decision QuibInputHandler::DecideByItself(const WaitForInputVadovFlowEvent& question) {
  BattlePooledList<VadovActiveSkill*> skills;
  question.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  const VadovActiveSkill* chosen = nullptr;
  for (const VadovActiveSkill* skill : skills) {
    if (!chosen || skill->CurrentCooldown() >= chosen->CurrentCooldown()) chosen = skill;
  }
  const auto& targets = question.ValidTargets;
  return {targets.at(size_t(BattleInstance::GetAutoPlayTarget(targets))), chosen ? chosen->Id : ""};
}

void QuibInputHandler::WaitForInput(const Battle::WaitForInputVadovFlowEvent&) {
  Engine::NotBuilt("QuibInputHandler::WaitForInput");
}
EAutoPlayBehavior QuibInputHandler::GetAutoPlayBehavior() const {
  Engine::NotBuilt("QuibInputHandler::GetAutoPlayBehavior");
}

}  // namespace Quib
