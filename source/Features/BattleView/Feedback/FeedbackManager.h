#pragma once

#include "engine/core/Routine.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

// Holds back what a skill has done until its clip says that the blow lands, then shows it.
class FeedbackManager : public StagePart {
 public:
  using StagePart::StagePart;

  void ProcessFeedbacks(Battle::OutcomeView outcomes);
  void FlushFeedbacks();                      // all, but those of a step below 0, which are never shown
  void FlushFeedbacks(int32_t feedbackStep);  // the others wait
  void FlushFeedbacksDelayed(float delay);    // seconds; the view is busy until then
  void ResetFeedbackSystem();                 // the battle is over
  void HideAllTextFeedback();                 // the texts that stand over fighters

 private:
  using Outcomes = std::vector<Battle::BaseEffectOutcome*>;
  Engine::Routine WaitAndFlush(float delay);
  void Show(const Outcomes& outcomes);

  Outcomes _outcomes;
  Engine::RoutineHandle _delayedFlush;
};

}  // namespace Quib
