// Effects that grant or remove skills, tags and whole sets of skills.

#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/PassiveHandler.h"

namespace Quib::Battle {

static const ISkill* FindSkill(const VadovContext& context, const BaseEffect& effect, const std::string& skillId) {
  const ISkill* skill = context.VadovModel.GetSkill(skillId);
  if (!skill) {
    context.VadovModel.MessageRouter.RaiseLogErrorMessage("[{0}::GrantSkill] Skill not found or preloaded: {1}",
                                                          Engine::EnumName(effect.Kind) + "Handler", skillId);
  }
  return skill;
}

// False if the fighter already has the maximum number of skills, which only happens if passives grant themselves again
// and again. This is logged once, with the last skill that is added.
static bool HasRoom(const VadovContext& context, const VadovCharacter& target) {
  static constexpr size_t maxCount = 250;
  size_t count = target.ActiveSkills().size() + target.PassiveSkills().size() + target.SkillSetCount();
  if (count + 1 == maxCount) {
    context.VadovModel.MessageRouter.RaiseLogErrorMessage("{0} has too many skills and can't get more.", target.Name);
  }
  return count < maxCount;
}

static void AddSkill(VadovContext& context, const ISkill& skill, VadovCharacter& target) {
  BattleArena& arena = context.VadovModel.Arena;
  if (skill.SkillType == ESkillType::Active) return target.AddSkill(arena.Make<VadovActiveSkill>(skill));
  VadovPassiveSkill& passiveSkill = VadovPassiveSkill::Create(skill, arena);
  target.AddSkill(passiveSkill);
  context.VadovModel.PassiveHandler->AddPassiveToList(passiveSkill, target);
}

// Removes the first passive and the first active skill with that id, even if the fighter has had it from the start.
static bool RemoveSkill(VadovContext& context, const std::string& skillId, VadovCharacter& target) {
  const VadovPassiveSkill* passiveSkill = target.RemovePassiveSkill(skillId);
  if (passiveSkill) context.VadovModel.PassiveHandler->RemovePassiveFromList(*passiveSkill, target);
  const VadovActiveSkill* activeSkill = target.RemoveActiveSkill(skillId);
  return passiveSkill || activeSkill;
}

// Boss buffs and special buffs are skills, too. They have outcomes of their own, and a special buff also has a tag.
template <class Effect, class... Effects>
concept OneOf = (std::same_as<Effect, Effects> || ...);
template <class Effect>
concept GrantsSkill = OneOf<Effect, GrantSkillEffect, GrantBossBuffEffect, GrantSpecialBuffEffect>;
template <class Effect>
concept RemovesSkill = OneOf<Effect, RemoveSkillEffect, RemoveBossBuffEffect, RemoveSpecialBuffEffect>;
template <class Effect>
concept IsBossBuff = OneOf<Effect, GrantBossBuffEffect, RemoveBossBuffEffect>;
template <class Effect>
concept IsSpecialBuff = OneOf<Effect, GrantSpecialBuffEffect, RemoveSpecialBuffEffect>;

// The fighter has this tag as many times as the special buff.
template <IsSpecialBuff Effect>
static Tag GetSkillTag(const Effect& effect) {
  return Tag(effect.SkillId + "_active");
}

template <GrantsSkill Effect>
static void GrantSkill(VadovContext& context, const Effect& effect, VadovCharacter& perpetrator,
                       VadovCharacter& target) {
  const ISkill* skill = FindSkill(context, effect, effect.SkillId);
  if (!skill || !HasRoom(context, target)) return;
  AddSkill(context, *skill, target);
  if constexpr (IsSpecialBuff<Effect>) {
    target.Tags.AddOrIncreaseTag(GetSkillTag(effect));
    context.AddOutcome<GrantSpecialBuffOutcome>(effect, perpetrator, target).SkillVersion = skill->SkillVersion;
  } else if constexpr (IsBossBuff<Effect>) {
    context.AddOutcome<GrantBossBuffOutcome>(effect, perpetrator, target).SkillVersion = skill->SkillVersion;
  } else {
    context.AddOutcome<GrantSkillOutcome>(effect, perpetrator, target);
  }
}

template <class Effect>
static void AddRemovalOutcome(VadovContext& context, const Effect& effect, VadovCharacter& perpetrator,
                              VadovCharacter& target) {
  if constexpr (IsSpecialBuff<Effect>) {
    context.AddOutcome<RemoveSpecialBuffOutcome>(effect, perpetrator, target);
  } else if constexpr (IsBossBuff<Effect>) {
    context.AddOutcome<RemoveBossBuffOutcome>(effect, perpetrator, target);
  } else {
    context.AddOutcome<RemoveSkillOutcome>(effect, perpetrator, target);
  }
}

template <class Effect>
static void DecreaseSkillTag(const Effect& effect, VadovCharacter& target) {
  if constexpr (IsSpecialBuff<Effect>) target.Tags.DecreaseOrRemoveTag(GetSkillTag(effect));
}

static bool StaysForEver(const EffectDuration& duration) {
  return duration.TickEvent == EDurationTickEvent::Instant || duration.TickEvent == EDurationTickEvent::Permanent;
}

template <GrantsSkill Effect>
static void Hit(VadovTriggerContext& context, const Effect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  if (StaysForEver(effect.Duration)) return GrantSkill(context, effect, perpetrator, target);
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
}

template <GrantsSkill Effect>
static void OnApply(VadovContext& context, const Effect& effect, ActiveEffect& activeEffect) {
  GrantSkill(context, effect, *activeEffect.Perpetrator, *activeEffect.Target);
}

// Ends the effects that last only as long as the fighter has the skill.
static void RemoveDerivedActiveEffects(VadovContext& context, const std::string& skillId, VadovCharacter& target) {
  VadovCharacterActiveEffects& activeEffects = target.ActiveEffects;
  for (int32_t i = activeEffects.Count(); i-- > 0;) {
    if (i >= activeEffects.Count()) continue;
    ActiveEffect& activeEffect = activeEffects[i];
    EDurationTickEvent tickEvent = activeEffect.Effect->Duration.TickEvent;
    bool endsWithSkill = tickEvent == EDurationTickEvent::Toggle || tickEvent == EDurationTickEvent::HasSkill;
    bool isDerived = activeEffect.OriginatingSkill && activeEffect.OriginatingSkill->Id == skillId;
    if (endsWithSkill && isDerived) activeEffects.Expire(context, activeEffect, target);
  }
}

template <GrantsSkill Effect>
static void OnRemove(VadovContext& context, const Effect& effect, ActiveEffect& activeEffect) {
  VadovCharacter& target = *activeEffect.Target;
  if (!RemoveSkill(context, effect.SkillId, target)) return;
  RemoveDerivedActiveEffects(context, effect.SkillId, target);
  AddRemovalOutcome(context, effect, *activeEffect.Perpetrator, target);
  DecreaseSkillTag(effect, target);
}
static const RegisterEffect<GrantSkillEffect> _grantSkill;
static const RegisterEffect<GrantBossBuffEffect> _grantBossBuff;
static const RegisterEffect<GrantSpecialBuffEffect> _grantSpecialBuff;

// The effect that has granted the skill may still last. When it ends, it finds nothing to remove.
template <RemovesSkill Effect>
static void Hit(VadovTriggerContext& context, const Effect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  if (!RemoveSkill(context, effect.SkillId, target)) return;
  DecreaseSkillTag(effect, target);
  AddRemovalOutcome(context, effect, perpetrator, target);
}
static const RegisterEffect<RemoveSkillEffect> _removeSkill;
static const RegisterEffect<RemoveBossBuffEffect> _removeBossBuff;
static const RegisterEffect<RemoveSpecialBuffEffect> _removeSpecialBuff;

// A higher number can only be a mistake in the data, and would keep the battle busy forever.
static void CheckCount(int32_t count) {
  static constexpr int32_t maxCount = 10000;
  if (count > maxCount) throw VadovGameplayException("A tag changes " + std::to_string(count) + " times at once.");
}

static void Hit(VadovTriggerContext& context, const GrantTagEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  CheckCount(effect.Count);
  for (int32_t i = 0; i < effect.Count; ++i) {
    target.Tags.AddOrIncreaseTag(effect.AppliedTags);
    context.AddOutcome<ReceiveTagOutcome>(effect, perpetrator, target);
  }
  if (StaysForEver(effect.Duration)) return;
  VadovModel& model = context.VadovModel;
  int32_t ticks = model.Validator().GetRandomValueInInterval(effect.Duration.Ticks);
  for (int32_t i = 0; i < effect.Count; ++i) {  // each removes one count of the tag when it ends
    target.ActiveEffects.Add(context, model.Arena.Make<ActiveEffect>(context, effect, ticks, perpetrator, target));
  }
}
static const RegisterEffect<GrantTagEffect> _grantTag;

static void Hit(VadovTriggerContext& context, const RemoveTagEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  CheckCount(effect.Count);
  for (int32_t i = 0; i < effect.Count; ++i) {
    target.Tags.DecreaseOrRemoveTag(effect.RemovableTags);
    context.AddOutcome<RemoveTagOutcome>(effect.RemovableTags, effect, perpetrator, target);
  }
}
static const RegisterEffect<RemoveTagEffect> _removeTag;

// Passives that are in both sets keep their place in the current run.
static void ExchangePassives(VadovContext& context, VadovCharacter& owner, const PassiveSkillList& before,
                             const PassiveSkillList& after) {
  PassiveHandler& passiveHandler = *context.VadovModel.PassiveHandler;
  auto isIn = [](const PassiveSkillList& list, const auto& skill) { return std::ranges::count(list, skill) > 0; };
  for (const auto& skill : before) {
    if (!isIn(after, skill)) passiveHandler.RemovePassiveFromList(*skill, owner);
  }
  for (const auto& skill : after) {
    if (!isIn(before, skill)) passiveHandler.AddPassiveToList(*skill, owner);
  }
}

static void Hit(VadovTriggerContext& context, const StackSkillsEffect& effect, VadovCharacter&,
                VadovCharacter& target) {
  if (!HasRoom(context, target)) return;
  ActiveSkillList activeSkills;
  PassiveSkillList passiveSkills;
  if (effect.ActiveOnly) passiveSkills = target.PassiveSkills();
  for (const std::string& skillId : effect.SkillsToStack) {
    const ISkill* skill = FindSkill(context, effect, skillId);
    if (!skill) continue;
    if (skill->SkillType == ESkillType::Active) {
      activeSkills.push_back(&context.VadovModel.Arena.Make<VadovActiveSkill>(*skill));
    } else if (!effect.ActiveOnly) {
      passiveSkills.push_back(&VadovPassiveSkill::Create(*skill, context.VadovModel.Arena));
    }
  }
  ExchangePassives(context, target, target.PassiveSkills(), passiveSkills);
  target.StackSkills(std::move(activeSkills), std::move(passiveSkills));
}
static const RegisterEffect<StackSkillsEffect> _stackSkills;

static void Hit(VadovTriggerContext& context, const UnstackSkillsEffect&, VadovCharacter&, VadovCharacter& target) {
  PassiveSkillList before = target.PassiveSkills();
  if (target.UnstackSkills()) ExchangePassives(context, target, before, target.PassiveSkills());
}
static const RegisterEffect<UnstackSkillsEffect> _unstackSkills;

}  // namespace Quib::Battle
