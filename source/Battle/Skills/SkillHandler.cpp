/*
 * Runs a skill along with the skills that it queues, and reports the results to the caller's
 * context. RunSkill puts the skill in _queue, RunQueue works through the queue while running
 * skills may append to it, and InternalRunSkill contains the errors of each one. A regular skill
 * collects its results in a context of its own, which is passed on only at the end. _queue also
 * marks that a run is in progress: RunSkill needs it empty, QueueSkill needs it filled.
 */
#include "source/Battle/Skills/SkillHandler.h"

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Skills/Trigger.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle {

// Without a toggle pointer, the skill runs as a regular one, even if it is a toggle.
void SkillHandler::RunSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context,
                            VadovCharacter& perpetrator, bool ignoreToonKnockedOut) {
  RunSkill(QueuedSkill{&skill, nullptr}, moment, context, perpetrator, ignoreToonKnockedOut);
}

void SkillHandler::RunSkill(VadovPassiveSkill& skill, EActivationMoment moment, VadovContext& context,
                            VadovCharacter& perpetrator, bool ignoreToonKnockedOut) {
  RunSkill(QueuedSkill{&skill, skill.AsToggle()}, moment, context, perpetrator, ignoreToonKnockedOut);
}

void SkillHandler::RunSkill(QueuedSkill skill, EActivationMoment moment, VadovContext& context,
                            VadovCharacter& perpetrator, bool ignoreToonKnockedOut) {
  if (!_queue.empty()) {
    throw Engine::InvalidOperationError("RunSkill cannot be called while resolving a previous skill");
  }
  // Clears the queue on exceptions as well. Otherwise an EndlessBattleException would leave
  // entries behind, and every later RunSkill would throw.
  struct EmptyAtEnd {
    std::vector<QueuedSkill>& Queue;
    ~EmptyAtEnd() { Queue.clear(); }
  } emptyAtEnd{_queue};
  _queue.push_back(skill);
  RunQueue(moment, context, perpetrator, ignoreToonKnockedOut);

  // Effects whose duration is counted in skills count this one, even if it did nothing.
  if (!perpetrator.ActiveEffects.HasTicks(EDurationTickEvent::Skill)) return;
  // Collects the expiry results apart from those of the skill, so that they get an event of their
  // own. There is one tick for each call of RunSkill, however many skills were queued.
  VadovStateContext expired(context.VadovModel);
  perpetrator.ActiveEffects.HandleTick(expired, EDurationTickEvent::Skill);
  if (expired.NewOutcomes.empty()) return;
  context.NewOutcomes.Append(expired.NewOutcomes);
  context.AddEvent<OutOfTurnOutcomesVadovFlowEvent>(expired.NewOutcomes);
}

// The queue keeps only the pointer, so the skill must live until its turn has come. It will run
// with the moment, context and perpetrator of the current run.
void SkillHandler::QueueSkill(const ISkill& skill) {
  if (_queue.empty()) throw Engine::InvalidOperationError("Cannot queue a skill if not resolving a skill.");
  _queue.push_back({&skill, nullptr});
}

void SkillHandler::RunQueue(EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                            bool ignoreToonKnockedOut) {
  const BattleLoggerMessageRouter& log = context.VadovModel.MessageRouter;
  for (size_t i = 0; i < _queue.size(); ++i) {
    // A copy, because a skill that queues another one may make the vector move its entries.
    QueuedSkill queued = _queue[i];
    const ISkill& skill = *queued.Skill;
    // Skipped skills count towards this limit too. The skills still waiting are dropped.
    if (i == _maxSkillsPerRun) {
      log.RaiseLogErrorMessage("[SkillHandler::RunQueue] Skills trigger each other without end, the last one is '{0}'.",
                               skill.Name);
      return;
    }
    // Must stay ahead of the check for a knockout, because PassiveHandler::SkipIfIdle counts on an
    // unavailable skill being logged even then.
    if (!skill.Available) {
      log.RaiseLogErrorMessage(
          "[SkillHandler::RunQueue] Attempting to execute invalid skill: '{0}'. This execution will be ignored. "
          "Exception message:\n{1}",
          skill.Name, skill.ExceptionMessage);
      continue;
    }
    // Checked anew for each skill, because an earlier one in the queue may have knocked out the
    // perpetrator.
    if (perpetrator.IsKnockedOut() && !ignoreToonKnockedOut) continue;
    InternalRunSkill(queued, moment, context, perpetrator);
  }
}

// Call this only inside a catch block, because std::current_exception gives null elsewhere.
static void LogFailure(const ISkill& skill, EActivationMoment moment, const VadovContext& context,
                       const VadovCharacter& perpetrator) {
  context.VadovModel.MessageRouter.RaiseLogErrorMessage(
      "Exception while attempting to run a skill.\n - Moment: {0}\n - Skill name: {1}\n - Skill owner:\n{2}\n"
      " - Context: {{\n{3}\n}}\n\n - Exception: {{\n{4}\n}}",
      Engine::EnumName(moment), skill.Name, perpetrator.ToString(), context.ToString(),
      Engine::ErrorText(std::current_exception()));
}

