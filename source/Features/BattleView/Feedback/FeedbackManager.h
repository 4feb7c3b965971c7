#pragma once

#include "engine/core/Routine.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

// Collects the outcomes of a skill until its clip marks the moment of the hit, then shows them.
class FeedbackManager : public StagePart {
 public:
  using StagePart::StagePart;

  void ProcessFeedbacks(Battle::OutcomeView outcomes);
  void FlushFeedbacks();                      // all steps from 0 on; drops those below 0
  void FlushFeedbacks(int32_t feedbackStep);  // only that step
  void FlushFeedbacksDelayed(float delay);    // seconds; the view is busy until then
  void ResetFeedbackSystem();                 // the battle is over
  void HideAllTextFeedback();                 // the texts that are visible over fighters

 private:
  using Outcomes = std::vector<Battle::BaseEffectOutcome*>;
  Engine::Routine WaitAndFlush(float delay);
  void Show(const Outcomes& outcomes);

  Outcomes _outcomes;
  Engine::RoutineHandle _delayedFlush;
};

}  // namespace Quib
