#include "source/Battle/Skills/PassiveHandler.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void PassiveHandler::RunPassives(VadovContext& context, EActivationMoment moment) {
  Engine::NotBuilt("PassiveHandler::RunPassives");
}
void PassiveHandler::AddPassiveToList(VadovPassiveSkill& skill, VadovCharacter& owner) {
  Engine::NotBuilt("PassiveHandler::AddPassiveToList");
}
void PassiveHandler::RemovePassiveFromList(const VadovPassiveSkill& skill, const VadovCharacter& owner) {
  Engine::NotBuilt("PassiveHandler::RemovePassiveFromList");
}
void LostHpHandler::ApplyLostHp(VadovContext& context) { Engine::NotBuilt("LostHpHandler::ApplyLostHp"); }

}  // namespace Quib::Battle
