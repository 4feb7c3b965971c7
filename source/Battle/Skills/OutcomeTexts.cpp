/*
 * Turns a battle outcome into one line of log text. BaseEffectOutcome::ToString switches on Kind,
 * casts the record to its concrete type with As, and fills a pattern whose first two places are
 * the fighters. Stat changes and direct damage need more values than that, so they go to Describe
 * overloads, which number their places on their own; tag lists are joined by a third overload. The
 * records hold the values of the event, but a few parts, such as the health in damage lines and
 * the fighters' own texts, are read from the live objects when the text is made.
 */
#include "engine/core/Text.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"

namespace Quib::Battle {

// The one pattern for skill, heal and resist powers, so that these look alike in the log. Amounts
// of stat changes have their own pattern in Describe.
static std::string Percent(CustomFloat number) { return number.ToString("0.####%"); }

// Joins tags with a blank between them and a # before each: Stun and Burn give "#Stun #Burn". An
// empty list gives an empty text.
static std::string Describe(std::span<const Tag> tags) {
  std::string text;
  // The blank depends on the text so far, not on an index, so the first tag gets none.
  for (Tag tag : tags) text += (text.empty() ? "#" : " #") + tag.Text();
  return text;
}

// For patterns that end in "]{2}". The blank belongs to the list, so a record without tags ends
// right at the bracket instead of leaving a trailing blank.
static std::string DescribeAfterBlank(std::span<const Tag> tags) { return tags.empty() ? "" : " " + Describe(tags); }

// The caller passes three patterns, and the change's method picks one. All three get the same
// values: {0} fighter, {1} stat, {2} amount, {3} base value, {4} value before, {5} value after,
// {6} difference. A pattern may leave places out, as the flat one for plain stat changes does with
// {3} and {6}. For a stat that went from 100 to 120, {4} is 100, {5} is 120 and {6} is 20.
static std::string Describe(const StatChange& change, const VadovCharacter& target, std::string_view total,
                            std::string_view base, std::string_view flat) {
  bool isTotal = change.Method == EChangeStatMethod::TotalMultiplier;
  // Includes the total multiplier, because both multipliers carry a share as their amount. Each
  // other method counts as flat.
  bool isShare = isTotal || change.Method == EChangeStatMethod::BaseMultiplier;
  // The order of the tests matters: isShare is true for a total multiplier as well, so isTotal has
  // to be asked first, or the total pattern would never be chosen.
  return Engine::Format(isTotal   ? total
                        : isShare ? base
                                  : flat,
                        target.UniqueId, change.Stat,
                        isShare ? change.Amount.ToString("#0.####%") : change.Amount.ToString(),
                        change.BaseValue.ToString(), change.InitialValue.ToString(), change.CurrentValue.ToString(),
                        change.Delta().ToString());
}

// Takes the fighters as ready texts, since its patterns use {2} and up for other values than the
// format helper of ToString does.
static std::string Describe(const DamageOutcome& damage, const std::string& from, const std::string& to) {
  // The target's health at the time of this call, not the CurrentHealth kept in the record. If the
  // text is made after further hits, it shows the health after those.
  const HealthStat& health = damage.Target->Stats.Health;
  // Percent damage gets a shorter line, without the attack and defense values. The flag comes from
  // the kind of effect, see the constructor of DamageOutcome.
  if (damage.IsPercentDamage) {
    return Engine::Format("Percent Damage: ({0}) -> ({1} ({4}/{5})); Total Damage: {2}; Effect: {3};", from, to,
                          damage.Delta, damage.OriginatingEffect->ToString(), health.CurrentValue(),
                          health.BaseValue());
  }
  // Places are numbered by argument, not by where they stand in the text: {9} and {10} are the
  // target's health, printed early, but passed last. A new value is best appended at the end,
  // because one put in between shifts all later numbers. {8} brings its own leading blank and is
  // empty for a normal hit.
  return Engine::Format(
      "Damage: ({0}) -> ({1} ({9}/{10})); Attack (Base) {2} (Current) {3}; SkillPower {4}; Attack with Variance {5}; "
      "Defense {6}; Total Damage {7}{8}",
      from, to, damage.AttackerBaseAttack.ToString(), damage.AttackerCurrentAttack.ToString(),
      Percent(damage.SkillPower), damage.VariantAttackPower.ToString("0.####"),
      damage.DefenderCurrentDefense.ToString(), damage.Delta, damage.IsCriticalHit ? " (CRIT)" : "",
      health.CurrentValue(), health.BaseValue());
}

// The case labels vouch for the casts below: As returns null for a kind outside T::Kinds, and the
// results are used without a check. So a case may only ask for a type whose Kinds holds that
// case's kind.
std::string BaseEffectOutcome::ToString() const {
  // {0} is the perpetrator, {1} the target; what follows is the outcome's own.
  auto format = [this](std::string_view pattern, const auto&... values) {
    // Names the fighters by id. The values passed after the pattern start at {2}, so the pattern
    // "Heal: {1} - Amount: {2}" with a HealAmount of 50 prints the target's id and 50.
    return Engine::Format(pattern, Perpetrator->UniqueId, Target->UniqueId, values...);
  };
  // Same numbering as format, but with each fighter's own ToString in place of the id.
  auto formatFull = [this](std::string_view pattern, const auto&... values) {
    return Engine::Format(pattern, Perpetrator->ToString(), Target->ToString(), values...);
  };
  switch (Kind) {
    case EOutcomeKind::AbsoluteResistVadovEffectOutcome:
      return formatFull("Absolute Resist: {1} resisted {0}'s {2}",
                        As<AbsoluteResistVadovEffectOutcome>()->ResistedVadovEffect);
    case EOutcomeKind::ResistVadovEffectOutcome:
      return formatFull("Resist: {1} resisted {0}'s {2}", As<ResistVadovEffectOutcome>()->ResistedVadovEffect);
    case EOutcomeKind::DebuffAbsoluteResistStatusEffectOutcome:
      return formatFull("Debuff Absolute Resist: {1} resisted {0}'s {2}",
                        As<DebuffAbsoluteResistStatusEffectOutcome>()->ResistedStatusEffect);
    case EOutcomeKind::DebuffResistStatusEffectOutcome:
      return formatFull("Debuff Resist: {1} resisted {0}'s {2}",
                        As<DebuffResistStatusEffectOutcome>()->ResistedStatusEffect);
    case EOutcomeKind::DebuffAccuracyStatusEffectOutcome:
      return formatFull("Debuff Accuracy: {0}'s accuracy has broken {1}'s Debuff Resistance to {2}",
                        As<DebuffAccuracyStatusEffectOutcome>()->AccuracyStatusEffect);

    // Skips the format helper, because the damage text numbers its places differently.
    case EOutcomeKind::DamageOutcome:
      return Describe(*As<DamageOutcome>(), Perpetrator->UniqueId, Target->UniqueId);
    case EOutcomeKind::DamageOverTimeOutcome:
      return format("Damage Over Time {1}; Damage {2}", As<DamageOverTimeOutcome>()->Damage);
    case EOutcomeKind::HealOutcome:
      return format("Heal: {1} - Amount: {2}", As<HealOutcome>()->HealAmount);
    case EOutcomeKind::HealOverTimeOutcome:
      return format("Heal Over Time ({1} -> {1}): Power {2}; Amount {3}", Percent(As<HealOverTimeOutcome>()->HealPower),
                    As<HealOverTimeOutcome>()->HealAmount);
    case EOutcomeKind::ReviveOutcome:
      return format("Revive: {1} - Current Health: {2} - Max Health: {3}", As<ReviveOutcome>()->CurrentHealth,
                    As<ReviveOutcome>()->MaxHealth);
    case EOutcomeKind::KnockoutOutcome:
      return format("KO: {1}");
    case EOutcomeKind::SturdyOutcome:
      return formatFull("Sturdy: {1} Toon {0}");
    case EOutcomeKind::DodgeOutcome:
      return formatFull("Dodge: {1} dodged {0}");
    case EOutcomeKind::ImmunityOutcome:
      return formatFull("Immune: {1} is immune for {0}");
    // Reads the effect without a null check. That holds because a MissOutcome is built through
    // OutcomeOf, which takes its effect by reference.
    case EOutcomeKind::MissOutcome:
      return format("Miss: {2} ({0} -> {1})", OriginatingEffect->Kind);
    case EOutcomeKind::AOEDealsDamageOutcome:
      return format("AOE Deals Damage Outcome: {0} - {1}");
    case EOutcomeKind::AOETakesDamageOutcome:
      return format("AOE Takes Damage Outcome: {0} - {1}");
    case EOutcomeKind::CounterOutcome:
      return format("Counter: {0} -> Target: {1}");
    case EOutcomeKind::AssistOutcome:
      return format("{0} requesting assistance from {1} to attack {2}", As<AssistOutcome>()->AssistantTargetType);
    case EOutcomeKind::RunAssistSkillOutcome:
      return format("Start assist ( character {0} -> power {2} )", As<RunAssistSkillOutcome>()->Power.ToString());
    case EOutcomeKind::EndAssistOutcome:
      return format("End assist ( character {0} -> power {2} )", As<EndAssistOutcome>()->Power.ToString());

    // Two record types share this case. They have no common base that holds the stat values in the
    // outcome hierarchy; both carry them in a StatChange beside it.
    case EOutcomeKind::ChangeStatOutcome:
    case EOutcomeKind::ChangeHealthStatOutcome: {
      // Null for a plain ChangeStatOutcome, which tells the two types apart.
      const auto* health = As<ChangeHealthStatOutcome>();
      // The cast to StatChange gives both branches of the conditional one common type. Without it,
      // the two unrelated outcome types could not meet in one expression.
      return Describe(health ? static_cast<const StatChange&>(*health) : *As<ChangeStatOutcome>(), *Target,
                      "Change stat (mult): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5}) ",
                      "Change base stat value: {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5}) ",
                      "Change stat (flat): {0} - Stat: {1} - Amount: {2} ({4} -> {5}) ");
    }
    // Same values as above with other wording. Here the flat pattern shows the difference {6},
    // too.
    case EOutcomeKind::ChangeStatByStatusEffectOutcome:
      return Describe(*As<ChangeStatByStatusEffectOutcome>(), *Target,
                      "Status Effect (mult): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5})",
                      "Status Effect (base): {0} - Stat: {1} - Amount: {2} x {3} = {6} ({4} -> {5})",
                      "Status Effect (flat): {0} - Stat: {1} - Amount: {2} = {6} ({4} -> {5})");
    case EOutcomeKind::ChangeTurnMeterOutcome:
    case EOutcomeKind::ChangeTurnMeterIncreasedOutcome:
    case EOutcomeKind::ChangeTurnMeterReducedOutcome: {
      // ChangeTurnMeterOutcome::Kinds holds all three kinds, so this cast works for each of them.
      // The narrower casts below then find the direction.
      const auto& change = *As<ChangeTurnMeterOutcome>();
      // Each word starts with a blank, since {2} follows "meter" directly; the plain kind leaves
      // "Change turn meter:" without a gap.
      std::string_view way = change.As<ChangeTurnMeterIncreasedOutcome>() ? " increased"
                             : change.As<ChangeTurnMeterReducedOutcome>() ? " reduced"
                                                                          : "";
      return format("Change turn meter{2}: {1} - From: {3} - To: {4}", way, change.From.ToString(),
                    change.To.ToString());
    }
    // SkillId is in the record, but the reduction is read from the effect. The record's
    // constructor accepts only a DecreaseCooldownEffect, so the effect is there and of the right
    // type.
    case EOutcomeKind::DecreaseCooldownOutcome:
      return format("Cooldown reduction ({0} -> {1}): {2} CD reduced by {3}", As<DecreaseCooldownOutcome>()->SkillId,
                    OriginatingEffect->As<DecreaseCooldownEffect>()->Reduction);
    case EOutcomeKind::GrantStatusEffectResistanceOutcome:
      return format("Grant Resistance: {0} -> {1} - ({2}) {3}",
                    Percent(As<GrantStatusEffectResistanceOutcome>()->ResistPower),
                    As<GrantStatusEffectResistanceOutcome>()->StatusEffectType);
    case EOutcomeKind::GrantVadovEffectResistanceOutcome:
      return format("Grant Resistance: {0} -> {1} - ({2}) {3}",
                    Percent(As<GrantVadovEffectResistanceOutcome>()->ResistPower),
                    As<GrantVadovEffectResistanceOutcome>()->VadovEffectResist);

    case EOutcomeKind::StatusEffectAddOutcome:
      return format("Added: {2} ({3}) ({0}) -> ({1})", As<StatusEffectAddOutcome>()->StatusEffectType,
                    As<StatusEffectAddOutcome>()->Duration);
    case EOutcomeKind::StatusEffectEndedOutcome:
      return format("Ended: {2} ({0}) -> ({1})", As<StatusEffectEndedOutcome>()->StatusEffectType);
    case EOutcomeKind::RemoveStatusOutcome:
      return format("Removed: {2} ({0}) -> ({1})", As<RemoveStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::ConvertStatusOutcome:
      return format("Convert: ({0}) converted status from ({1})");
    case EOutcomeKind::StealStatusOutcome:
      return format("Stolen: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    // Gains and loses are read through their base StealStatusOutcome, whose Kinds includes both.
    case EOutcomeKind::StealGainsOutcome:
      return format("Steal gains: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::StealLosesOutcome:
      return format("Steal loses: {2} ({0}) -> ({1})", As<StealStatusOutcome>()->StatusEffectType);
    case EOutcomeKind::ScrambleEffectOutcome:
      return format("Scrambled: {2} ({3}) (From: {0}) -> (To: {1})", As<ScrambleEffectOutcome>()->ScrambledStatusEffect,
                    As<ScrambleEffectOutcome>()->Duration.ToString());

    case EOutcomeKind::GrantSkillOutcome:
      return format("Grant skill: Perp: {0} - Target: {1} - Skill: {2}", As<GrantSkillOutcome>()->SkillId);
    case EOutcomeKind::GrantBossBuffOutcome:
      return format("Grant boss buff: Perp: {0} - Target: {1} - Skill: {2}", As<GrantBossBuffOutcome>()->SkillId);
    case EOutcomeKind::GrantSpecialBuffOutcome:
      return format("Grant special buff: Perp: {0} - Target: {1} - Skill: {2}", As<GrantSpecialBuffOutcome>()->SkillId);
    case EOutcomeKind::RemoveSkillOutcome:
      return format("Remove skill: Perp: {0} - Target: {1} - Skill: {2}", As<RemoveSkillOutcome>()->SkillId);
    case EOutcomeKind::RemoveBossBuffOutcome:
      return format("Remove boss buff: Perp: {0} - Target: {1} - Skill: {2}", As<RemoveBossBuffOutcome>()->SkillId);
    case EOutcomeKind::RemoveSpecialBuffOutcome:
      return format("Remove special buff: Perp: {0} - Target: {1} - Skill: {2}",
                    As<RemoveSpecialBuffOutcome>()->SkillId);
    case EOutcomeKind::UseSkillOutcome:
      return format("Use skill: Perpetrator: {0} - Skill: {2}", As<UseSkillOutcome>()->SkillId);

    case EOutcomeKind::AmbianceOutcome:
      return format("Ambiance effect: new ambiance is {2}", As<AmbianceOutcome>()->Ambiance);
    case EOutcomeKind::VisualEffectOutcome:
      return format("{0} Played Visual Effect of type {2} on Target {1}", As<VisualEffectOutcome>()->EffectName);
    case EOutcomeKind::ScorePointsOutcome:
      return format("Score points effect: ScoringRuleId is {2} and Power is {3}",
                    As<ScorePointsOutcome>()->RelatedSkill, As<ScorePointsOutcome>()->Power.ToString());
    case EOutcomeKind::ScoreOutcome:
      return format("Score: {0} scored {2} points.", As<ScoreOutcome>()->Amount);
    case EOutcomeKind::BattleAchievementCompleteOutcome:
      return format("Battle achievement complete effect: AchievementId is {2}",
                    As<BattleAchievementCompleteOutcome>()->RelatedSkill);
    case EOutcomeKind::BattleAchievementOutcome:
      return format("Achievement: {0} achieved {2} achievement.", As<BattleAchievementOutcome>()->TitleKey);

    // The four tag kinds are read as TagOutcome, which holds both lists. A received tag is in
    // ReceivedTags, a removed or expired one in LostTags.
    case EOutcomeKind::ReceiveTagOutcome:
      return format("Received tags: [{0}] -> [{1}]{2}", DescribeAfterBlank(As<TagOutcome>()->ReceivedTags));
    case EOutcomeKind::RemoveTagOutcome:
      return format("Removed tags: [{0}] -> [{1}]{2}", DescribeAfterBlank(As<TagOutcome>()->LostTags));
    // Uses Describe without the extra blank, because the list stands inside parentheses.
    case EOutcomeKind::ExpireTagOutcome:
      return format("Expired tags [{0}]: ({2})", Describe(As<TagOutcome>()->LostTags));
    // The only tag kind that fills both lists: the tags of the old effect, then those of the new
    // one.
    case EOutcomeKind::ConvertTagOutcome:
      return format("Converted tags: [{0}] -> [{1}] FROM({2}) TO({3})", Describe(As<TagOutcome>()->LostTags),
                    Describe(As<TagOutcome>()->ReceivedTags));
  }
  // Reached by a kind that has no case above. A new entry in EOutcomeKind needs a case, or its log
  // line is empty.
  return "";
}

}  // namespace Quib::Battle
