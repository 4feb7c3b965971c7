#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Skills/Enumerations.h"

// All events that a battle sends to its listeners. They point to the battle's own fighters, skills and outcomes, which
// a VadovFlowEventArgs keeps alive.

namespace Quib::Battle {

class ActiveEffect;
class BattleInstance;
class Tag;
class VadovCharacter;
class VadovPassiveToggleSkill;
struct BaseEffectOutcome;
struct ISkill;

ENUM(EFlowEventKind, ActionTimerUpdateFlowEvent, ActiveEffectTickFlowEvent, AIInputVadovFlowEvent, ApplyLostHpFlowEvent,
     AssistVadovFlowEvent, BattleBeforeEndFlowEvent, BattleBeforeStartFlowEvent, BattleEndFlowEvent,
     BattleLateStartFlowEvent, BattleStartFlowEvent, CharacterSkillVadovFlowEvent, CharacterToggleSkillFlowEvent,
     CounterVadovFlowEvent, DebuffAbsoluteResistanceVadovFlowEvent, DebuffAccuracyVadovFlowEvent,
     DebuffResistanceVadovFlowEvent, IdleSwapVadovFlowEvent, KOVadovFlowEvent, OutOfTurnOutcomesVadovFlowEvent,
     PassiveLoopErrorVadovFlowEvent, ReviveVadovFlowEvent, StateChangeVadovFlowEvent, TurnStartFlowEvent,
     WaitForInputVadovFlowEvent)

// A set of event classes, one bit each, that a listener wants to get. Events that nobody wants aren't created.
using FlowEventKinds = uint32_t;
template <class... E>
constexpr FlowEventKinds EventKindsOf(E... kinds) {
  return ((1u << int32_t(kinds)) | ... | 0u);
}
inline constexpr FlowEventKinds AllFlowEvents = ~0u;
// The events that the flow itself needs to go on.
inline constexpr FlowEventKinds NeededFlowEvents =
    EventKindsOf(EFlowEventKind::AIInputVadovFlowEvent, EFlowEventKind::IdleSwapVadovFlowEvent,
                 EFlowEventKind::StateChangeVadovFlowEvent, EFlowEventKind::WaitForInputVadovFlowEvent);

struct BaseVadovFlowEvent {
  const EFlowEventKind Kind;

  template <class T>
  T* As() {
    return Kind == T::OwnKind ? static_cast<T*>(this) : nullptr;
  }
  template <class T>
  const T* As() const {
    return Kind == T::OwnKind ? static_cast<const T*>(this) : nullptr;
  }

 protected:
  explicit BaseVadovFlowEvent(EFlowEventKind kind) : Kind(kind) {}
  ~BaseVadovFlowEvent() = default;  // not virtual: the arena knows the exact class
};
template <EFlowEventKind K>
struct FlowEventOf : BaseVadovFlowEvent {
  static constexpr EFlowEventKind OwnKind = K;
  FlowEventOf() : BaseVadovFlowEvent(K) {}
};

using Fighters = std::vector<VadovCharacter*>;
using Outcomes = std::vector<BaseEffectOutcome*>;
using BattleInputDelegate = Engine::Callback<void(VadovCharacter&, const std::string& skillId)>;

struct ActionTimerUpdateFlowEvent : FlowEventOf<EFlowEventKind::ActionTimerUpdateFlowEvent> {
  Fighters Characters;
  std::vector<CustomFloat> FromValue;  // empty if unknown
  std::vector<CustomFloat> ToValue;
  float AnimationDuration = 0;

  // Uses the current timers as the values that were reached.
  ActionTimerUpdateFlowEvent(std::span<VadovCharacter* const> characters, std::span<const CustomFloat> initialValue,
                             float animationDuration);
  ActionTimerUpdateFlowEvent(VadovCharacter& character, CustomFloat toValue, float animationDuration);
};

// All active effects of every fighter with their remaining ticks, as they were at that time.
struct ActiveEffectTickFlowEvent : FlowEventOf<EFlowEventKind::ActiveEffectTickFlowEvent> {
  struct ActiveEffectTick {
    Battle::ActiveEffect* ActiveEffect;
    std::span<const Tag> AppliedTags;  // of the effect
    int32_t Value;
  };
  struct VadovCharacterActiveEffectsTick {
    VadovCharacter* Character;
    std::vector<ActiveEffectTick> ActiveEffectTicks;
  };
  std::vector<VadovCharacterActiveEffectsTick> VadovCharacterActiveEffectsTicks;
  EActiveEffectEvent TickEvent;

