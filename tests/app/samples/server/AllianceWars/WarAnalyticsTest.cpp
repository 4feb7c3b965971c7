// The analytics events of a war's screens.
#include <regex>

#include "app/samples/server/Wars.h"
#include "protocol/war_maps.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct RecordedScreens : Kestrix::Analytics::SilentEventApi {
  std::string Received;
  void TrackUI(const Kestrix::Analytics::UIEvent& event, const Kestrix::Analytics::Parameters&) override {
    Received = *event.ScreenName + " from " + event.PreviousScreenId.value_or("?") + ": ";
    static const std::regex item(R"re(type: "([^"]*)", value: "([^"]*)")re");
    const std::string content = event.ScreenContent.value_or("");
    for (std::sregex_iterator found(content.begin(), content.end(), item), end; found != end; ++found) {
      Received += found->str(1) + "=" + found->str(2) + " ";
    }
  }
};

struct WarAnalyticsTest : StartedGame {
  RecordedScreens Analytics;
  Engine::Ref<AllianceWarsFacade> Wars;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    {
      auto world = Server.World();
      Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
    }
    Wars = Locator().Resolve<AllianceWarsFacade>();
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    ASSERT_TRUE(WaitInRealTime([this] { return !Wars->GetPlayerAllianceId().empty(); }));
    Wars->Evaluate({}, {}, true);
    ASSERT_TRUE(WaitInRealTime([this] { return Wars->GetWarGroupStateInfo() != nullptr; }));
    Morvent::UIManager::Instance().ChangeState("ALLIANCE_WARS_INVASION");
    App->Frames(2);
    Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi =
        Engine::Ref<Kestrix::Analytics::IAnalyticsEventApi>(Analytics);
  }
  template <class F>
  std::string Receive(F track) {
    track(AllianceWarsAnalyticsController::Instance());
    return std::exchange(Analytics.Received, "");
  }
};

TEST_F(WarAnalyticsTest, ScreensReportWhatTheyShow) {
  using Controller = AllianceWarsAnalyticsController;
  const auto event = Wars->GetCurrentEventData();
  const std::string own = Wars->GetPlayerAllianceId();
  Client::TBuffMap attack;
  attack.LocalizationKeysMap["TITLE"] = "skill_name_skill_node_buff_aw_attack";
  attack.SkillProgressionMap[100].ActiveSkillPowerBonus = 5000;
  attack.SkillProgressionMap[300].ActiveSkillPowerBonus = 12500;
  const auto buff = std::make_shared<BuffPool>(std::make_shared<BuffMap>(attack), 120);

  EXPECT_EQ(Receive([&](const Controller& reported) { reported.TrackMapOverviewUI(event->Phase, own); }),
            "alliance_war_map_overview from HOME: alliance_id=Owls alliance_name=Owls "
            "war_phase=Invasion 1 zone_0=0/7 zone_1=0/10 zone_2=0/7 zone_3=0/8 zone_4=0/7 ");
  EXPECT_EQ(
      Receive([&](const Controller& reported) { reported.TrackAssignTeams(*Wars->GetMapData(own)->GetNode("keep")); }),
      "alliance_war_assign_teams from HOME: name=north tower points=2+3 generates=wind receives= ");
  EXPECT_EQ(Receive([&](const Controller& reported) { reported.TrackStoreBuffDonationUI({buff}); }),
            "alliance_war_upgrade_buff_selection from HOME: landing_tab=attack_buffs available_tabs=offers "
            "attack=20/200 ");
  EXPECT_EQ(Receive([&](const Controller& reported) { reported.TrackStoreOffersUI({"gems", "coins"}); }),
            "alliance_war_offers from HOME: landing_tab=offers available_tabs=attack_buffs offers=gems, coins ");
  EXPECT_EQ(Receive([&](const Controller& reported) { reported.TrackUpgradeBuffsDonation(*buff, "40"); }),
            "alliance_war_upgrade_buffs_donation from HOME: name=attack current_buff=5%ATK next_buff=12.5%ATK "
            "war_coins=40 ");
  attack.LocalizationKeysMap["TITLE"] = "of no attribute";
  const BuffPool other(std::make_shared<BuffMap>(attack), 120);
  EXPECT_EQ(Receive([&](const Controller& reported) { reported.TrackUpgradeBuffsDonation(other, "40"); }), "");
}

}  // namespace
}  // namespace Quib
