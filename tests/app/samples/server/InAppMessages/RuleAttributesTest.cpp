// The player's data that the publisher's rules can use.
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/InAppMessages/QuibAttributesProvider.h"
#include "source/Features/InAppMessages/TriggerInAppMessageCommand.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

std::string Get(const std::string& key) { return QuibAttributesProvider::Instance().Get(key).ToText(); }

struct RuleAttributesTest : PlayedModes {};

TEST_F(RuleAttributesTest, RulesCanUseThePlayerAndTheirCharacters) {
  const std::pair<const char*, const char*> responses[] = {{"player.LEVEL", "7"},
                                                           {"player.trophy", "40"},
                                                           {"Player.level", ""},
                                                           {"player.age", ""},
                                                           {"player", ""},
                                                           {"", ""},
                                                           {"inventory.gold.Count", "5000"},
                                                           {"inventory.nothing.count", "0"},
                                                           {"inventory.gold", ""},
                                                           {"character.chief.unlock", "True"},
                                                           {"character.chief.name", "chief"},
                                                           {"character.nobody.rank", "0"},
                                                           {"character.nobody.name", ""},
                                                           {"character.selected.unlock", "False"},
                                                           {"message.unknown.buyable", "False"},
                                                           {"deeplink", ""}};
  for (const auto& [key, expected] : responses) EXPECT_EQ(Get(key), expected) << key;
  TriggerInAppMessageCommand("summer").Execute();
  EXPECT_EQ(Get("deeplink.whatever"), "summer");
  EXPECT_FALSE(QuibAttributesProvider::Instance().GetAllAttributes().at("Device:OSName").ToText().empty());
  Reset();
  EXPECT_EQ(Get("player.level"), "");
}

TEST_F(RuleAttributesTest, RulesCanUseThePlayersLastBattles) {
  EXPECT_EQ(Get("battle.last.id") + Get("battle.last.won") + Get("battle.campaign.wins"), "False0");
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  const auto campaign = Locator().Resolve<CampaignBattleModeFacade>();
  campaign->AutoWinSucceededCallback.Raise(campaign->GetStageById("stage_pier"), int16_t(3));
  const auto end = End();
  end->IsVictory = false;
  end->SetCurrentStage(campaign->GetStageById("stage_lighthouse"));
  end->SendEndMatchRequestResponseReceived();
  const auto expectAll = [](const std::string& when) {
    const std::pair<const char*, const char*> responses[] = {{"battle.last.id", "stage_lighthouse"},
                                                             {"battle.last.won", "False"},
                                                             {"battle.campaign.wins", "4"},
                                                             {"battle.stage_pier.wins", "4"},
                                                             {"battle.campaign.loses", "1"},
                                                             {"battle.last.loses", "1"},
                                                             {"battle.last.wins", "0"},
                                                             {"battle.arena.wins", "0"},
                                                             {"battle.campaign.wins.600", "4"},
                                                             {"battle.campaign.wins.0", "0"},
                                                             {"battle.campaign.wins.day", "4"},
                                                             {"battle.campaign.draws", ""},
                                                             {"battle.campaign", ""}};
    for (const auto& [key, expected] : responses) EXPECT_EQ(Get(key), expected) << when << ": " << key;
  };
  expectAll("at once");
  Start();
  ASSERT_TRUE(GoHome());
  expectAll("after a restart");

  Server.AdvanceTime(3600 * 1000);
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Get("battle.campaign.wins.600"), "0");
  EXPECT_EQ(Get("battle.campaign.wins.7200"), "4");
  Server.AdvanceTime(10 * Day);
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(Get("battle.campaign.wins"), "0");
}

TEST_F(RuleAttributesTest, AnotherPlayerStartsWithoutBattles) {
  const auto campaign = Locator().Resolve<CampaignBattleModeFacade>();
  campaign->AutoWinSucceededCallback.Raise(campaign->GetStageById("stage_pier"), int16_t(1));
  EXPECT_EQ(Get("battle.campaign.wins"), "1");
  AccountSystem::Instance().AccountData->Owner = "somebody else";
  QuibAttributesProvider::Instance().Initialize();
  EXPECT_EQ(Get("battle.campaign.wins"), "0");
}

}  // namespace
}  // namespace Quib
