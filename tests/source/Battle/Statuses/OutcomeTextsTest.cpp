/*
 * Fixes the exact text that outcomes produce when they are turned into strings. The test builds
 * the outcomes by hand from two fighters, a few effects and prepared stat changes, mostly without
 * running an effect, and compares each text in full. Spaces and punctuation count, including the
 * space at the end of some texts.
 */
#include "source/Battle/Score/ScoringModule.h"
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(OutcomeTextsTest, OutcomesDescribeWhatHappened) {
  StatusBattle battle;
  VadovCharacter &a = battle.Attacker, &d = battle.Defender;
  std::string from = a.UniqueId, to = d.UniqueId;
  using Duration = EffectDuration;
  const CustomFloat one = CustomFloat::One, half(5, -1);
  DamageEffect hit;
  // A power of 1.2 appears as 120% in the text.
  hit.Power = CustomFloat(12, -1);
  ChangeStatEffect share, flat;
  share.SetChange(ECharacterStat::Attack, EChangeStatMethod::TotalMultiplier, half);
  flat.SetChange(ECharacterStat::Piercing, EChangeStatMethod::Flat, half);
  // The units differ in their tags. AttackUp and AttackDown have two each, while IdleSwap has none
  // and so shows how an empty list is printed.
  StatusEffectUnit up(EStatusEffectType::AttackUp, Duration::Permanent(), hit);
  StatusEffectUnit down(EStatusEffectType::AttackDown, Duration::Permanent(), hit);
  StatusEffectUnit idle(EStatusEffectType::IdleSwap, Duration::Permanent(), hit);
  // The health must be recorded before the damage is dealt, and the outcome is built afterwards.
  // Its text then shows 900 of 1000.
  const HealthBefore before(d);
  d.Damage(100);
  DamageOutcome damage(before, hit, a, d);
  damage.Delta = 100;
  damage.IsCriticalHit = true;
  // This is 1234567 divided by 10000, so it tests that four decimals are printed.
  damage.VariantAttackPower = CustomFloat(1234567, -4);
  ChangeTurnMeterReducedOutcome turnMeter(hit, a, d);
  // Only From is set. To keeps its initial value and is printed as 0.
  turnMeter.From = half;
  const StatChange attack{.Stat = ECharacterStat::Attack,
                          .Method = EChangeStatMethod::TotalMultiplier,
                          .Amount = half,
                          .BaseValue = CustomFloat(100),
                          .InitialValue = CustomFloat(100),
                          .CurrentValue = CustomFloat(150)};
  // The amount is negative here while the effect `flat` holds plus 0.5. The text shows -0.5, so it
  // is taken from the change and not from the effect.
  const StatChange piercing{.Stat = ECharacterStat::Piercing,
                            .Method = EChangeStatMethod::Flat,
                            .Amount = -half,
                            .BaseValue = one,
                            .InitialValue = one,
                            .CurrentValue = half};

  // Takes the base class, so the text of the actual outcome type must be reached through it.
  auto expect = [](const BaseEffectOutcome& outcome, const std::string& text) { EXPECT_EQ(outcome.ToString(), text); };
  expect(damage,
         "Damage: (" + from + ") -> (" + to +
             " (900/1000)); Attack (Base) 100 (Current) 100; SkillPower 120%; Attack with Variance 123.4567; Defense "
             "100; Total Damage 100 (CRIT)");
  // A multiplier is printed with its calculation, 50% of the base of 100 giving 50.
  expect(ChangeStatOutcome(attack, share, a, d),
         "Change stat (mult): " + to + " - Stat: Attack - Amount: 50% x 100 = 50 (100 -> 150) ");
  expect(ChangeStatOutcome(piercing, flat, a, d),
         "Change stat (flat): " + to + " - Stat: Piercing - Amount: -0.5 (1 -> 0.5) ");
  // A flat change has no calculation to show, so the status version prints the amount on both
  // sides of the equals sign.
  expect(ChangeStatByStatusEffectOutcome(piercing, up, a, d),
         "Status Effect (flat): " + to + " - Stat: Piercing - Amount: -0.5 = -0.5 (1 -> 0.5)");
  expect(turnMeter, "Change turn meter reduced: " + to + " - From: 0.5 - To: 0");
  expect(CounterOutcome(a, d), "Counter: " + from + " -> Target: " + to);
  expect(MissOutcome(hit, a, d), "Miss: DamageEffect (" + from + " -> " + to + ")");
  // The dodging target is named first, and both fighters are printed by ToString instead of by
  // their id.
  expect(DodgeOutcome(hit, a, d), "Dodge: " + d.ToString() + " dodged " + a.ToString());
  expect(ReceiveTagOutcome(up, a, d),
         "Received tags: [" + from + "] -> [" + to + "] #status_attack_up #status_positive");
  expect(RemoveTagOutcome(idle, a, d), "Removed tags: [" + from + "] -> [" + to + "]");
  // Only the first fighter passed in is named, although the outcome receives both.
  expect(ExpireTagOutcome(up, a, d), "Expired tags [" + from + "]: (#status_attack_up #status_positive)");
  expect(ExpireTagOutcome(idle, a, d), "Expired tags [" + from + "]: ()");
  expect(ConvertTagOutcome(up, down, a, d), "Converted tags: [" + from + "] -> [" + to +
                                                "] FROM(#status_attack_up #status_positive) TO(#status_attack_down "
                                                "#status_negative)");
  // The empty strings and the null pointer leave no mark in the text.
  expect(ScoreOutcome(ScoreType::Damage, "", "", 7, nullptr, a), "Score: " + from + " scored 7 points.");
}
