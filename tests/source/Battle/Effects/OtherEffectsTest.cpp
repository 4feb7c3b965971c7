#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(OtherEffectsTest, AnUnknownSkillIsNotUsed) {
  StatusBattle battle;
  std::string errors;
  battle.Model->MessageRouter.AddLogErrorListener([&](const std::string& text) { errors += text; });
  EXPECT_EQ(battle.Do<UseSkillEffect>(battle.Defender, "kick", CustomFloat::One, ETargetType::Self, 1), "");
  EXPECT_EQ(errors, "[UseSkillEffectHandler::Hit] Skill not found or preloaded: kick");
}

TEST(OtherEffectsTest, TheFallenAreShownToo) {
  StatusBattle battle;
  battle.Attacker.Damage(1000);
  EXPECT_EQ(
      battle.Do<VisualVadovEffect>(battle.Defender, "flytext", "", "ouch", CustomFloat::Zero, ETargetType::Self, 1),
      "VisualEffect");
  EXPECT_EQ(battle.Find<VisualEffectOutcome>().Target, &battle.Attacker);
}