  ActiveEffectTickFlowEvent(std::span<VadovCharacter* const> characters, EActiveEffectEvent tickEvent);
};

struct AIInputVadovFlowEvent : FlowEventOf<EFlowEventKind::AIInputVadovFlowEvent> {
  std::string_view SkillId;  // of the battle's own skill; "" for none
  VadovCharacter* Target;
  AIInputVadovFlowEvent(std::string_view skillId, VadovCharacter* target) : SkillId(skillId), Target(target) {}
};

struct ApplyLostHpFlowEvent : FlowEventOf<EFlowEventKind::ApplyLostHpFlowEvent> {
  Fighters VadovCharacters;
  explicit ApplyLostHpFlowEvent(std::span<VadovCharacter* const> characters)
      : VadovCharacters(characters.begin(), characters.end()) {}
};

struct AssistVadovFlowEvent : FlowEventOf<EFlowEventKind::AssistVadovFlowEvent> {  // begins and ends an assist
  VadovCharacter* Source;
  VadovCharacter* Assistant;
  VadovCharacter* AssistantTarget;
  BaseEffectOutcome* Outcome;
  AssistVadovFlowEvent(VadovCharacter* source, VadovCharacter* assistant, VadovCharacter* assistantTarget,
                       BaseEffectOutcome* outcome)
      : Source(source), Assistant(assistant), AssistantTarget(assistantTarget), Outcome(outcome) {}
};

struct BattleBeforeStartFlowEvent : FlowEventOf<EFlowEventKind::BattleBeforeStartFlowEvent> {
  Fighters AllCharacters;
  std::string CharacterLog;
  explicit BattleBeforeStartFlowEvent(std::span<VadovCharacter* const> allCharacters);
};
struct BattleBeforeEndFlowEvent : FlowEventOf<EFlowEventKind::BattleBeforeEndFlowEvent> {
  Fighters AllCharacters;
  std::string CharacterLog;
  explicit BattleBeforeEndFlowEvent(std::span<VadovCharacter* const> allCharacters);
};
struct BattleStartFlowEvent : FlowEventOf<EFlowEventKind::BattleStartFlowEvent> {};
struct BattleLateStartFlowEvent : FlowEventOf<EFlowEventKind::BattleLateStartFlowEvent> {};
struct BattleEndFlowEvent : FlowEventOf<EFlowEventKind::BattleEndFlowEvent> {  // made by the battle's director
  std::shared_ptr<Battle::BattleInstance> EndedBattleInstance;
  int32_t Stars = 0;
  bool IsSurrender = false;
};

struct CharacterSkillVadovFlowEvent : FlowEventOf<EFlowEventKind::CharacterSkillVadovFlowEvent> {
  const ISkill* UsedSkill;
  VadovCharacter* Source;
  Outcomes EffectOutcomes;
  CharacterSkillVadovFlowEvent(const ISkill& usedSkill, VadovCharacter& source,
                               std::span<BaseEffectOutcome* const> effectOutcomes)
      : UsedSkill(&usedSkill), Source(&source), EffectOutcomes(effectOutcomes.begin(), effectOutcomes.end()) {}
};

struct CharacterToggleSkillFlowEvent : FlowEventOf<EFlowEventKind::CharacterToggleSkillFlowEvent> {
  VadovPassiveToggleSkill* ToggleSkill;
  bool ToggleValue;
  VadovCharacter* Owner;
  CharacterToggleSkillFlowEvent(VadovCharacter& owner, VadovPassiveToggleSkill& toggleSkill, bool toggleValue)
      : ToggleSkill(&toggleSkill), ToggleValue(toggleValue), Owner(&owner) {}
};

struct CounterVadovFlowEvent : FlowEventOf<EFlowEventKind::CounterVadovFlowEvent> {};  // begins a counter-attack

struct DebuffResistanceVadovFlowEvent : FlowEventOf<EFlowEventKind::DebuffResistanceVadovFlowEvent> {
  BaseEffectOutcome* Outcome;
  explicit DebuffResistanceVadovFlowEvent(BaseEffectOutcome& outcome) : Outcome(&outcome) {}
};
struct DebuffAbsoluteResistanceVadovFlowEvent : FlowEventOf<EFlowEventKind::DebuffAbsoluteResistanceVadovFlowEvent> {
  BaseEffectOutcome* Outcome;
  explicit DebuffAbsoluteResistanceVadovFlowEvent(BaseEffectOutcome& outcome) : Outcome(&outcome) {}
};
struct DebuffAccuracyVadovFlowEvent : FlowEventOf<EFlowEventKind::DebuffAccuracyVadovFlowEvent> {
  BaseEffectOutcome* Outcome;
  explicit DebuffAccuracyVadovFlowEvent(BaseEffectOutcome& outcome) : Outcome(&outcome) {}
};

struct IdleSwapVadovFlowEvent : FlowEventOf<EFlowEventKind::IdleSwapVadovFlowEvent> {
  std::string IdleAnimationName;
  VadovCharacter* Target;
  EActiveEffectEvent EffectEvent;
  IdleSwapVadovFlowEvent(std::string_view idleAnimation, VadovCharacter& target, EActiveEffectEvent effectEvent)
      : IdleAnimationName(idleAnimation), Target(&target), EffectEvent(effectEvent) {}
};

struct KOVadovFlowEvent : FlowEventOf<EFlowEventKind::KOVadovFlowEvent> {
  Fighters Targets;
  int32_t Turn;
  KOVadovFlowEvent(Fighters targets, int32_t turn) : Targets(std::move(targets)), Turn(turn) {}
};
struct ReviveVadovFlowEvent : FlowEventOf<EFlowEventKind::ReviveVadovFlowEvent> {
  VadovCharacter* Target;
  explicit ReviveVadovFlowEvent(VadovCharacter& target) : Target(&target) {}
};

// Outcomes that aren't part of a skill's event.
struct OutOfTurnOutcomesVadovFlowEvent : FlowEventOf<EFlowEventKind::OutOfTurnOutcomesVadovFlowEvent> {
  Battle::Outcomes Outcomes;
  explicit OutOfTurnOutcomesVadovFlowEvent(std::span<BaseEffectOutcome* const> outcomes)
      : Outcomes(outcomes.begin(), outcomes.end()) {}
};

struct PassiveLoopErrorVadovFlowEvent : FlowEventOf<EFlowEventKind::PassiveLoopErrorVadovFlowEvent> {};

// The last event of each state.
struct StateChangeVadovFlowEvent : FlowEventOf<EFlowEventKind::StateChangeVadovFlowEvent> {
  EVadovFlowState FromState, ToState;
  StateChangeVadovFlowEvent(EVadovFlowState from, EVadovFlowState to) : FromState(from), ToState(to) {}
};

struct TurnStartFlowEvent : FlowEventOf<EFlowEventKind::TurnStartFlowEvent> {
  VadovCharacter* Attacker;
  bool IsValidAttacker;
  int32_t Turn;  // 1 for the first
  TurnStartFlowEvent(VadovCharacter& attacker, bool isValidAttacker, int32_t turn)
      : Attacker(&attacker), IsValidAttacker(isValidAttacker), Turn(turn) {}
};

// The battle waits until Input is called, once, with a target and one of the turn owner's skills.
struct WaitForInputVadovFlowEvent : FlowEventOf<EFlowEventKind::WaitForInputVadovFlowEvent> {
  VadovCharacter* TurnOwner;
  CharacterList ValidTargets, TauntTargets, StealthTargets, AliveTargets;
  BattleInputDelegate Input;
  WaitForInputVadovFlowEvent(VadovCharacter& turnOwner, CharacterList&& validTargets, CharacterList&& tauntTargets,
                             CharacterList&& stealthTargets, CharacterList&& aliveTargets)
      : TurnOwner(&turnOwner),
        ValidTargets(std::move(validTargets)),
        TauntTargets(std::move(tauntTargets)),
        StealthTargets(std::move(stealthTargets)),
        AliveTargets(std::move(aliveTargets)) {}
};

// Keeps the whole battle model alive, and with it all that the event points to.
struct VadovFlowEventArgs {
  std::shared_ptr<const BaseVadovFlowEvent> VadovFlowEvent;
};

// The events of a step, in order. Events that no listener wants are only counted, because it can matter that there were
// some.
class FlowEventList {
 public:
  void Add(BaseVadovFlowEvent& event) {
    _events.push_back(&event);
    ++_count;
  }
  void AddUnseen(int32_t count = 1) { _count += count; }
  void Append(const FlowEventList& other) {
    _events.Append(other._events);
    _count += other._count;
  }
  void Clear() {
    _events.clear();
    _count = 0;
  }
  int32_t Count() const { return _count; }
  size_t size() const { return _events.size(); }
  BaseVadovFlowEvent* operator[](size_t index) const { return _events[index]; }
  auto begin() const { return _events.begin(); }
  auto end() const { return _events.end(); }

 private:
  BattlePooledList<BaseVadovFlowEvent*> _events;
  int32_t _count = 0;
};

}  // namespace Quib::Battle
