#include "source/Battle/Score/ScoringModule.h"
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(OutcomeTextsTest, OutcomesTellWhatHappened) {
  StatusBattle battle;
  VadovCharacter &a = battle.Attacker, &d = battle.Defender;
  std::string from = a.UniqueId, to = d.UniqueId;
  using Duration = EffectDuration;
  const CustomFloat one = CustomFloat::One, half(5, -1);
  DamageEffect hit;
  hit.Power = CustomFloat(12, -1);
  ChangeStatEffect share, flat;
  share.SetChange(ECharacterStat::Attack, EChangeStatMethod::TotalMultiplier, half);
  flat.SetChange(ECharacterStat::Piercing, EChangeStatMethod::Flat, half);
  StatusEffectUnit up(EStatusEffectType::AttackUp, Duration::Permanent(), hit);
  StatusEffectUnit down(EStatusEffectType::AttackDown, Duration::Permanent(), hit);
  StatusEffectUnit idle(EStatusEffectType::IdleSwap, Duration::Permanent(), hit);
  d.Damage(100);

  auto expect = [](const BaseEffectOutcome& outcome, const std::string& text) { EXPECT_EQ(outcome.ToString(), text); };
  expect(DamageOutcome(100, true, 1000, one, CustomFloat(1234567, -4), hit, a, d),
         "Damage: (" + from + ") -> (" + to +
             " (900/1000)); Attack (Base) 100 (Current) 100; SkillPower 120%; Attack with Variance 123.4567; Defense "
             "100; Total Damage 100 (CRIT)");
  expect(ChangeStatOutcome(share, a, d, CustomFloat(100), CustomFloat(100), CustomFloat(150)),
         "Change stat (mult): " + to + " - Stat: Attack - Amount: 50% x 100 = 50 (100 -> 150) ");
  expect(ChangeStatOutcome(flat, a, d, CustomFloat(1), CustomFloat(1), CustomFloat(1)),
         "Change stat (flat): " + to + " - Stat: Piercing - Amount: -0.5 (1 -> 1) ");
  expect(ChangeStatByStatusEffectOutcome(up, a, d, ECharacterStat::Piercing, EChangeStatMethod::Flat, half, true, one,
                                         one, half),
         "Status Effect (flat): " + to + " - Stat: Piercing - Amount: -0.5 = -0.5 (1 -> 0.5)");
  expect(ChangeTurnMeterReducedOutcome(hit, a, d, half, {}),
         "Change turn meter reduced: " + to + " - From: 0.5 - To: 0");
  expect(CounterOutcome(a, d), "Counter: " + from + " -> Target: " + to);
  expect(MissOutcome(hit, a, d), "Miss: DamageEffect (" + from + " -> " + to + ")");
  expect(DodgeOutcome(hit, a, d), "Dodge: " + d.ToString() + " dodged " + a.ToString());
  expect(ReceiveTagOutcome(up, a, d),
         "Received tags: [" + from + "] -> [" + to + "] #status_attack_up #status_positive");
  expect(RemoveTagOutcome(idle, a, d), "Removed tags: [" + from + "] -> [" + to + "]");
  expect(ExpireTagOutcome(up, a, d), "Expired tags [" + from + "]: (#status_attack_up #status_positive)");
  expect(ExpireTagOutcome(idle, a, d), "Expired tags [" + from + "]: ()");
  expect(ConvertTagOutcome(up, down, a, d), "Converted tags: [" + from + "] -> [" + to +
                                                "] FROM(#status_attack_up #status_positive) TO(#status_attack_down "
                                                "#status_negative)");
  expect(ScoreOutcome(ScoreType::Damage, "", "", 7, nullptr, a), "Score: " + from + " scored 7 points.");
}
