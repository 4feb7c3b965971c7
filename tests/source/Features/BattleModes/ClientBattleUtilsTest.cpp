#include "source/Features/BattleModes/ClientBattleUtils.h"

#include "protocol/battle_parameters.h"
#include "protocol/gadgets.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using Battle::CustomFloat;
using Battle::EStatBoostType;

struct Strong : GICharacterAttributeData {
  Strong(Character character, int32_t power) : GICharacterAttributeData(std::move(character)), _power(power) {}
  int32_t Power() const override { return _power; }
  int32_t _power;
};

struct ClientBattleUtilsTest : OwnedItemsTest {
  std::shared_ptr<GICharacterAttributeData> Character(const std::string& id, int32_t power) {
    Client::TCharacter record;
    record.Id = record.Name = id;
    return std::make_shared<Strong>(AddModel<GICharacter>(record), power);
  }
  static Client::TBattleCharacter Fighter(const std::string& id, int32_t place) {
    Client::TBattleCharacter fighter;
    fighter.Identifier = id;
    fighter.Priority = place;
    return fighter;
  }
};

TEST_F(ClientBattleUtilsTest, BoostedPowerIsRoundedForEachCharacter) {
  EXPECT_EQ(ClientBattleUtils::GetTeamPowerSum({Character("a", 101), nullptr, Character("b", 101)}, CustomFloat(5, -1)),
            302);
}

TEST_F(ClientBattleUtilsTest, FightersGetStatsOnlyIfPositionAndIdMatch) {
  const ClientBattleUtils::Strengths team{Character("a", 10), Character("b", 20), Character("c", 30)};
  ClientBattleUtils::Fighters fighters{Fighter("b", 1), Fighter("a", 2), Fighter("c", 2)};
  ClientBattleUtils::UpdateTBattleCharacterListWithStats(fighters, team);
  EXPECT_EQ(fighters[0].Power, 20);
  EXPECT_EQ(fighters[0].StatsValues.size(), 4u);
  EXPECT_FALSE(fighters[1].Power.IsSet());  // another character stands in this place
  EXPECT_FALSE(fighters[2].Power.IsSet());
  fighters = {Fighter("b", 1), Fighter("stranger", 0)};
  EXPECT_EQ(ClientBattleUtils::FromBattleCharacters(CatalogueFacade, fighters).size(), 1u);
}

TEST_F(ClientBattleUtilsTest, APrimaryStatReplacesASubStatOfTheSameType) {
  auto gadget = std::make_shared<PlayerItemGadget>(Client::TPlayerGadget(), "drop");
  gadget->PrimaryStat = {EStatBoostType::Attack, CustomFloat(12345, -5)};
  gadget->SubStats[EStatBoostType::Attack] = CustomFloat(1, 0);
  gadget->SubStats[EStatBoostType::Speed] = CustomFloat(2, -1);
  const auto parsed = ClientBattleUtils::ParsePlayerItemGadgetsToBattleGadgets({gadget}).at(0);
  EXPECT_EQ(parsed.GadgetStatBoosts.at(EStatBoostType::Attack), CustomFloat(1234, -4));
  EXPECT_EQ(parsed.GadgetStatBoosts.at(EStatBoostType::Speed), CustomFloat(2000, -4));
}

TEST_F(ClientBattleUtilsTest, SkillsOfGadgetSetsAreTakenFromTheServer) {
  Client::TBattleCharacter fighter = Fighter("a", 0);
  for (const char* skill : {"burn", "burn"}) {
    fighter.GadgetSets.emplace_back().ActivatedInjectableSkills = std::vector<std::string>{skill};
  }
  const auto gadgets = ClientBattleUtils::ExtractGadgetsAndInjectedSkillsByCharacter({fighter, Fighter("b", 1)});
  EXPECT_EQ(gadgets.Skills, (std::map<std::string, std::vector<std::string>>{{"a", {"burn", "burn"}}}));
  EXPECT_TRUE(gadgets.Gadgets.empty());
}

}  // namespace
}  // namespace Quib
