#include "source/Battle/Flow/SkillUse.h"

#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"

namespace Quib::Battle {

void SkillUse::UseSelectedSkill(FlowEventList& events) {
  _assistLoopIteration = 0;
  _assistsLeft = _maxAssists;
  VadovActiveSkill* skill = _vadovModel.SelectedSkill;
  if (!skill) return;
  RunSkill(*skill, *_vadovModel.TurnOwner, *_vadovModel.SelectedTarget, nullptr, events);
  skill->StartCooldown();
}

void SkillUse::RunSkill(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter& mainTarget,
                        const AssistSkillData* assistSkill, FlowEventList& events) {
  Reactions reactions = RunSkillAlone(skill, perpetrator, mainTarget, assistSkill, events);
  for (const CounterSkillData& counter : reactions.Counters) {
    if (counter.Owner->IsKnockedOut() || counter.Target->IsKnockedOut()) continue;
    _vadovModel.SelectedTarget = counter.Target;
    RunCounter(counter, events);
    _vadovModel.SelectedTarget = &mainTarget;
  }
  if (HasAssistLoopLock(assistSkill, reactions.Assists)) return;
  for (const AssistSkillData& assist : reactions.Assists) {
    const VadovCharacter& assistant = *assist.Assistant;
    if (!assistant.IsKnockedOut() && !assistant.IsStunned() && !assistant.IsFrozen()) {
      RunAssist(assist, mainTarget, events);
    }
  }
}

// Changes the assistant's attack for the duration of an assist: `power` is the multiplier minus one at the beginning,
// and the opposite at the end.
template <class AssistOutcomeKind>
static void StrengthenAssistant(const AssistSkillData& assist, CustomFloat power, VadovCharacter& target,
                                VadovContext& context) {
  auto& outcome = context.AddOutcome<AssistOutcomeKind>(*assist.Outcome->OriginatingEffect, *assist.Assistant, target);
  outcome.Power = power;
  assist.Assistant->Stats.Attack.AddTotalMultiplierBonus(power);
  context.AddEvent<AssistVadovFlowEvent>(assist.Source, assist.Assistant, &target, &outcome);
}

SkillUse::Reactions SkillUse::RunSkillAlone(const ISkill& skill, VadovCharacter& perpetrator,
                                            VadovCharacter& mainTarget, const AssistSkillData* assistSkill,
                                            FlowEventList& events) {
  VadovStateContext context(_vadovModel);
  if (assistSkill) {
    CustomFloat power = assistSkill->DamageMultiplier - CustomFloat::One;
    StrengthenAssistant<RunAssistSkillOutcome>(*assistSkill, power, mainTarget, context);
  }
  _vadovModel.PassiveHandler->RunPassives(context, EActivationMoment::BeforeSelfActiveSkillExecution);
  _vadovModel.SkillHandler->RunSkill(skill, EActivationMoment::ActiveSkillExecution, context, perpetrator, false);

  Reactions reactions;
  if (context.HasNew(CounterOutcome::Kinds)) {
    // A fighter who has only the stun tag doesn't strike back either. The validator would miss them, as it looks for
    // all tags of a stun together.
    context.NewOutcomes.RemoveIf([](const BaseEffectOutcome* outcome) {
      return outcome->As<CounterOutcome>() && outcome->Perpetrator->IsStunned();
    });
    reactions.Counters = _vadovModel.Validator().GetCounterSkillsAndFlagAsExecuted(context.NewOutcomes);
    context.RemoveNew(CounterOutcome::Kinds);
  }
  reactions.Assists = _vadovModel.Validator().GetAssistSkill(context.NewOutcomes);
  context.MoveNewToCurrent();

  if (assistSkill) {
    CustomFloat power = CustomFloat::One - assistSkill->DamageMultiplier;
    StrengthenAssistant<EndAssistOutcome>(*assistSkill, power, mainTarget, context);
    _vadovModel.PassiveHandler->RunPassives(context, EActivationMoment::AfterAssist);
  } else {
    _vadovModel.PassiveHandler->RunPassives(context, EActivationMoment::AfterSkill);
    for (VadovCharacter* character : _vadovModel.AllCharacters) character->SetHasDiedJustNow(false);
  }
  events.Append(context.Events);
  return reactions;
}

// A counter-attack can't trigger other counter-attacks or assists.
void SkillUse::RunCounter(const CounterSkillData& counter, FlowEventList& events) {
  VadovStateContext context(_vadovModel);
  context.AddEvent<CounterVadovFlowEvent>();
  _vadovModel.SkillHandler->RunSkill(*counter.Skill, EActivationMoment::Counter, context, *counter.Owner, false);
  context.RemoveNew(CounterOutcome::Kinds);
  context.MoveNewToCurrent();
  // Adds the counter-attack itself to the outcomes that passives react to.
  context.AddToCurrent(context.AddOutcome<CounterOutcome>(*counter.Owner, *counter.Target));
  _vadovModel.PassiveHandler->RunPassives(context, EActivationMoment::Counter);
  events.Append(context.Events);
}

void SkillUse::RunAssist(const AssistSkillData& assist, VadovCharacter& mainTarget, FlowEventList& events) {
  for (VadovCharacter* target : _vadovModel.Validator().GetTargets(assist.AssistantTarget, *assist.Assistant)) {
    // The assistant may have lost its skills in a reaction to an earlier attack.
    if (target->IsKnockedOut() || assist.Assistant->ActiveSkills().empty()) continue;
    if (_assistsLeft == 0) return;
    --_assistsLeft;
    const ISkill& skill = *assist.Assistant->ActiveSkills().front();
    _vadovModel.SelectedTarget = target;
    RunSkill(skill, *assist.Assistant, *target, &assist, events);
    _vadovModel.SelectedTarget = &mainTarget;
  }
}

// Counts consecutive skills that trigger assists. At the limit, the assists that an assist triggers are dropped, and
// the count starts again.
bool SkillUse::HasAssistLoopLock(const AssistSkillData* assistSkill, const std::vector<AssistSkillData>& assists) {
  if (assists.empty()) return false;
  bool isFull = _assistLoopIteration >= MAX_ASSIST_LOOP_ITERATIONS;
  bool isForeign = _assistLoopIteration != 0 && !assistSkill;
  _assistLoopIteration = isFull || isForeign ? 0 : _assistLoopIteration + 1;
  return assistSkill && isFull;
}

}  // namespace Quib::Battle
