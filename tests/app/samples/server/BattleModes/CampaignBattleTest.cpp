// Battles of campaigns, from the choice of the stage to what they bring.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "protocol/player_characters.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct CampaignBattleTest : PlayedModes {
  static std::shared_ptr<StageInfo> Stage(const std::string& id) {
    return Locator().Resolve<CampaignBattleModeFacade>()->GetStageById(id);
  }
};

TEST_F(CampaignBattleTest, AWonStageBringsRewardsStarsAndTheNextStage) {
  const int32_t energy = Has("campaign_energy"), gold = Has("gold");
  EXPECT_FALSE(Stage("stage_lighthouse")->Status.Enabled);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Shows("END_MATCH_CAMPAIGN"));
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
  EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_EQ(Stage("stage_pier")->MaximumStarCount, 3);
  EXPECT_TRUE(Stage("stage_lighthouse")->Status.Enabled);
  EXPECT_TRUE(Leave());
}

TEST_F(CampaignBattleTest, ASurrenderedBattleCostsItsEnergyAndBringsNothing) {
  UnseenBattle::Decide = [](const auto&) { return std::nullopt; };
  const int32_t energy = Has("campaign_energy"), gold = Has("gold");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(End()->IsSurrender);
  EXPECT_FALSE(End()->IsVictory);
  EXPECT_EQ(Rewards(), "");
  EXPECT_EQ(Has("gold"), gold);
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_EQ(Stage("stage_pier")->MaximumStarCount, 0);
  EXPECT_TRUE(Leave());
}

// Whatever is fought by whoever, the server comes to the same end.
TEST_F(CampaignBattleTest, TheServerAcceptsEachBattle) {
  const uint32_t seed = std::random_device()();
  SCOPED_TRACE(seed);
  std::mt19937 random(seed);
  auto draw = [&random](size_t count) { return size_t(random() % count); };
  {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (auto& token : items.PlayerTokenListResponse->PlayerTokenList) token.Quantity = 1'000'000;
    std::vector<Client::TPlayerCharacter> characters;
    for (const auto& character : world->Of<Samples::Catalogue>().Models.CharacterListResponse->CharacterList) {
      auto& owned = characters.emplace_back();
      owned.Id = "my_" + character.Id;
      owned.ItemId = character.Id;
      owned.Quantity = 1;
      owned.Level = int16_t(1 + draw(30));
      owned.Quality = int16_t(1 + draw(5));
      owned.Evolution = int32_t(1 + draw(4));
    }
    items.PlayerCharacterListResponse->PlayerCharacterList = std::move(characters);
  }
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return !IsHome(); }));
  ASSERT_TRUE(GoHome());
  std::vector<std::string> everybody;
  for (const auto& character : Locator().Resolve<CharacterFacade>()->GetUnlockedCharactersList()) {
    everybody.push_back(character->GameItemId());
  }
  ASSERT_GT(everybody.size(), 20u);
  UnseenBattle::Decide = [&](const Battle::WaitForInputVadovFlowEvent& question) {
    Battle::BattlePooledList<Battle::VadovActiveSkill*> skills;
    question.TurnOwner->GetAvailableSkills(skills, false);
    return UnseenBattle::Decision{question.ValidTargets.at(draw(question.ValidTargets.size())),
                                  skills.empty() ? "" : skills.at(draw(skills.size()))->Id};
  };
  const int32_t count = std::getenv("LONG_RUNS") ? 10'000 : 200;
  for (int32_t i = 0; i < count; ++i) {
    std::ranges::shuffle(everybody, random);
    ModePlayer::Team = {everybody.begin(), everybody.begin() + std::ptrdiff_t(1 + draw(4))};
    ASSERT_TRUE(Fight("campaign")) << i;
    ASSERT_FALSE(Shows("ERROR")) << i;
    ASSERT_EQ(End()->Rewards.empty(), !End()->IsVictory) << i;
    ASSERT_TRUE(Leave()) << i;
  }
}

}  // namespace
}  // namespace Quib
