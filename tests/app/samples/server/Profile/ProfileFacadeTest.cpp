// The data about players that screens can get.
#include "source/Features/Profile/PlayerProfileFacade.h"

#include "app/samples/server/Inventory.h"
#include "source/Features/Profile/PlayerProfileBadges.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GIPlayerTitle.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct ProfileFacadeTest : ClockedGame {
  Engine::Ref<PlayerProfileFacade> Profiles;
  std::string Received;

  void Begin() {
    ASSERT_TRUE(ClockedGame::Begin(Midnight));
    Profiles = Locator().Resolve<PlayerProfileFacade>();
  }
  std::string Find(const std::string& playerId) {
    Received = "";
    Profiles->GetOtherPlayerProfileData(
        playerId, [this](const PlayerProfileData& profile) { Received = profile.Name; },
        [this] { Received = "nobody"; });
    App->FramesUntil([this] { return !Received.empty(); });
    return Received;
  }
};

TEST_F(ProfileFacadeTest, OtherPlayersProfilesAreCachedForAMinute) {
  static constexpr const char* path = "/player/profile/getPlayerProfile";
  Server.World()->Register("ann");
  Begin();
  const int32_t before = Server.Count(path);
  EXPECT_EQ(Find("ann"), "ann");
  TurnDevice(58 * Second);
  EXPECT_EQ(Find("ann"), "ann");
  EXPECT_EQ(Server.Count(path), before + 1);
  for (const int64_t turn : {3 * Second, -Day}) {
    TurnDevice(turn);
    EXPECT_EQ(Find("ann"), "ann");
  }
  EXPECT_EQ(Server.Count(path), before + 3);
  EXPECT_EQ(Find("nobody"), "nobody");
}

TEST_F(ProfileFacadeTest, OnlyOwnedTitlesAreListed) {
  Server.Player()->Of<Samples::Inventory>().Items.PlayerTitlesListResponse->PlayerTitlesList[0].AvailableTitles = {
      "title_lost", "title_owl"};
  Begin();
  ASSERT_EQ(Profiles->GetPlayerTitles().size(), 1u);
  EXPECT_EQ(Profiles->GetPlayerTitles()[0]->Title(), "Owl");
  EXPECT_TRUE(Profiles->HaveTitles());
  EXPECT_EQ(Profiles->GetTitleById("title_owl") + Profiles->GetTitleById("title_lost") + Profiles->GetTitleById(""),
            "Owl");
  const auto badge = NotificationBadgeManager::Instance().GetNode<PlayerProfileNotificationBadgeNode>();
  EXPECT_EQ(badge->GetNotificationValue(), 1)
      << "titles that aren't listed must not count, because they would stay new forever";
}

TEST_F(ProfileFacadeTest, HighScoresStayAfterLosses) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::Give(call, "trophies", -15);  // from the 40 at the start
    Samples::Give(call, "masks", 20);
    Samples::Give(call, "masks", -5);
  });
  Begin();
  ASSERT_TRUE(App->FramesUntil([this] { return Profiles->PlayerProfileData().has_value(); }));
  const PlayerProfileData& profile = *Profiles->PlayerProfileData();
  EXPECT_EQ(profile.TrophiesLabel + " of " + profile.HighestTrophies, "25 of 40");
  EXPECT_EQ(profile.Masks + " of " + profile.HighestMasks, "15 of 20");
}

TEST_F(ProfileFacadeTest, LeavingAnAllianceMarksThePlayerAsLookingForOne) {
  Begin();
  ASSERT_TRUE(App->FramesUntil([this] { return Profiles->PlayerProfileData().has_value(); }));
  Profiles->OnJoinOrCreateAllianceCacheUpdate(false);
  Profiles->ProfilesInviteExpires["ann"] = Midnight;
  EXPECT_FALSE(Profiles->PlayerProfileData()->IsLookingForAlliance);
  Profiles->OnLeaveOrDisbandAllianceCacheUpdate();
  EXPECT_TRUE(Profiles->PlayerProfileData()->IsLookingForAlliance);
  EXPECT_TRUE(Profiles->ProfilesInviteExpires.empty());
  EXPECT_TRUE(Profiles->IsOwnPlayerId("") && Profiles->IsOwnPlayerId(AccountSystem::Instance().Owner()));
  EXPECT_FALSE(Profiles->IsOwnPlayerId("ann"));
}

}  // namespace
}  // namespace Quib
