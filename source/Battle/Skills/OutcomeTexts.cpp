#include "engine/core/Text.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"

namespace Quib::Battle {

static std::string Percent(CustomFloat number) { return number.ToString("0.####%"); }

static std::string Tell(std::span<const Tag> tags) {
  std::string text;
  for (Tag tag : tags) text += (text.empty() ? "#" : " #") + tag.Text();
  return text;
}

static std::string TellAfterBlank(std::span<const Tag> tags) { return tags.empty() ? "" : " " + Tell(tags); }

static std::string Tell(const StatChange& change, const VadovCharacter& target, std::string_view total,
                        std::string_view base, std::string_view flat) {
  bool isTotal = change.Method == EChangeStatMethod::TotalMultiplier;
  bool isShare = isTotal || change.Method == EChangeStatMethod::BaseMultiplier;
  return Engine::Format(isTotal   ? total
                        : isShare ? base
                                  : flat,
                        target.UniqueId, change.Stat,
                        isShare ? change.Amount.ToString("#0.####%") : change.Amount.ToString(),
                        change.BaseValue.ToString(), change.InitialValue.ToString(), change.CurrentValue.ToString(),
                        change.Delta().ToString());
}

static std::string Tell(const DamageOutcome& damage, const std::string& from, const std::string& to) {
  const HealthStat& health = damage.Target->Stats.Health;
  if (damage.IsPercentDamage) {
    return Engine::Format("Percent Damage: ({0}) -> ({1} ({4}/{5})); Total Damage: {2}; Effect: {3};", from, to,
                          damage.Delta, damage.OriginatingEffect->ToString(), health.CurrentValue(),
                          health.BaseValue());
  }
  return Engine::Format(
      "Damage: ({0}) -> ({1} ({9}/{10})); Attack (Base) {2} (Current) {3}; SkillPower {4}; Attack with Variance {5}; "
      "Defense {6}; Total Damage {7}{8}",
      from, to, damage.AttackerBaseAttack.ToString(), damage.AttackerCurrentAttack.ToString(),
      Percent(damage.SkillPower), damage.VariantAttackPower.ToString("0.####"),
      damage.DefenderCurrentDefense.ToString(), damage.Delta, damage.IsCriticalHit ? " (CRIT)" : "",
      health.CurrentValue(), health.BaseValue());
}

std::string BaseEffectOutcome::ToString() const {
  // {0} is the perpetrator, {1} the target; what follows is the outcome's own.
  auto tell = [this](std::string_view pattern, const auto&... values) {
    return Engine::Format(pattern, Perpetrator->UniqueId, Target->UniqueId, values...);
  };
  auto tellAtLength = [this](std::string_view pattern, const auto&... values) {
    return Engine::Format(pattern, Perpetrator->ToString(), Target->ToString(), values...);
  };
  switch (Kind) {
    case EOutcomeKind::AbsoluteResistVadovEffectOutcome:
      return tellAtLength("Absolute Resist: {1} resisted {0}'s {2}",
                          As<AbsoluteResistVadovEffectOutcome>()->ResistedVadovEffect);
    case EOutcomeKind::ResistVadovEffectOutcome:
      return tellAtLength("Resist: {1} resisted {0}'s {2}", As<ResistVadovEffectOutcome>()->ResistedVadovEffect);
    case EOutcomeKind::DebuffAbsoluteResistStatusEffectOutcome:
      return tellAtLength("Debuff Absolute Resist: {1} resisted {0}'s {2}",
                          As<DebuffAbsoluteResistStatusEffectOutcome>()->ResistedStatusEffect);
    case EOutcomeKind::DebuffResistStatusEffectOutcome:
      return tellAtLength("Debuff Resist: {1} resisted {0}'s {2}",
                          As<DebuffResistStatusEffectOutcome>()->ResistedStatusEffect);
    case EOutcomeKind::DebuffAccuracyStatusEffectOutcome:
      return tellAtLength("Debuff Accuracy: {0}'s accuracy has broken {1}'s Debuff Resistance to {2}",
                          As<DebuffAccuracyStatusEffectOutcome>()->AccuracyStatusEffect);

    case EOutcomeKind::DamageOutcome:
      return Tell(*As<DamageOutcome>(), Perpetrator->UniqueId, Target->UniqueId);
    case EOutcomeKind::DamageOverTimeOutcome:
      return tell("Damage Over Time {1}; Damage {2}", As<DamageOverTimeOutcome>()->Damage);
    case EOutcomeKind::HealOutcome:
      return tell("Heal: {1} - Amount: {2}", As<HealOutcome>()->HealAmount);
    case EOutcomeKind::HealOverTimeOutcome:
      return tell("Heal Over Time ({1} -> {1}): Power {2}; Amount {3}", Percent(As<HealOverTimeOutcome>()->HealPower),
                  As<HealOverTimeOutcome>()->HealAmount);
    case EOutcomeKind::ReviveOutcome:
      return tell("Revive: {1} - Current Health: {2} - Max Health: {3}", As<ReviveOutcome>()->CurrentHealth,
                  As<ReviveOutcome>()->MaxHealth);
    case EOutcomeKind::KnockoutOutcome:
      return tell("KO: {1}");
    case EOutcomeKind::SturdyOutcome:
      return tellAtLength("Sturdy: {1} Toon {0}");
    case EOutcomeKind::DodgeOutcome:
      return tellAtLength("Dodge: {1} dodged {0}");
    case EOutcomeKind::ImmunityOutcome:
      return tellAtLength("Immune: {1} is immune for {0}");
    case EOutcomeKind::MissOutcome:
      return tell("Miss: {2} ({0} -> {1})", OriginatingEffect->Kind);
    case EOutcomeKind::AOEDealsDamageOutcome:
      return tell("AOE Deals Damage Outcome: {0} - {1}");
    case EOutcomeKind::AOETakesDamageOutcome:
      return tell("AOE Takes Damage Outcome: {0} - {1}");
    case EOutcomeKind::CounterOutcome:
      return tell("Counter: {0} -> Target: {1}");
    case EOutcomeKind::AssistOutcome:
      return tell("{0} requesting assistance from {1} to attack {2}", As<AssistOutcome>()->AssistantTargetType);
    case EOutcomeKind::RunAssistSkillOutcome:
      return tell("Start assist ( character {0} -> power {2} )", As<RunAssistSkillOutcome>()->Power.ToString());
    case EOutcomeKind::EndAssistOutcome:
      return tell("End assist ( character {0} -> power {2} )", As<EndAssistOutcome>()->Power.ToString());

    case EOutcomeKind::ChangeStatOutcome:
    case EOutcomeKind::ChangeHealthStatOutcome: {
      const auto* health = As<ChangeHealthStatOutcome>();
      return Tell(health ? static_cast<const StatChange&>(*health) : *As<ChangeStatOutcome>(), *Target,
                  "Change stat (mult): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5}) ",
                  "Change base stat value: {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5}) ",
                  "Change stat (flat): {0} - Stat: {1} - Amount: {2} ({4} -> {5}) ");
    }
    case EOutcomeKind::ChangeStatByStatusEffectOutcome:
      return Tell(*As<ChangeStatByStatusEffectOutcome>(), *Target,
                  "Status Effect (mult): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5})",
                  "Status Effect (base): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5})",
                  "Status Effect (flat): {0} - Stat: {1} - Amount: {2} = {6} ({4} -> {5})");
    case EOutcomeKind::ChangeTurnMeterOutcome:
    case EOutcomeKind::ChangeTurnMeterIncreasedOutcome:
    case EOutcomeKind::ChangeTurnMeterReducedOutcome: {
      const auto& change = *As<ChangeTurnMeterOutcome>();
      std::string_view way = change.As<ChangeTurnMeterIncreasedOutcome>() ? " increased"
                             : change.As<ChangeTurnMeterReducedOutcome>() ? " reduced"
                                                                          : "";
      return tell("Change turn meter{2}: {1} - From: {3} - To: {4}", way, change.From.ToString(), change.To.ToString());
    }
    case EOutcomeKind::DecreaseCooldownOutcome:
      return tell("Cooldown reduction ({0} -> {1}): {2} CD reduced by {3}", As<DecreaseCooldownOutcome>()->SkillId,
                  OriginatingEffect->As<DecreaseCooldownEffect>()->Reduction);
    case EOutcomeKind::GrantStatusEffectResistanceOutcome:
      return tell("Grant Resistance: {0} -> {1} - ({2}) {3}",
                  Percent(As<GrantStatusEffectResistanceOutcome>()->ResistPower),
                  As<GrantStatusEffectResistanceOutcome>()->StatusEffectType);
    case EOutcomeKind::GrantVadovEffectResistanceOutcome:
      return tell("Grant Resistance: {0} -> {1} - ({2}) {3}",
                  Percent(As<GrantVadovEffectResistanceOutcome>()->ResistPower),
                  As<GrantVadovEffectResistanceOutcome>()->VadovEffectResist);

    case EOutcomeKind::StatusEffectAddOutcome:
      return tell("Added: {2} ({3}) ({0}) -> ({1})", As<StatusEffectAddOutcome>()->StatusEffectType,
                  As<StatusEffectAddOutcome>()->Duration);
    case EOutcomeKind::StatusEffectEndedOutcome:
      return tell("Ended: {2} ({0}) -> ({1})", As<StatusEffectEndedOutcome>()->StatusEffectType);
    case EOutcomeKind::RemoveStatusOutcome:
      return tell("Removed: {2} ({0}) -> ({1})", As<RemoveStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::ConvertStatusOutcome:
      return tell("Convert: ({0}) converted status from ({1})");
    case EOutcomeKind::StealStatusOutcome:
      return tell("Stolen: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::StealGainsOutcome:
      return tell("Steal gains: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::StealLosesOutcome:
      return tell("Steal loses: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::ScrambleEffectOutcome:
      return tell("Scrambled: {2} ({3}) (From: {0}) -> (To: {1})", As<ScrambleEffectOutcome>()->ScrambledStatusEffect,
                  As<ScrambleEffectOutcome>()->Duration.ToString());

    case EOutcomeKind::GrantSkillOutcome:
      return tell("Grant skill: Perp: {0} - Target: {1} - Skill: {2}", As<GrantSkillOutcome>()->SkillId);
    case EOutcomeKind::GrantBossBuffOutcome:
      return tell("Grant boss buff: Perp: {0} - Target: {1} - Skill: {2}", As<GrantBossBuffOutcome>()->SkillId);
    case EOutcomeKind::GrantSpecialBuffOutcome:
      return tell("Grant special buff: Perp: {0} - Target: {1} - Skill: {2}", As<GrantSpecialBuffOutcome>()->SkillId);
    case EOutcomeKind::RemoveSkillOutcome:
      return tell("Remove skill: Perp: {0} - Target: {1} - Skill: {2}", As<RemoveSkillOutcome>()->SkillId);
    case EOutcomeKind::RemoveBossBuffOutcome:
      return tell("Remove boss buff: Perp: {0} - Target: {1} - Skill: {2}", As<RemoveBossBuffOutcome>()->SkillId);
    case EOutcomeKind::RemoveSpecialBuffOutcome:
      return tell("Remove special buff: Perp: {0} - Target: {1} - Skill: {2}", As<RemoveSpecialBuffOutcome>()->SkillId);
    case EOutcomeKind::UseSkillOutcome:
      return tell("Use skill: Perpetrator: {0} - Skill: {2}", As<UseSkillOutcome>()->SkillId);

    case EOutcomeKind::AmbianceOutcome:
      return tell("Ambiance effect: new ambiance is {2}", As<AmbianceOutcome>()->Ambiance);
    case EOutcomeKind::VisualEffectOutcome:
      return tell("{0} Played Visual Effect of type {2} on Target {1}", As<VisualEffectOutcome>()->EffectName);
    case EOutcomeKind::ScorePointsOutcome:
      return tell("Score points effect: ScoringRuleId is {2} and Power is {3}", As<ScorePointsOutcome>()->RelatedSkill,
                  As<ScorePointsOutcome>()->Power.ToString());
    case EOutcomeKind::ScoreOutcome:
      return tell("Score: {0} scored {2} points.", As<ScoreOutcome>()->Amount);
    case EOutcomeKind::BattleAchievementCompleteOutcome:
      return tell("Battle achievement complete effect: AchievementId is {2}",
                  As<BattleAchievementCompleteOutcome>()->RelatedSkill);
    case EOutcomeKind::BattleAchievementOutcome:
      return tell("Achievement: {0} achieved {2} achievement.", As<BattleAchievementOutcome>()->TitleKey);

    case EOutcomeKind::ReceiveTagOutcome:
      return tell("Received tags: [{0}] -> [{1}]{2}", TellAfterBlank(As<TagOutcome>()->ReceivedTags));
    case EOutcomeKind::RemoveTagOutcome:
      return tell("Removed tags: [{0}] -> [{1}]{2}", TellAfterBlank(As<TagOutcome>()->LostTags));
    case EOutcomeKind::ExpireTagOutcome:
      return tell("Expired tags [{0}]: ({2})", Tell(As<TagOutcome>()->LostTags));
    case EOutcomeKind::ConvertTagOutcome:
      return tell("Converted tags: [{0}] -> [{1}] FROM({2}) TO({3})", Tell(As<TagOutcome>()->LostTags),
                  Tell(As<TagOutcome>()->ReceivedTags));
  }
  return "";
}

}  // namespace Quib::Battle
