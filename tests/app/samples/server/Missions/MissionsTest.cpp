// Missions of characters, and the characters that are shown at home.
#include "protocol/error_codes.h"
#include "protocol/mission_requests.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Home/HomeScreenServiceOnline.h"
#include "source/Features/Home/Town/HomeScreenCharactersFacade.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

struct MissionsTest : ServiceCallGame {
  std::shared_ptr<IdleMission> Mission;
  int64_t Now = 0;

  ~MissionsTest() override { Mission = nullptr; }
  void SetUp() override {
    Server.SetTime(ClockedGame::Midnight);  // not in the event's last hours
    ServiceCallGame::SetUp();
    Mission = Locator().Resolve<MissionsFacade>()->GetIdleMission();
    ASSERT_TRUE(Mission);
    Now = Server.Time();
  }
  void SendTwo() {
    Service<MissionsService>()->RequestAssignToons(Mission->EventKey, Now, {{1, "chief"}, {2, "judge"}},
                                                   MakeCallback("assigned"), MakeCallback("refused"));
    EXPECT_EQ(AwaitCallback(), "assigned");
  }
};

TEST_F(MissionsTest, ConcurrentRequestsShareOneResponse) {
  const auto missions = Service<MissionsService>();
  const int32_t before = Server.Count("/missions/evaluate");
  Server.Refuse("/missions/evaluate", Client::TECustomErrorType::ERROR_RECIPE_INVALID_PARAMETERS);
  missions->RequestEvaluate({}, MakeCallback("first "));
  missions->RequestEvaluate({}, MakeCallback("second "));
  EXPECT_EQ(AwaitCallback(), "first second ");
  EXPECT_EQ(Server.Count("/missions/evaluate"), before + 1);
}

TEST_F(MissionsTest, AClaimGivesTheServersRewards) {
  SendTwo();
  const auto missions = Service<MissionsService>();
  const int32_t before = OwnAmounts(Server).at("gold");
  const int64_t later = Now + 8 * 3600 * 1000;
  Server.SetTime(later);
  missions->RequestMissionClaim(Mission->EventKey, later, MakeCallback("claimed"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "claimed");
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_GT(OwnAmounts(Server).at("gold"), before);
  missions->RequestQuickClaim("another", 0, MakeCallback("claimed"), MakeCallback("refused"));
  EXPECT_EQ(AwaitCallback(), "refused");
}

TEST_F(MissionsTest, TheServerKnowsHowStrongThePlayerIs) {
  EXPECT_EQ(Mission->TierConfig.HighestCollectionPower,
            Locator().Resolve<CollectionFacade>()->GetCurrentCollectionPower());
}

TEST_F(MissionsTest, AtHomeCharactersOfEventsComeFirst) {
  CharactersSlotsData slots;
  Service<HomeScreenServiceOnline>()->GetCharacterSlots([&](const CharactersSlotsData& known) {
    slots = known;
    CallbackLog = "known";
  });
  EXPECT_EQ(AwaitCallback(), "known");
  EXPECT_EQ(slots.GetOverrideCharacters("gate"), (std::vector<std::string>{"sage", "judge", "wall"}));
  EXPECT_EQ(slots.Default["gate"], (std::set<std::string>{"chief", "judge"}));
  EXPECT_TRUE(slots.GetOverrideCharacters("fountain").empty());

  const auto home = Locator().Resolve<HomeScreenCharactersFacade>();
  HomeScreenCharactersFacade::CharactersBySlot chosen;
  home->SetupCharacters({"gate", "fountain", "nowhere"}, [&](const auto& characters) {
    chosen = characters;
    CallbackLog = "chosen";
  });
  EXPECT_EQ(AwaitCallback(), "chosen");
  EXPECT_EQ(chosen["gate"], "sage");
  EXPECT_FALSE(chosen["fountain"].empty());
  EXPECT_EQ(chosen.size(), 2u);
}

TEST_F(MissionsTest, AFavouriteCharacterIsShownAtHomeAllDay) {
  const auto home = Locator().Resolve<HomeScreenCharactersFacade>();
  const auto collection = Locator().Resolve<CollectionFacade>();
  const std::set<std::string> unlocked{"chief", "judge", "wall"};
  EXPECT_EQ(home->GetRandomUnlockedPreferredCharacter(unlocked, ""), "");
  collection->UpdateCharacterFavoriteStatus("chief", true);
  EXPECT_EQ(home->GetRandomUnlockedPreferredCharacter(unlocked, ""), "chief");
  EXPECT_EQ(home->GetRandomUnlockedPreferredCharacter(unlocked, "chief"), "");
  EXPECT_EQ(home->GetRandomUnlockedPreferredCharacter({"wall"}, ""), "");
  collection->UpdateCharacterFavoriteStatus("judge", true);
  const std::string chosen = home->GetRandomUnlockedPreferredCharacter(unlocked, "");
  for (int i = 0; i < 9; ++i) EXPECT_EQ(home->GetRandomUnlockedPreferredCharacter(unlocked, ""), chosen);
  EXPECT_NE(home->GetRandomUnlockedPreferredCharacter(unlocked, chosen), chosen);
}

}  // namespace
}  // namespace Quib