void SkillHandler::InternalRunSkill(QueuedSkill skill, EActivationMoment moment, VadovContext& context,
                                    VadovCharacter& perpetrator) {
  VadovModel& model = context.VadovModel;
  VadovValidator& validator = model.Validator();
  // Both are saved before the skill can change them, for use in the handler below.
  const VadovValidator::TargetDepth depth = validator.GetTargetDepth();
  VadovCharacter* const selectedTarget = model.SelectedTarget;
  try {
    validator.ResetRandomTargets();
    if (skill.Toggle) {
      RunToggleSkill(*skill.Toggle, moment, context, perpetrator);
    } else {
      RunRegularSkill(*skill.Skill, moment, context, perpetrator);
    }
  } catch (const EndlessBattleException&) {
    throw;  // ends the whole battle, not only this skill
  } catch (const std::exception&) {
    // Resets only the targets. What the skill has already done to the fighters stays.
    validator.RestoreTargetDepth(depth);
    // A failed skill doesn't stop the queue: RunQueue goes on with the next one, which finds the
    // former targets.
    model.SelectedTarget = selectedTarget;
    LogFailure(*skill.Skill, moment, context, perpetrator);
  }
}

void SkillHandler::RunRegularSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context,
                                   VadovCharacter& perpetrator) {
  VadovModel& model = context.VadovModel;
  // If a trigger throws, this context is lost, so the caller gets none of the outcomes or events
  // that the regular skill had gathered.
  VadovSkillContext skillContext(&skill, model);
  skillContext.CopyAllOutcomesOf(context);
  for (const Trigger& trigger : skill.Triggers()) {
    model.TriggerHandler->RunTrigger(trigger, moment, skillContext, perpetrator);
  }
  for (BaseVadovFlowEvent* flowEvent : skillContext.Events) {
    // The other events of the triggers are left out. Idle swaps are passed on before the check
    // below, so they are reported even if the passive doesn't count as successful.
    if (flowEvent->As<IdleSwapVadovFlowEvent>()) context.Events.Add(*flowEvent);
  }
  OutcomeList& outcomes = skillContext.NewOutcomes;
  // An active skill is reported even without any outcome. A passive without outcomes ends here,
  // with no score, achievement or skill event.
  if (skill.SkillType != ESkillType::Active && !IsSuccessfulPassiveSkill(outcomes)) return;

  model.ScoringModule->HandleScores(EVadovFlowState::None, skillContext);
  model.BattleAchievementModule->HandleBattleAchievements(EVadovFlowState::None, skillContext);
  context.NewOutcomes.Append(outcomes);
  context.AddEvent<CharacterSkillVadovFlowEvent>(skill, perpetrator, outcomes);
  // Knockouts share one event, while each revival gets its own. Two knockouts and one revival give
  // a skill event, then one knockout event with two fighters, then one revive event.
  Fighters knockedOut;
  for (const BaseEffectOutcome* outcome : outcomes) {
    if (outcome->As<KnockoutOutcome>()) knockedOut.push_back(outcome->Target);
  }
  if (!knockedOut.empty()) context.AddEvent<KOVadovFlowEvent>(std::move(knockedOut), model.TurnCount);
  for (const BaseEffectOutcome* outcome : outcomes) {
    if (outcome->As<ReviveOutcome>()) context.AddEvent<ReviveVadovFlowEvent>(*outcome->Target);
  }
}

// A passive that only missed has not acted, unless it tried to do damage.
bool SkillHandler::IsSuccessfulPassiveSkill(OutcomeView outcomes) {
  // An empty list gives false. So does a lone miss of an effect that does no damage, while a lone
  // miss of a DamageEffect gives true.
  return std::ranges::any_of(outcomes, [](const BaseEffectOutcome* outcome) {
    return !outcome->As<MissOutcome>() || outcome->OriginatingEffect->As<DamageEffect>();
  });
}

void SkillHandler::RunToggleSkill(VadovPassiveToggleSkill& toggleSkill, EActivationMoment moment, VadovContext& context,
                                  VadovCharacter& perpetrator) {
  VadovStateContext happened(context.VadovModel);
  happened.CopyAllOutcomesOf(context);
  bool isOn = toggleSkill.Condition->Evaluate(moment, happened, perpetrator).HasPassed;
  // Only a change has any effect. While the condition keeps holding, the skill isn't run again.
  if (isOn == toggleSkill.IsTurnedOn()) return;
  toggleSkill.Toggle(isOn);
  context.AddEvent<CharacterToggleSkillFlowEvent>(perpetrator, toggleSkill, isOn);
  // The toggle event is already added, so switching on is reported even if the skill then has no
  // outcomes.
  if (isOn) return RunRegularSkill(toggleSkill, moment, context, perpetrator);
  // Marks where the new outcomes begin. With 3 outcomes before and 5 after the loop, the event
  // gets the last 2.
  const size_t knownCount = context.NewOutcomes.size();
  for (VadovCharacter* character : context.VadovModel.AllCharacters) {
    // Every fighter is asked, not just the perpetrator, because the skill may have put effects on
    // others.
    character->ActiveEffects.HandleToggle(context, toggleSkill);
  }
  context.AddEvent<OutOfTurnOutcomesVadovFlowEvent>(OutcomeView(context.NewOutcomes).subspan(knownCount));
}

}  // namespace Quib::Battle
