#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

static int32_t GetAmount(const VadovCharacter& source, ECharacterStat stat, CustomFloat power) {
  return BattleMath::Max(CustomFloat::Zero, source.GetStatValue(stat) * power).ToInt();
}

// The outcome contains the whole amount of the heal, even if the target needed less.
static void Hit(VadovTriggerContext& context, const HealEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  const VadovCharacter& source = effect.StatSource == EHealEffectStatSource::Target ? target : perpetrator;
  int32_t amount = GetAmount(source, effect.Stat, effect.Power);
  CustomFloat outgoing = source.Stats.OutgoingHealEfficiency.CurrentValue();
  CustomFloat incoming = target.Stats.IncomingHealEfficiency.CurrentValue();
  bool isEfficient = outgoing != CustomFloat::Zero && incoming != CustomFloat::Zero;
  if (isEfficient) amount = (amount * incoming * outgoing).ToInt();  // if one of them is 0 neither counts

  const HealthBefore before(target);
  target.Heal(amount);
  context.AddOutcome<HealOutcome>(before, effect, perpetrator, target).HealAmount = amount;
}
static const RegisterEffect<HealEffect> _heal;

// A revival with 0 health leaves the fighter knocked out, but is reported all the same.
static void Hit(VadovTriggerContext& context, const ReviveEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  target.Tags.AddOrIncreaseTag(TagManager::StatusEffect::GetTags(EStatusEffectType::HasRevived));
  target.Tags.DecreaseOrRemoveTag(TagManager::KnockedOutTag);
  target.Revive(GetAmount(target, effect.Stat, effect.Power));
  context.AddOutcome<ReviveOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<ReviveEffect> _revive;

}  // namespace Quib::Battle
