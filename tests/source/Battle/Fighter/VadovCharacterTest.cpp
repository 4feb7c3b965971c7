#include "source/Battle/Model/VadovCharacter.h"

#include <gtest/gtest.h>

#include "source/Battle/Model/CharacterStarsData.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static std::shared_ptr<const ISkill> MakeActive(const std::string& id, int32_t warmup, int32_t cooldown) {
  return std::make_shared<ISkill>(id, id, "", "", "", "", warmup, cooldown, "1", ESkillType::Active,
                                  std::vector<Trigger>());
}

static std::string ListAvailable(const VadovCharacter& fighter, bool mustIgnoreSilencedState = false) {
  BattlePooledList<VadovActiveSkill*> skills;
  fighter.GetAvailableSkills(skills, mustIgnoreSilencedState);
  std::string names;
  for (const VadovActiveSkill* skill : skills) names += skill->Id + " ";
  return names;
}

TEST(VadovCharacterTest, CooldownsCountTheOwnersTurns) {
  OneAgainstOne battle({.Skills = {MakeActive("hit", 0, 0), MakeActive("burn", 2, 3)}});
  VadovCharacter& fighter = battle.Attacker;
  EXPECT_EQ(ListAvailable(fighter), "") << "nothing before the first turn";
  auto& burn = *fighter.ActiveSkills()[1];
  std::string turns;
  for (int32_t turn = 1; turn <= 8; ++turn) {
    fighter.OnTurnStart(battle.Context);
    turns += ListAvailable(fighter) == "hit burn " ? "b" : "-";
    if (!burn.IsOnCooldown()) burn.StartCooldown();
  }
  EXPECT_EQ(turns, "--b---b-");
  EXPECT_TRUE(burn.HasWarmedUp());

  burn.ReduceCooldown(9);
  fighter.Tags.AddOrIncreaseTag(TagManager::StatusEffect::Silence);
  EXPECT_EQ(ListAvailable(fighter), "hit ");
  EXPECT_EQ(ListAvailable(fighter, true), "hit burn ");
  EXPECT_THROW(burn.ReduceCooldown(-1), Engine::ArgumentError);
}

TEST(VadovCharacterTest, OnlyARevivalRestoresAFallenFighter) {
  OneAgainstOne battle({.Health = 2000000000});
  VadovCharacter& fighter = battle.Attacker;
  fighter.Damage(10);
  fighter.Damage(0);
  fighter.Heal(-5);
  EXPECT_EQ(fighter.GetLostHp(), 10);
  fighter.Heal(INT32_MAX);
  EXPECT_EQ(fighter.GetLostHp(), 0);
  fighter.Damage(INT32_MAX);
  fighter.Heal(30);
  EXPECT_TRUE(fighter.IsKnockedOut());
  fighter.Revive(30);
  EXPECT_EQ(fighter.Stats.Health.CurrentValue(), 30);
}

TEST(VadovCharacterTest, AFullTurnMeterIsReducedFromItsMaximum) {
  OneAgainstOne battle;
  VadovCharacter& fighter = battle.Attacker;
  for (auto [from, amount, to, change] :
       {std::array{130, -50, 50, -50}, {90, 30, 120, 10}, {40, -100, 0, -40}, {130, 10, 140, 0}}) {
    fighter.OnTurnStart(battle.Context);
    fighter.TickActionTimer(CustomFloat(from, -2));  // its speed is 100
    EXPECT_EQ(fighter.ShiftActionTimer(CustomFloat(amount, -2), CustomFloat(100)), CustomFloat(change)) << from;
    EXPECT_EQ(fighter.ActionTimer(), CustomFloat(to)) << from;
  }
}

TEST(VadovCharacterTest, TheFirstSkillSetStays) {
  OneAgainstOne battle({.Skills = {MakeActive("hit", 0, 0)}});
  VadovCharacter& fighter = battle.Attacker;
  EXPECT_FALSE(fighter.UnstackSkills());
  const std::shared_ptr<const ISkill> data = MakeActive("claw", 0, 0);
  fighter.StackSkills({&battle.Model->Arena.Make<VadovActiveSkill>(*data)}, {});
  VadovActiveSkill* claw = fighter.RemoveActiveSkill("CLAW");
  ASSERT_TRUE(claw);
  EXPECT_FALSE(fighter.HasAvailableSkills());
  EXPECT_TRUE(fighter.UnstackSkills());
  EXPECT_EQ(fighter.ActiveSkills()[0]->Id, "hit");
  EXPECT_EQ(claw->Id, "claw") << "whoever runs it may still look at it";
}

TEST(VadovCharacterTest, FamiliesAreNamesWithoutTheirLevel) {
  for (auto [name, family] : {std::pair("fox_bite", "fox_bite"),
                              {"fox_bite_2", "fox_bite"},
                              {"fox_bite_12", "fox_bite"},
                              {"fox_bite123", ""},
                              {"7", ""},
                              {"", ""}}) {
    EXPECT_EQ(VadovActiveSkill::GetSkillFamilyName(name), family) << name;
  }
}

TEST(VadovCharacterTest, RanksAreStarsAndFragments) {
  std::string ranks;
  for (int32_t rank = 0; rank <= 30; ++rank) {
    ranks += RankStarFragmentsConfig::GetStarsByRank(rank).RankDescription() + " ";
  }
  EXPECT_EQ(ranks,
            "0 1 2 2.1 3 3.1 3.2 4 4.1 4.2 4.3 5 5.1 5.2 5.3 5.4 6 6.1 6.2 6.3 6.4 6.5 "
            "7 7.1 7.2 7.3 7.4 7.5 7.6 7.7 0 ");
}

TEST(VadovCharacterTest, AFightersStatsAreLogged) {
  OneAgainstOne battle({.Id = "Ember", .Attack = 120, .Tags = {"north"}, .Skills = {MakeActive("hit", 0, 0)}});
  battle.Attacker.Stats.CriticalChance.AddFlatBonus(CustomFloat(125, -3));
  battle.Attacker.Damage(100);
  EXPECT_EQ(battle.Attacker.ToString(),
            "<Ember> (L:1|Q:1|E:0) \nTeam: LEFT \nHealth: 900/1000 \nAttack: 120/120 \nDefense: 100/100 \n"
            "Speed: 100/100 \nCritical Chance: 12.5%/0% \nDodge Chance: 0%/0% \nCounter Chance: 0%/0% \n"
            "Lifesteal: 0%/0% \nPiercing: 0%/0% \nCritical Damage: 0%/0% \nCritical Defense: 0%/0% \n"
            "Tenacity (Debuff Accuracy): 0%/0% \nDebuff Resistance: 0%/0% \nActionTimer: 0 - Tags:\n"
            "  * north: 1 - Age: 0\n\n - Skills:\n  * (Active) hit \n");
}
