// The player's mail: letters, presents and invitations into an alliance.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Mail.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceRecords.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Letter = std::shared_ptr<InboxItem>;

struct InboxTest : StartedGame {
  std::map<std::string, Letter> Letters;

  void Begin() {
    Start();
    ASSERT_TRUE(GoHome());
  }
  auto AtServer() { return Server.Player().Of<Samples::Mail>(); }
  bool Fetch() {
    bool isThere = false;
    Service<InboxServiceOnline>()->GetMessages(
        [&](const InboxServiceOnline::Container& container) {
          Letters.clear();
          for (const Letter& letter : container->Items) Letters[letter->Id] = letter;
          isThere = true;
        },
        {});
    return App->FramesUntil([&] { return isThere; });
  }
};

TEST_F(InboxTest, ALetterStaysTheSameObjectWhenTheServerChangesIt) {
  Begin();
  AtServer()->Letters[1].ClaimablePrizes[0].ItemId = "crate_gold";
  AtServer()->Letters[0].Status = Client::TEInboxMessageStatus(9);  // a status of later versions
  ASSERT_TRUE(Fetch());
  EXPECT_FALSE(Letters.contains("welcome"));
  const Letter present = Letters.at("present"), league = Letters.at("league");
  EXPECT_EQ(present->MessageStatus, EInboxMessageStatus::Unread);
  EXPECT_EQ(present->CrateReward()->Id(), "crate_gold");
  EXPECT_EQ(present->ImageBundlePath(), "");
  EXPECT_TRUE(present->ClaimableItems[1]->IsSpecialDrop && present->ClaimableItems[1]->IgnoreQuantityCap);
  EXPECT_EQ(league->GetFormattedTitleText(), "The golden league is over");
  EXPECT_TRUE(league->GetFormattedBodyText().ends_with(", your final rank: 3."));

  Service<InboxServiceOnline>()->ReadMessage("present", {}, {});
  AtServer()->Letters[0].Status = Client::TEInboxMessageStatus::UNREAD;
  AtServer()->Letters[1].ClaimablePrizes.pop_back();
  ASSERT_TRUE(Fetch());
  EXPECT_EQ(Letters.at("present"), present);
  EXPECT_EQ(present->MessageStatus, EInboxMessageStatus::Read);
  EXPECT_EQ(present->ClaimableItems.size(), 1u);
  EXPECT_EQ(Letters.at("welcome")->ImageBundlePath(), "Assets/UI/Icons/Materials/wood.png");
}

TEST_F(InboxTest, AnInvitationLetterLetsThePlayerJoin) {
  Client::TPlayerAlliance owls;
  owls.AllianceId = owls.Name = "Owls";
  auto& ann = owls.Players.emplace_back();
  ann.Id = ann.Name = "ann";
  // The first open alliance sends the invitation.
  Server.World()->Of<Samples::Alliances>().ById = {{"Owls", {.Facts = owls}}};
  Begin();
  ASSERT_TRUE(Fetch());
  const auto invitation =
      std::ranges::find_if(Letters, [](const auto& letter) { return letter.second->AllianceInviteData != nullptr; });
  ASSERT_NE(invitation, Letters.end());
  const Letter letter = invitation->second;
  EXPECT_EQ(letter->GetFormattedTitleText(), "Join Owls!");
  EXPECT_EQ(letter->AllianceInviteData->AllianceInviteState, EAllianceInviteState::Open);
  EXPECT_EQ(letter->AllianceInviteData->PlayerAlliance->Players.size(), 1u);

  Server.World()->Of<Samples::Alliances>().ById["Owls"].Facts.Policy = Client::TEAlliancePolicy::INVITE_ONLY;
  bool hasJoined = false;
  const auto alliance = Locator().Resolve<AllianceFacade>();
  alliance->AcceptAllianceInvitation(letter, [&hasJoined] { hasJoined = true; }, {});
  ASSERT_TRUE(App->FramesUntil([&hasJoined] { return hasJoined; }));
  EXPECT_EQ(alliance->GetCurrentAllianceId(), "Owls");
  ASSERT_TRUE(Fetch());
  EXPECT_EQ(letter->AllianceInviteData->AllianceInviteState, EAllianceInviteState::Accepted);
}

TEST_F(InboxTest, AMemberRecruitsAPlayerOnce) {
  Server.World()->Players["ben"].Id = "ben";
  Begin();
  bool isFounded = false;
  Locator().Resolve<AllianceFacade>()->CreateAlliance({.Name = "Owls"}, [&isFounded] { isFounded = true; }, {});
  ASSERT_TRUE(App->FramesUntil([&isFounded] { return isFounded; }));
  for (const auto expected : {ERecruitmentResult::Success, ERecruitmentResult::AlreadyInvited}) {
    std::optional<ERecruitmentResult> result;
    Service<AllianceServiceOnline>()->RequestRecruitPlayer(
        "ben", [&result](const AllianceRecruitmentData& reported) { result = reported.RecruitmentResult; }, {});
    ASSERT_TRUE(App->FramesUntil([&result] { return result.has_value(); }));
    EXPECT_EQ(result, expected);
  }
  auto world = Server.World();
  const auto& letter = world->Players["ben"].Of<Samples::Mail>().Letters.back();
  EXPECT_EQ(letter.CustomData->AllianceInviteData->PlayerAlliance->AllianceId, "Owls");
}

}  // namespace
}  // namespace Quib
