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
    if (i + 2 == _maxRounds) {
      std::string report = DescribeLoop(context, moment, i);
      context.VadovModel.MessageRouter.RaiseLogErrorMessage(report);
      if (trace) trace->SetException(VadovGameplayException(report));
      context.AddEvent<PassiveLoopErrorVadovFlowEvent>();
      return;
    }
    const OutcomeList seen = std::move(_reactions[i].Outcomes);  // here it stays in its place
    RunRound(seen, EActivationMoment::AfterSkill, context);
    _reactions[i].Outcomes.assign(seen.begin(), seen.end());
  }
}

PassiveHandler::SkillInfo::SkillInfo(VadovPassiveSkill& skill, VadovCharacter& owner)
    : Skill(&skill),
      Owner(&owner),
      When(skill.AsToggle() || !skill.Available ? &Occasions::Always : &skill.When()),
      Toggle(skill.AsToggle()),
      IsAvailable(skill.Available),
      RunsWhileDisabled(skill.Animation.empty()) {}

// Of what a condition depends on; -1: that isn't counted.
static int64_t CountChanges(Condition::Source source, const VadovModel& model, const VadovCharacter& owner) {
  if (source == Condition::Source::Anything) return -1;
  if (source == Condition::Source::Self) return owner.ChangeCount();
  int64_t count = 0;
  for (const VadovCharacter* character : model.AllCharacters) count += character->ChangeCount();
  return count;
}

inline bool PassiveHandler::SkillInfo::CanRun() const {
  return Skill && !Owner->IsKnockedOut() && (RunsWhileDisabled || !Owner->IsDisabled());
}

// Running such a passive would leave no other trace than this and new random targets. Asked of each in every sweep, so
// it stands in the loop.
[[gnu::always_inline]] inline bool PassiveHandler::SkillInfo::HasNothingToDo(EActivationMoment moment,
                                                                             VadovContext& reaction) {
  if (!RunsWhileDisabled && Owner->IsDisabled()) return true;
  if (!IsAvailable || Owner->ActiveEffects.HasTicks(EDurationTickEvent::Skill)) return false;
  if (Owner->IsKnockedOut()) return true;
  if (!Toggle) {
    return TriggerHandler::PassOver(*When, moment, reaction, *Owner) ||
           TriggerHandler::PassOver(Skill->Triggers(), moment, reaction, *Owner);
  }
  const Condition& condition = *Toggle->Condition;
  const int64_t changeCount = CountChanges(condition.DependsOn, reaction.VadovModel, *Owner);
  if (changeCount != -1 && changeCount == SettledAt) {
    reaction.VadovModel.Validator().PassTargets(condition.LooksUp, *Owner);
    return true;
  }
  if (condition.Foresee(moment, reaction, *Owner) != Toggle->IsTurnedOn()) return false;
  SettledAt = changeCount;
  return true;
}

// The next passive whose occasion has come. Most wait, so this runs through them as fast as it can.
size_t PassiveHandler::FindOccasion(size_t first, EActivationMoment moment, OutcomeKinds happened) const {
  const SkillInfo* const passives = _passiveList.data();
  const SkillInfo* const end = passives + _passiveList.size();
  const SkillInfo* passive = passives + first;
  while (passive < end && !(*passive->When)[moment].HasCome(happened)) ++passive;
  return size_t(passive - passives);
}

// Leaves whom these look up while they wait: the last one that could run.
void PassiveHandler::PassOver(size_t first, size_t end, EActivationMoment moment, VadovModel& model) const {
  for (size_t i = end; i-- > first;) {
    const SkillInfo& passive = _passiveList[i];
    const ETargetType looksUp = (*passive.When)[moment].LooksUp;
    if (looksUp != ETargetType::None && passive.CanRun()) {
      return model.Validator().PassTargets(looksUp, *passive.Owner);
    }
  }
}

static bool HasSkillTicks(const VadovModel& model) {
  return std::ranges::any_of(model.AllCharacters, [](const VadovCharacter* character) {
    return character->ActiveEffects.HasTicks(EDurationTickEvent::Skill);
  });
}

