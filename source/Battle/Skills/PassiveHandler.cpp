/*
 * Runs the passives of all fighters in rounds. The first round reacts to the given moment, and
 * what a passive does there is stored in _reactions, which serves as a work list: each entry gets
 * a round of its own, which may append more entries. RunRound passes the results on to the
 * caller's context as they come. Skills that run meanwhile may change the passive list, so places
 * in it must stay stable during a run.
 */
#include "source/Battle/Skills/PassiveHandler.h"

#include <algorithm>

#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/VadovGameplayException.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle {

void PassiveHandler::RunPassives(VadovContext& context, EActivationMoment moment) {
  auto trace = BattleUtils::Trace::Notifier ? BattleUtils::Trace::StartTrace("RunPassives") : nullptr;
  CollectPassives(context.VadovModel);
  _reactions.clear();
  RunRound(context.CurrentOutcomes(), moment, context);
  for (size_t i = 0; i < _reactions.size(); ++i) {
    // Stops at i = 998. By then the first round and 998 reaction rounds (i = 0 to 997) have run,
    // 999 in all, so the round numbered _maxRounds never starts.
    if (i + 2 == _maxRounds) {
      std::string report = DescribeLoop(context, moment, i);
      context.VadovModel.MessageRouter.RaiseLogErrorMessage(report);
      if (trace) trace->SetException(VadovGameplayException(report));
      context.AddEvent<PassiveLoopErrorVadovFlowEvent>();
      return;
    }
    const OutcomeList seen = std::move(_reactions[i].Outcomes);  // moved, because _reactions grows meanwhile
    RunRound(seen, EActivationMoment::AfterSkill, context);
    // Put back because DescribeLoop prints the outcomes of finished reactions too.
    _reactions[i].Outcomes.assign(seen.begin(), seen.end());
  }
}

// Keeps the list of passives from run to run, unless fighters have got or lost skills.
void PassiveHandler::CollectPassives(const VadovModel& model) {
  int32_t changeCount = 0;
  // One sum stands for the skills of all fighters, so this relies on counts that don't go down: a
  // rise and an equal fall would cancel out.
  for (const VadovCharacter* character : model.AllCharacters) changeCount += character->SkillChangeCount();
  if (changeCount == _skillChangeCount) return;
  _skillChangeCount = changeCount;
  _passiveList.clear();
  for (VadovCharacter* character : model.AllCharacters) {
    for (VadovPassiveSkill* skill : character->PassiveSkills()) AddPassiveToList(*skill, *character);
  }
}

// True if running a passive would have no effect, as is mostly the case. Then this function leaves the random and
// previous targets as running the passive would have.
inline bool PassiveHandler::SkipIfIdle(const SkillInfo& passive, EActivationMoment moment,
                                       const VadovContext& reaction) {
  if (!passive.Skill) return true;
  VadovCharacter& owner = *passive.Owner;
  if (!passive.RunsWhileDisabled && owner.IsDisabled()) return true;
  // RunSkill ticks these effects even if the passive itself does nothing, so skipping it would
  // make them last longer.
  if (owner.ActiveEffects.HasTicks(EDurationTickEvent::Skill)) return false;
  // RunQueue passes over the skills of a knocked out owner, but logs an unavailable skill before
  // it checks for that. So only an available one can be skipped here.
  if (owner.IsKnockedOut()) return passive.Skill->Available;
  if (!TriggerHandler::SkipIfIdle(*passive.When, moment, reaction, owner)) return false;
  // InternalRunSkill would have done this before running the skill.
  reaction.VadovModel.Validator().ResetRandomTargets();
  return true;
}

