// The data that players see of each other, and the names they can choose.
#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_accounts.h"
#include "protocol/player_profiles.h"
#include "protocol/profile_settings.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Profile/PlayerProfileService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Client::TEChangeNameResult;

struct ProfileTest : StartedGame {
  Engine::Ref<PlayerProfileService> Service;
  int32_t Responses = 0;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Service = Locator().Resolve<ClientServices>()->Get<PlayerProfileService>();
  }
  bool WaitForResponses() {
    return App->FramesUntil([this] { return std::exchange(Responses, 0) > 0; });
  }
  PlayerNameConfig NameConfig() {
    std::optional<PlayerNameConfig> known;
    Service->GetPlayerNameConfig([&](const PlayerNameConfig& config) { known = config, ++Responses; }, {});
    EXPECT_TRUE(WaitForResponses());
    return *known;
  }
  TEChangeNameResult Buy(const std::string& name) {
    TEChangeNameResult result = TEChangeNameResult::FORBIDDEN_NAME;
    Service->BuyChangePlayerName(
        name, [&](TEChangeNameResult reported, const std::string&) { result = reported, ++Responses; });
    WaitForResponses();
    return result;
  }
};

TEST_F(ProfileTest, TheOwnProfileAndOthersAreShown) {
  Service->ChangeTitle(AccountSystem::Instance().Owner(), "title_owl", [this] { ++Responses; }, {});
  ASSERT_TRUE(WaitForResponses());
  EXPECT_EQ(AccountSystem::Instance().TitleId(), "title_owl");
  Service->PlayerProfileData.reset();
  Service->AfterInitialize();
  ASSERT_TRUE(App->FramesUntil([this] { return Service->PlayerProfileData.has_value(); }));
  EXPECT_EQ(Service->PlayerProfileData->Title, "Owl");
  EXPECT_EQ(Service->PlayerProfileData->Name, "Robin");
  EXPECT_EQ(Service->PlayerProfileData->TrophiesLabel, "40");
  EXPECT_EQ(Service->PlayerProfileData->CompletedQuests, "4");
  EXPECT_EQ(Service->PlayerProfileData->CollectionCount, 5);  // the player's current characters

  Server.World()->Register("ann");
  std::string name;
  PlayerProfileData shown;
  auto read = [&](const PlayerProfileData& profile) { name = profile.Name, shown = profile, ++Responses; };
  Service->GetOtherPlayerProfileData("ann", read, {});
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(name, "ann");
  ASSERT_EQ(shown.LatestPvpTeam->size(), 2u);  // an unknown character takes no place
  EXPECT_EQ(*shown.HighestPowerGICharacterIcon, *shown.LatestPvpTeam->at(1));
  EXPECT_GT(shown.CollectionPower, shown.TotalPvpTeamPower);
  EXPECT_EQ(shown.CollectionCount, 5);

  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TPlayerProfileResponse*>(&record);
    for (size_t i = 0; response && i < response->PlayerProfile->Characters.size(); ++i) {
      response->PlayerProfile->Characters[i].BoostMap[int32_t(CharacterAttributeData::Stat::Attack)] = 5000;
    }
  });
  const PlayerProfileData plain = shown;
  Service->GetOtherPlayerProfileData("ann", read, {});
  EXPECT_TRUE(WaitForResponses());
  EXPECT_GT(shown.CollectionPower, plain.CollectionPower);
  EXPECT_EQ(shown.TotalPvpTeamPower, plain.TotalPvpTeamPower) << "a team's power excludes boosts";

  Service->GetOtherPlayerProfileData("nobody", read, [&] { name = "", ++Responses; });
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(name, "");
  EXPECT_EQ(Service->PlayerProfileData->Name, "Robin");
}

TEST_F(ProfileTest, AResponseWithoutAProfileIsAFailure) {
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TPlayerProfileResponse*>(&record)) *response = {};
  });
  int32_t found = 0, failed = 0;
  const auto succeed = [&](const PlayerProfileData&) { ++found, ++Responses; };
  const auto fail = [&] { ++failed, ++Responses; };
  Service->GetPlayerProfileData(succeed, fail);
  EXPECT_TRUE(WaitForResponses());
  Service->GetOtherPlayerProfileData("ann", succeed, fail);
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(found, 0);
  EXPECT_EQ(failed, 2);
}

