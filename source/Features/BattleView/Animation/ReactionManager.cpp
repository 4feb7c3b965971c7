#include "source/Features/BattleView/Animation/ReactionManager.h"

#include "engine/core/Error.h"

namespace Quib {

void ReactionManager::ResetReactions() { Engine::NotBuilt("ReactionManager::ResetReactions"); }
void ReactionManager::SetReactions(Battle::OutcomeView) { Engine::NotBuilt("ReactionManager::SetReactions"); }
void ReactionManager::ExecuteAttackerReaction() { Engine::NotBuilt("ReactionManager::ExecuteAttackerReaction"); }
void ReactionManager::ExecuteDefendersReactions() { Engine::NotBuilt("ReactionManager::ExecuteDefendersReactions"); }

}  // namespace Quib