void PassiveHandler::RunRound(OutcomeView seen, EActivationMoment moment, VadovContext& context) {
  VadovStateContext reaction(context.VadovModel);
  // Every passive of the round gets these same outcomes. What one of them does reaches the others
  // as outcomes only in a later round.
  reaction.SetCurrentOutcomes(seen);
  for (size_t i = 0; i < _passiveList.size(); ++i) {  // skills may add others while they run
    if (SkipIfIdle(_passiveList[i], moment, reaction)) continue;
    // Refers to the skill and not to its list entry, which may move when the list grows during
    // RunSkill.
    VadovPassiveSkill& skill = *_passiveList[i].Skill;
    context.VadovModel.SkillHandler->RunSkill(skill, moment, reaction, *_passiveList[i].Owner,
                                              /*ignoreToonKnockedOut=*/false);
    if (reaction.NewOutcomes.empty() && reaction.Events.Count() == 0) continue;

    // Must come before the outcomes are copied, so that neither the caller nor later rounds get to
    // see these.
    reaction.RemoveNew(CounterOutcome::Kinds);
    context.NewOutcomes.Append(reaction.NewOutcomes);
    if (!skill.InjectedSkill) context.Events.Append(reaction.Events);
    reaction.Events.Clear();
    // Leaves an empty list for the next passive. A reaction with events but no outcomes is stored
    // too and gets its round. The pointer to the skill is read again by DescribeLoop, so a skill
    // removed during the run must live until the run ends.
    _reactions.push_back({&skill, std::exchange(reaction.NewOutcomes, OutcomeList())});
  }
}

std::string PassiveHandler::DescribeLoop(const VadovContext& context, EActivationMoment moment,
                                         size_t firstRemaining) const {
  auto describe = [&](const Reaction& reaction) {
    VadovStateContext seen(context.VadovModel);
    seen.SetCurrentOutcomes(reaction.Outcomes);
    return seen.ToString();
  };
  std::string text =
      "!--Start passive loop detected--\nInitial Moment:" + Engine::EnumName(moment) + "\n\n--Passive skill list--\n";
  for (const SkillInfo& info : _passiveList) {
    if (info.Skill && !info.Skill->Id.empty()) text += info.Skill->Id + "\n";
  }
  // These reactions haven't had their round yet. The section after this one lists them again,
  // among all others.
  for (size_t i = firstRemaining; i < _reactions.size(); ++i) {
    text += "\n--Remaining Contexts--\n" + describe(_reactions[i]) + "\n--End Context--\n";
  }
  text += "\n--Executed skills--";
  for (const Reaction& reaction : _reactions) text += "\n" + reaction.Skill->Id + "\n" + describe(reaction);
  return text + "\n!--End passive loop detected--";
}

void PassiveHandler::AddPassiveToList(VadovPassiveSkill& skill, VadovCharacter& owner) {
  // Removed skills keep their place in the list. So passives that are granted and removed again and again would never
  // let a run end.
  static constexpr size_t maxCount = 10000;
  if (_passiveList.size() == maxCount)
    throw EndlessBattleException("Passive skills are added and removed without end.");
  // A toggle must also notice when its condition stops holding, so it is evaluated every time. An
  // unavailable skill must reach RunQueue to be logged.
  const bool mustAlwaysRun = skill.AsToggle() || !skill.Available;
  _passiveList.push_back({&skill, &owner, mustAlwaysRun ? &Preconditions::Always : &skill.When(),
                          /*RunsWhileDisabled=*/skill.Animation.empty()});
}

void PassiveHandler::RemovePassiveFromList(const VadovPassiveSkill& skill, const VadovCharacter& owner) {
  for (SkillInfo& info : _passiveList) {
    // Clears the entry instead of erasing it. Erasing would shift the later entries, and the loop
    // in RunRound, which goes by index, would miss one.
    if (info.Skill && info.Skill->Id == skill.Id && info.Owner->UniqueId == owner.UniqueId) info = {};
  }
}

void LostHpHandler::ApplyLostHp(VadovContext& context) {
  for (VadovCharacter* character : context.VadovModel.AllCharacters) character->ApplyLostHpDamage();
  context.AddEvent<ApplyLostHpFlowEvent>(context.VadovModel.AllCharacters);
}

}  // namespace Quib::Battle
