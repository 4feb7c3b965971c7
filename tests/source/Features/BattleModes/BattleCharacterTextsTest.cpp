#include "source/Features/BattleModes/BattleCharacterTexts.h"

#include "protocol/battle_parameters.h"
#include "protocol/gadgets.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using Texts = BattleCharacterTexts;

struct BattleCharacterTextsTest : OwnedItemsTest {
  BattleCharacterTextsTest() {
    Client::TGadgetSet set;
    set.Identifier = "set_a";
    set.Name = "SetA";
    AddModel<GIGadgetSet>(set);
  }
};

// Analytics expects exactly this format.
TEST_F(BattleCharacterTextsTest, GadgetsAndSetsAreDescribedWithTheirBoosts) {
  Client::TBattleCharacter record;
  Client::TBattleGadget gadget;
  gadget.SetId = "set_a";
  gadget.RarityId = "unknown";
  gadget.Level = 2;
  gadget.Stats = {{6, 250}, {0, -100}, {3, 0}};
  record.Gadgets = {gadget, gadget};
  Client::TBattleGadgetSet set;
  set.SetId = "set_a";
  set.ActivatedInjectableSkills = {"skill_a", "skill_b"};
  set.ActivatedStats = {{0, 1250}, {8, 500}, {7, 1}};
  Client::TBattleGadgetSet empty;
  record.GadgetSets = {set, empty};
  const GICharacterAttributeData noCharacter(std::make_shared<GICharacter>());
  EXPECT_EQ(Texts::GadgetSets(&record),
            R"({"gadget_active_sets": [{"set": "SetA", "gadgets_equipped": 2, "active_skills": [{"name": "skill_a"}, )"
            R"({"name": "skill_b"}], "bonus": [{"attack": 12.50}, {"tenacity": 5.00}, {"buff_res": 0.01}]},)"
            R"({"set": "", "gadgets_equipped": 0, "active_skills": [], "bonus": []}]})");
  const std::string reported = Texts::Gadgets(noCharacter, &record);
  EXPECT_TRUE(reported.starts_with(R"({"gadgets": [{"id": "gadget id not available for defender", "level": 2, )"
                                   R"("set": "SetA", "rarity": "", "bonus": [{"power": )"))
      << reported;
  EXPECT_TRUE(reported.ends_with(R"(}, {"crit_res": 2.50}]}]})")) << reported;
  EXPECT_EQ(Texts::Gadgets(noCharacter, nullptr), R"({"gadgets": []})");
  EXPECT_EQ(Texts::GadgetSets(nullptr), R"({"gadget_active_sets": []})");
}

TEST_F(BattleCharacterTextsTest, ABossIsDescribedWithItsActualPower) {
  const auto ogre = std::make_shared<GICharacter>();
  const RiggedCharacterAttributeData boss(ogre, true, 0, {}, "", {.Power = 5000});
  Client::TBattleCharacter record;
  record.Gadgets.emplace_back().Stats = {{6, 250}};
  const std::string reported = Texts::Stats(boss, GICharacterAttributeData(ogre, record), nullptr);
  EXPECT_NE(reported.find(R"({"total_stats": [{"power": 5000})"), std::string::npos) << reported;
  EXPECT_NE(reported.find(R"({"crit_res": 2.50})"), std::string::npos) << reported;
}

TEST_F(BattleCharacterTextsTest, OnlyTriggeredSynergiesAreDescribed) {
  auto model = [](const char* skill, std::initializer_list<std::string> tags) {
    auto synergy = std::make_shared<SynergyModel>();
    auto data = std::make_shared<SynergyData>();
    data->SkillId = skill;
    synergy->SynergyData = data;
    for (const std::string& tag : tags) synergy->TriggerTagsCount[tag] = ++synergy->TriggersCharactersCount;
    return synergy;
  };
  EXPECT_EQ(Texts::Synergies({model("s1", {"tagB", "tagA"}), nullptr, model("idle", {}), model("s2", {"tagC"})}),
            R"({{"total": 2}, {"synergies": [{"id": "s1", "activatedby": ["tagB","tagA"]},)"
            R"({"id": "s2", "activatedby": ["tagC"]}]}})");
  EXPECT_EQ(Texts::Synergies({}), R"({{"total": 0}, {"synergies": []}})");
}

}  // namespace
}  // namespace Quib
