#pragma once

#include <cstdint>
#include <string_view>

#include "source/Battle/Common/BattlePooledList.h"
#include "source/Battle/Skills/Enumerations.h"

namespace Quib::Battle {

class VadovCharacter;
class VadovContext;
class VadovPassiveToggleSkill;
class VadovTriggerContext;
struct BaseEffect;
struct BaseTimedEffect;
struct ISkill;
struct StatusEffectUnit;
struct Trigger;

// A lasting effect on a fighter: who caused it, with which skill, and how long it will last. It is allocated in the
// battle's arena, and can still be read after it has ended.
class ActiveEffect {
 public:
  enum class Form : uint8_t { Timed, Status, Chilly, Frozen, IdleSwap };
  static constexpr Form First = Form::Timed;
  const Form Is;
  const BaseTimedEffect* const Effect;
  const ISkill* const OriginatingSkill;  // null if the rules themselves have caused it
  const Trigger* const OriginatingTrigger;
  VadovCharacter* const Perpetrator;
  VadovCharacter* const Target;
  int32_t RemainingTicks;

  // If the target is the turn owner, an effect that counts turn ends gets one more, because the current turn doesn't
  // count.
  ActiveEffect(const VadovTriggerContext& triggerContext, const BaseTimedEffect& effect, int32_t remainingTicks,
               VadovCharacter& perpetrator, VadovCharacter& target)
      : ActiveEffect(Form::Timed, triggerContext, effect, remainingTicks, perpetrator, target) {}

  void HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent);
  void HandleTick(VadovContext& context, EDurationTickEvent tickEvent);
  void MergeFrom(const ActiveEffect& effect) { AddTicks(effect.RemainingTicks); }
  template <class T>
  T* As() {
    return Is >= T::First ? static_cast<T*>(this) : nullptr;
  }

 protected:
  ActiveEffect(Form form, const VadovTriggerContext& triggerContext, const BaseTimedEffect& effect,
               int32_t remainingTicks, VadovCharacter& perpetrator, VadovCharacter& target);

 private:
  void AddTicks(int32_t ticks) {  // the data may use the highest number for "forever"
    if (__builtin_add_overflow(RemainingTicks, ticks, &RemainingTicks)) RemainingTicks = INT32_MAX;
  }
};

class ActiveStatusEffect : public ActiveEffect {
 public:
  static constexpr Form First = Form::Status;
  const StatusEffectUnit* const Effect;

  // Chilly and Frozen also end by events of their own.
  ActiveStatusEffect(Form form, const VadovTriggerContext& triggerContext, const StatusEffectUnit& effect,
                     int32_t remainingTicks, VadovCharacter& perpetrator, VadovCharacter& target);
  // Copies a status to a fighter. The copy is always a plain status.
  ActiveStatusEffect(const ActiveStatusEffect& other, const VadovTriggerContext& triggerContext,
                     VadovCharacter& perpetrator, VadovCharacter& target)
      : ActiveStatusEffect(Form::Status, triggerContext, *other.Effect, other.RemainingTicks, perpetrator, target) {}
};

class ActiveIdleSwapStatusEffect : public ActiveStatusEffect {
 public:
  static constexpr Form First = Form::IdleSwap;
  const std::string_view AnimationName;  // of the effect

  ActiveIdleSwapStatusEffect(std::string_view idleAnimationName, const VadovTriggerContext& triggerContext,
                             const StatusEffectUnit& effect, int32_t remainingTicks, VadovCharacter& perpetrator,
                             VadovCharacter& target)
      : ActiveStatusEffect(Form::IdleSwap, triggerContext, effect, remainingTicks, perpetrator, target),
        AnimationName(idleAnimationName) {}
};

// A fighter's active effects, the oldest first. Loops in which effects may end go from the newest to the oldest, and
// access the list again in each step.
class VadovCharacterActiveEffects {
 public:
  int32_t Count() const { return int32_t(_activeEffects.size()); }
  ActiveEffect& operator[](int32_t index) const { return *_activeEffects[size_t(index)]; }
  auto begin() const { return _activeEffects.begin(); }
  auto end() const { return _activeEffects.end(); }

  void Add(VadovContext& context, ActiveEffect& activeEffect);
  void Scramble(VadovContext& context, ActiveStatusEffect& activeEffect);
  void Convert(VadovContext& context, ActiveStatusEffect& activeEffect);
  void Update(VadovContext& context, ActiveEffect& activeEffect);
  // Removes an effect and its tags from the fighter, and undoes its changes. Returns false if it had ended already.
  bool End(VadovContext& context, ActiveEffect& activeEffect);
  // Ends an effect whose time is over, and reports that its tags have expired.
  void Expire(VadovContext& context, ActiveEffect& activeEffect, VadovCharacter& perpetrator);
  // Ends an effect, but leaves its tags to the caller, who removes them later.
  bool EndKeepingTags(VadovContext& context, ActiveEffect& activeEffect);

  void HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent);
  void HandleTick(VadovContext& context, EDurationTickEvent tickEvent) {
    if (HasTicks(tickEvent)) CountDown(context, tickEvent);
  }
  void HandleToggle(VadovContext& context, const VadovPassiveToggleSkill& toggleSkill);
  bool HasTicks(EDurationTickEvent tickEvent) const {  // whether a tick of this kind would change anything
    return (_possibleTicks & TickBit(tickEvent)) != 0 && FindTicks(tickEvent);
  }

  BattlePooledList<ActiveEffect*> FindAllByEffectAndTrigger(const Trigger& trigger, const BaseEffect& baseEffect) const;
  template <class T, class Predicate>
  T* GetFirst(Predicate predicate) const {
    for (ActiveEffect* effect : _activeEffects) {
      T* typed = effect->As<T>();
      if (typed && predicate(*typed)) return typed;
    }
    return nullptr;
  }
  template <class T, class Predicate>
  T* GetLast(Predicate predicate) const {
    for (size_t i = _activeEffects.size(); i-- > 0;) {
      T* typed = _activeEffects[i]->As<T>();
      if (typed && predicate(*typed)) return typed;
    }
    return nullptr;
  }
  template <class T, class Predicate>
  bool Contains(Predicate predicate) const {
    return GetFirst<T>(predicate) != nullptr;
  }

 private:
  static constexpr uint32_t TickBit(EDurationTickEvent tickEvent) { return 1u << int32_t(tickEvent); }
  void Append(ActiveEffect& activeEffect);
  void CountDown(VadovContext& context, EDurationTickEvent tickEvent);
  bool FindTicks(EDurationTickEvent tickEvent) const;

  BattlePooledList<ActiveEffect*> _activeEffects;
  // One bit for each tick event that may change something. For other events the effects needn't be checked.
  mutable uint32_t _possibleTicks = 0;
};

}  // namespace Quib::Battle
