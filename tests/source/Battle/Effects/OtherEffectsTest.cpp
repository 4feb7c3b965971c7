#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(OtherEffectsTest, AnUnknownSkillIsNotUsed) {
  StatusBattle battle;
  std::string errors;
  battle.Model->MessageRouter.AddLogErrorListener([&](const std::string& text) { errors += text; });
  EXPECT_EQ(battle.Do<UseSkillEffect>(battle.Defender, [](auto& use) { use.SkillId = "kick"; }), "");
  EXPECT_EQ(errors, "[UseSkillEffectHandler::Hit] Skill not found or preloaded: kick");
}

TEST(OtherEffectsTest, FallenFightersAreShownToo) {
  StatusBattle battle;
  battle.Attacker.Damage(1000);
  EXPECT_EQ(battle.Do<VisualVadovEffect>(battle.Defender, [](auto& ouch) { ouch.Chance = CustomFloat::Zero; }),
            "VisualEffect");
  EXPECT_EQ(battle.Find<VisualEffectOutcome>().Target, &battle.Attacker);
}
