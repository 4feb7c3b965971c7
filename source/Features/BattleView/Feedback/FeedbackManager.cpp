#include "source/Features/BattleView/Feedback/FeedbackManager.h"

#include "engine/core/Error.h"

namespace Quib {

void FeedbackManager::ProcessFeedbacks(Battle::OutcomeView) { Engine::NotBuilt("FeedbackManager::ProcessFeedbacks"); }
void FeedbackManager::FlushFeedbacks() { Engine::NotBuilt("FeedbackManager::FlushFeedbacks"); }
void FeedbackManager::FlushFeedbacks(int32_t) { Engine::NotBuilt("FeedbackManager::FlushFeedbacks"); }
void FeedbackManager::FlushFeedbacksDelayed(float) { Engine::NotBuilt("FeedbackManager::FlushFeedbacksDelayed"); }
void FeedbackManager::ResetFeedbackSystem() { Engine::NotBuilt("FeedbackManager::ResetFeedbackSystem"); }

}  // namespace Quib
