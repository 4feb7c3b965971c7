// A battle that starts directly after the player has upgraded characters. The server, which is still processing that,
// must fight with the same values.
#include "app/samples/server/Battles.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

std::shared_ptr<CharacterDataInfo> Chief() {
  return PlayedGame::Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId("chief");
}
void DrinkPotions() {
  const auto potion = PlayedGame::Locator().Resolve<GameItemFacade>()->GetGameItemById<GIPotion>("potion_large");
  Chief()->UseXpPotions({potion, potion}, {});
}
void RaiseBoosts() {
  const auto boosts = PlayedGame::Locator().Resolve<StatBoostFacade>();
  for (int16_t level = 0; level < 5; ++level) {
    const auto* next = boosts->GetConfig()->GetGroup("north_attackers")->GetLevel("attack", level + 1);
    if (next) boosts->Upgrade(next->Cost, "north_attackers", "attack", level, int16_t(level + 1));
  }
}
std::string Reported(int32_t level, int32_t evolution, const auto& boosts) {
  std::string all = std::to_string(level) + " " + std::to_string(evolution);
  for (const auto& [stat, amount] : boosts) all += " " + std::to_string(stat) + "=" + std::to_string(amount);
  return all;
}
struct Route {
  const char* Name;
  void (*Strengthen)();
  friend std::ostream& operator<<(std::ostream& out, const Route& route) { return out << route.Name; }
};
constexpr Route _routes[] = {
    {"Level", &DrinkPotions}, {"Boosts", &RaiseBoosts}, {"Evolution", [] { Chief()->Evolve(); }}};

struct StrengthenedTest : PlayedModes, testing::WithParamInterface<Route> {};
INSTANTIATE_TEST_SUITE_P(By, StrengthenedTest, testing::ValuesIn(_routes),
                         [](const auto& way) { return way.param.Name; });

TEST_P(StrengthenedTest, ABattleAfterAnUpgradeCountsWithTheNewStrength) {
  {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    for (auto& potion : owned->Items.PlayerPotionListResponse->PlayerPotionList) potion.Quantity = 10;
    for (auto& material : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) material.Quantity = 1'000;
  }
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  ASSERT_TRUE(
      App->FramesUntil([] { return Has("iron") == 1'000 && Locator().Resolve<StatBoostFacade>()->GetPlayerInfo(); }));
  std::string own, servers;
  UnseenBattle::Begins.Add([&](Battle::BattleInstance& battle) {
    const auto& fighter = **std::ranges::find(battle.VadovModel->Team1, "chief", &Battle::VadovCharacter::GameItemId);
    const auto boosts =
        Battle::BattleUtils::ParseBoostDictionary(Locator().Resolve<StatBoostFacade>()->GetCharacterBoosts("chief"));
    own = Reported(fighter.Level(), fighter.Evolution(), boosts);
    const auto world = Server.World();
    const auto& open = world->Players.begin()->second.Of<Samples::Battles>().Open;
    const auto& attackers = open->Parameters.Attackers;
    const auto& record = *std::ranges::find(attackers, "chief", &Client::TBattleCharacter::Identifier);
    servers = Reported(record.Level, record.Evolution, record.BoostMap);
  });
  const std::string before = Reported(Chief()->Level(), Chief()->Evolution(), Battle::BattleUtils::BoostNumbers());
  for (const char* path : {"/recipe/", "/statboost/"}) Server.DelayResponses(path, 30);
  GetParam().Strengthen();
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(own, servers);
  EXPECT_NE(servers, before);
}

}  // namespace
}  // namespace Quib
