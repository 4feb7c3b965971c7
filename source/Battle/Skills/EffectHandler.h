#pragma once

#include <span>

#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

class ActiveEffect;

inline constexpr OutcomeKinds AreaDamageOutcomes = AOEDealsDamageOutcome::Kinds | AOETakesDamageOutcome::Kinds;

// The functions of one class of effects. Its file in Handlers/ defines and registers them. They are static, so if one
// isn't found because of wrong parameters, the compiler reports it as unused.
//   void Hit(VadovTriggerContext&, const SomeEffect&, VadovCharacter& perpetrator, VadovCharacter& target)
//     for each target; the caller handles targets, chance and misses
//   void Handle(VadovTriggerContext&, const SomeEffect&, VadovCharacter& perpetrator)
//     instead of Hit, for an effect that handles its targets itself
//   void OnApply(VadovContext&, const SomeEffect&, ActiveEffect&), void OnRemove(…)
//     when a lasting effect begins or ends on its target
struct EffectOperations {
  void (*Hit)(VadovTriggerContext&, const BaseEffect&, VadovCharacter&, VadovCharacter&) = nullptr;
  void (*Handle)(VadovTriggerContext&, const BaseEffect&, VadovCharacter&) = nullptr;
  void (*OnApply)(VadovContext&, const BaseEffect&, ActiveEffect&) = nullptr;
  void (*OnRemove)(VadovContext&, const BaseEffect&, ActiveEffect&) = nullptr;
};

struct EffectHandler {
  static void RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext, VadovCharacter& perpetrator);
  static void RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext, VadovCharacter& perpetrator,
                        const CharacterList& targets);
  static EffectOperations& Operations(EEffectKind kind);

  // For the files in Handlers/. Lets the fighter's passives, except toggles, react while the effect runs.
  static void TriggerPassives(VadovSkillContext& context, VadovCharacter& character, EActivationMoment moment);
  // Records both outcomes of a hit on all enemies, once for each pair of fighters.
  static void DetectAOEDamage(VadovContext& triggerContext, const DamageEffect& effect, VadovCharacter& perpetrator,
                              VadovCharacter& target);
  // Adds a lasting effect to its target. Draws the number of its ticks.
  static void AddActiveEffect(VadovTriggerContext& triggerContext, const BaseTimedEffect& effect,
                              VadovCharacter& perpetrator, VadovCharacter& target);
};

template <class Effect>
struct RegisterEffect {  // static const RegisterEffect<GrantTagEffect> _grantTag;
  RegisterEffect() {
    EffectOperations& operations = EffectHandler::Operations(Effect::OwnKind);
    if constexpr (requires(VadovTriggerContext& c, const Effect& e, VadovCharacter& f) { Hit(c, e, f, f); }) {
      operations.Hit = [](VadovTriggerContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                          VadovCharacter& target) {
        Hit(context, static_cast<const Effect&>(effect), perpetrator, target);
      };
    }
    if constexpr (requires(VadovTriggerContext& c, const Effect& e, VadovCharacter& f) { Handle(c, e, f); }) {
      operations.Handle = [](VadovTriggerContext& context, const BaseEffect& effect, VadovCharacter& perpetrator) {
        Handle(context, static_cast<const Effect&>(effect), perpetrator);
      };
    }
    if constexpr (requires(VadovContext& c, const Effect& e, ActiveEffect& a) { OnApply(c, e, a); }) {
      operations.OnApply = [](VadovContext& context, const BaseEffect& effect, ActiveEffect& activeEffect) {
        OnApply(context, static_cast<const Effect&>(effect), activeEffect);
      };
    }
    if constexpr (requires(VadovContext& c, const Effect& e, ActiveEffect& a) { OnRemove(c, e, a); }) {
      operations.OnRemove = [](VadovContext& context, const BaseEffect& effect, ActiveEffect& activeEffect) {
        OnRemove(context, static_cast<const Effect&>(effect), activeEffect);
      };
    }
  }
};

}  // namespace Quib::Battle