// The same ones from sweep to sweep, unless fighters have won or lost skills.
void PassiveHandler::CollectPassives(const VadovModel& model) {
  int32_t changeCount = 0;
  for (const VadovCharacter* character : model.AllCharacters) changeCount += character->SkillChangeCount();
  if (changeCount == _skillChangeCount) return;
  _skillChangeCount = changeCount;
  _passiveList.clear();
  for (VadovCharacter* character : model.AllCharacters) {
    for (const auto& skill : character->PassiveSkills()) _passiveList.emplace_back(*skill, *character);
  }
}

void PassiveHandler::RunRound(OutcomeView seen, EActivationMoment moment, VadovContext& context) {
  VadovModel& model = context.VadovModel;
  VadovStateContext reaction(model);
  reaction.SeeOutcomes(seen);
  bool mustTick = HasSkillTicks(model);  // then each passive has to run, also one that waits
  size_t idleFrom = 0;
  for (size_t i = 0;; ++i) {
    if (!mustTick) {
      const size_t next = FindOccasion(i, moment, reaction.CurrentKinds());
      PassOver(std::exchange(i, next), next, moment, model);
    }
    if (i >= _passiveList.size()) break;
    if (!_passiveList[i].Skill || _passiveList[i].HasNothingToDo(moment, reaction)) continue;
    VadovPassiveSkill* skill = _passiveList[i].Skill;
    model.SkillHandler->RunSkill(*skill, moment, reaction, *_passiveList[i].Owner, /*ignoreToonKnockedOut=*/false);
    mustTick = HasSkillTicks(model);
    if (skill->Available) idleFrom = i + 1;
    if (reaction.NewOutcomes.empty() && reaction.Events.Count() == 0) continue;

    reaction.RemoveNew(CounterOutcome::Kinds);
    context.NewOutcomes.Append(reaction.NewOutcomes);
    if (!skill->InjectedSkill) context.Events.Append(reaction.Events);
    reaction.Events.Clear();
    _reactions.push_back({skill, std::exchange(reaction.NewOutcomes, OutcomeList())});
  }
  const auto idle = std::span(_passiveList).subspan(idleFrom);
  if (std::ranges::any_of(idle, &SkillInfo::CanRun)) model.Validator().ResetRandomTargets();
}

std::string PassiveHandler::DescribeLoop(const VadovContext& context, EActivationMoment moment,
                                         size_t firstRemaining) const {
  auto describe = [&](const Reaction& reaction) {
    VadovStateContext seen(context.VadovModel);
    seen.SeeOutcomes(reaction.Outcomes);
    return seen.ToString();
  };
  std::string text =
      "!--Start passive loop detected--\nInitial Moment:" + Engine::EnumName(moment) + "\n\n--Passive skill list--\n";
  for (const SkillInfo& info : _passiveList) {
    if (info.Skill && !info.Skill->Id.empty()) text += info.Skill->Id + "\n";
  }
  for (size_t i = firstRemaining; i < _reactions.size(); ++i) {
    text += "\n--Remaining Contexts--\n" + describe(_reactions[i]) + "\n--End Context--\n";
  }
  text += "\n--Executed skills--";
  for (const Reaction& reaction : _reactions) text += "\n" + reaction.Skill->Id + "\n" + describe(reaction);
  return text + "\n!--End passive loop detected--";
}

void PassiveHandler::AddPassiveToList(VadovPassiveSkill& skill, VadovCharacter& owner) {
  // Skills that come and go by turns would keep one sweep busy for ever: what has gone keeps its place.
  static constexpr size_t _most = 10000;
  if (_passiveList.size() == _most) throw EndlessBattleException("Passive skills come and go without end.");
  _passiveList.emplace_back(skill, owner);
}

void PassiveHandler::RemovePassiveFromList(const VadovPassiveSkill& skill, const VadovCharacter& owner) {
  for (SkillInfo& info : _passiveList) {
    if (info.Skill && info.Skill->Id == skill.Id && info.Owner->UniqueId == owner.UniqueId) info = {};
  }
}

void LostHpHandler::ApplyLostHp(VadovContext& context) {
  for (VadovCharacter* character : context.VadovModel.AllCharacters) character->ApplyLostHpDamage();
  context.AddEvent<ApplyLostHpFlowEvent>(context.VadovModel.AllCharacters);
}

}  // namespace Quib::Battle