TEST_F(ProfileTest, EachFurtherNameChangeInAPeriodCostsMore) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 100); });
  EXPECT_EQ(NameConfig().TimeToReset, 0);
  EXPECT_EQ(Buy("Wren"), TEChangeNameResult::SUCCESS);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Wren");
  // After the first change the game requests the prices again.
  App->FramesUntil([&] { return NameConfig().TimeToReset > 0; });
  EXPECT_EQ(NameConfig().GetCurrentChangeCost().at(0).ItemAmount, 50);
  const int32_t requestCount = Server.Count("/name/getGameNameConfig");
  EXPECT_EQ(Buy("Lark"), TEChangeNameResult::SUCCESS);
  EXPECT_EQ(NameConfig().GetCurrentChangeCost().at(0).ItemAmount, 100);
  EXPECT_EQ(Server.Count("/name/getGameNameConfig"), requestCount);

  Morvent::MessageRouter::RaiseMessage(DataModelUpdated());
  EXPECT_EQ(Buy("Owl"), TEChangeNameResult::SUCCESS);  // the game requests the prices again
  EXPECT_EQ(NameConfig().GetCurrentChangeCost().at(0).ItemAmount, 100);

  // The player has made the last two changes on another device; this one only knows the first.
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* status = dynamic_cast<Client::TGetPlayerNameStatusResponse*>(&record)) status->CurrentChanges = 1;
  });
  Morvent::MessageRouter::RaiseMessage(DataModelUpdated());
  EXPECT_EQ(NameConfig().CurrentNameChanges, 1);
  Server.AlterResponses({});
  std::vector<EServiceErrorGroup> reported;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const ErrorNotificationMessage& message) { reported.push_back(message.Service), ++Responses; });
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 1); });
  EXPECT_EQ(Buy("Jay"), TEChangeNameResult::EXCEEDED_NAME_CHANGES);
  EXPECT_EQ(reported, std::vector{EServiceErrorGroup::PlayerProfile});
  EXPECT_EQ(AccountSystem::Instance().Name(), "Owl");
  EXPECT_TRUE(App->FramesUntil([this] { return OwnAmounts(Server) == ServersAmounts(Server); }));
  EXPECT_EQ(NameConfig().CurrentNameChanges, 3);
}

TEST_F(ProfileTest, ANameChangeOnAnotherDeviceUpdatesThePrice) {
  EXPECT_EQ(NameConfig().GetCurrentChangeCost().at(0).ItemAmount, 0);
  Server.Player()->Name = "Wren";
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* status = dynamic_cast<Client::TGetPlayerNameStatusResponse*>(&record)) status->CurrentChanges = 1;
  });
  Service->GetPlayerProfileData([this](const PlayerProfileData&) { ++Responses; }, {});  // as the player's card does
  ASSERT_TRUE(WaitForResponses());
  EXPECT_EQ(NameConfig().GetCurrentChangeCost().at(0).ItemAmount, 50);
}

TEST_F(ProfileTest, ANameSoldWithALostResponseIsUsed) {
  ASSERT_EQ(Buy("Jay"), TEChangeNameResult::SUCCESS);  // the next name costs gems
  Server.InjectFault("/name/buyChangePlayerName", Samples::Fault::Fails);
  EXPECT_EQ(Buy("Lark"), TEChangeNameResult::INTERNAL_ERROR);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Jay");
  Server.InjectFault("/name/buyChangePlayerName", Samples::Fault::Garbled);
  EXPECT_EQ(Buy("Wren"), TEChangeNameResult::SUCCESS);
  EXPECT_EQ(AccountSystem::Instance().Name(), "Wren");
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(ProfileTest, ATitleChangedWithADamagedResponseIsUsed) {
  for (const std::string title : {"title_owl", ""}) {
    const char* path = title.empty() ? "/title/disablePlayerTitle" : "/title/changePlayerTitle";
    Server.InjectFault(path, Samples::Fault::Garbled, 100);
    bool isChanged = false;
    Service->ChangeTitle(
        AccountSystem::Instance().Owner(), title, [&] { isChanged = true, ++Responses; }, [this] { ++Responses; });
    EXPECT_TRUE(WaitForResponses());
    EXPECT_TRUE(isChanged) << path;
    EXPECT_EQ(AccountSystem::Instance().TitleId(), title);
    Server.ClearFaults();
  }
  // A refused title isn't used, although both a refused one and none have no text.
  Service->ChangeTitle(AccountSystem::Instance().Owner(), "unknown", {}, [this] { ++Responses; });
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(AccountSystem::Instance().TitleId(), "");
}

TEST(PlayerNameConfig, APeriodStartsWithItsFirstNameChange) {
  EXPECT_EQ(PlayerNameConfig::NextReset(1000, 100, 1250), 1300);
  EXPECT_EQ(PlayerNameConfig::NextReset(1000, 100, 1300), 1400);
  EXPECT_EQ(PlayerNameConfig::NextReset(0, 100, 1300), 0);
  EXPECT_EQ(PlayerNameConfig::NextReset(1000, 0, 1300), 0);
}

}  // namespace
}  // namespace Quib
