#pragma once

#include <string>
#include <utility>

#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Skills/Outcomes.h"

namespace Quib::Battle {

class VadovModel;
struct Trigger;

// The context in which a skill, a trigger, or the rules themselves run. Contains the earlier outcomes and collects the
// new ones, which the outer context takes over at the end.
class VadovContext {
 public:
  Battle::VadovModel& VadovModel;
  OutcomeList NewOutcomes;  // in the order of production
  FlowEventList Events;

  virtual ~VadovContext() = default;
  VadovContext(const VadovContext&) = delete;
  VadovContext& operator=(const VadovContext&) = delete;

  // The earlier outcomes, which conditions read.
  OutcomeView CurrentOutcomes() const { return _current; }
  OutcomeKinds CurrentKinds() const { return _currentKinds; }  // the classes of these outcomes
  // Refers to the outcomes without copying them, so they must not change meanwhile.
  void SetCurrentOutcomes(OutcomeView outcomes);
  void ShareCurrentOutcomesOf(const VadovContext& other) {
    _current = other._current;
    _currentKinds = other._currentKinds;
  }
  // Makes the current and the new outcomes of the other context the current ones of this context.
  void CopyAllOutcomesOf(const VadovContext& other);
  void AddToCurrent(BaseEffectOutcome& outcome);
  void MoveNewToCurrent();
  bool HasNew(OutcomeKinds kinds) const { return (KindsIn(NewOutcomes) & kinds) != 0; }
  void RemoveNew(OutcomeKinds kinds);
  void TakeOver(const VadovContext& lower);  // takes the results of an inner context

  template <class T, class... A>
  T& AddOutcome(A&&... arguments) {
    _arena.CountStep();
    T& outcome = _arena.Make<T>(std::forward<A>(arguments)...);
    NewOutcomes.push_back(&outcome);
    return outcome;
  }
  template <class T>
  bool IsWanted() const {  // check this before collecting expensive data
    return (_wantedEvents & EventKindsOf(T::OwnKind)) != 0;
  }
  template <class T, class... A>
  void AddEvent(A&&... arguments) {
    if (IsWanted<T>()) {
      Events.Add(_arena.Make<T>(std::forward<A>(arguments)...));
    } else {
      Events.AddUnseen();
    }
  }
  std::string ToString() const;

 protected:
  explicit VadovContext(Battle::VadovModel& model);

 private:
  void AddToCurrent(OutcomeView outcomes);

  BattleArena& _arena;
  const FlowEventKinds& _wantedEvents;
  OutcomeKinds _currentKinds = 0;
  OutcomeView _current;
  OutcomeList _ownCurrent;  // the current outcomes, once some were added
};

// A context outside of any skill.
class VadovStateContext : public VadovContext {
 public:
  explicit VadovStateContext(Battle::VadovModel& model) : VadovContext(model) {}
};

class VadovSkillContext : public VadovContext {
 public:
  const ISkill* const Skill;  // null if the rules run something themselves
  VadovSkillContext(const ISkill* skill, Battle::VadovModel& model) : VadovContext(model), Skill(skill) {}
};

class VadovTriggerContext : public VadovSkillContext {
 public:
  const Battle::Trigger* const Trigger;
  VadovTriggerContext(const Battle::Trigger* trigger, const ISkill* skill, Battle::VadovModel& model)
      : VadovSkillContext(skill, model), Trigger(trigger) {}
};

}  // namespace Quib::Battle
