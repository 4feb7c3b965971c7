// The button for joining an alliance.
#include "source/Features/Alliance/JoinOffer.h"

#include "app/samples/server/Catalogue.h"
#include "protocol/player_alliances.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using enum EJoinButtonState;

struct JoinOfferTest : StartedGame {
  std::string Stays;
  Engine::Callback<void(bool)> HandleStayed = [this](bool hasRequested) {
    Stays += hasRequested ? "asked " : "stays ";
  };

  void SetUp() override {
    for (const auto catalogue = Server.World().Of<Samples::Catalogue>();
         auto& config : catalogue->Models.AllianceConfigListResponse->AllianceConfigList)
      config.MaxAllianceSize = 0;  // not set by the server: 50
    Start();
    ASSERT_TRUE(GoHome());
  }
  static Engine::Ref<AllianceFacade> Own() { return Locator().Resolve<AllianceFacade>(); }
  SearchAllianceResult Find(const std::string& id) {
    SearchAllianceResult found;
    Own()->FindAllianceById(id, [&found](const SearchAllianceResult& result) { found = result; });
    EXPECT_TRUE(App->FramesUntil([&found] { return !found.Id.empty(); }));
    return found;
  }
};

TEST_F(JoinOfferTest, TheButtonSaysWhyThePlayerCannotJoin) {
  const SearchAllianceResult open = Find("Foxes");
  struct Case {
    EJoinButtonState State;
    std::string Label;
    void (*Change)(SearchAllianceResult& alliance);
  };
  static const Case cases[] = {
      {ButtonActive, "alliance_profile_join_button", [](SearchAllianceResult&) {}},
      {ButtonActive, "alliance_profile_request_button",
       [](SearchAllianceResult& alliance) { alliance.Policy = EAlliancePolicy::InviteOnly; }},
      {ButtonActive, "alliance_profile_request_button",
       [](SearchAllianceResult& alliance) { alliance.BannedPlayersIds = {AccountSystem::Instance().Owner()}; }},
      {RequestSent, "alliance_join_request_sent",
       [](SearchAllianceResult& alliance) { alliance.SentJoinRequest = true, alliance.NumberOfPlayers = 50; }},
      {AllianceFull, "alliance_join_alliance_full",
       [](SearchAllianceResult& alliance) { alliance.NumberOfPlayers = 50; }},
      {LowLevel, "alliance_join_low_level", [](SearchAllianceResult& alliance) { alliance.MinimumEntryLevel = 1000; }},
      {LowTrophies, "alliance_join_low_trophies",
       [](SearchAllianceResult& alliance) { alliance.MinimumRequiredTrophies = 1'000'000; }}};
  for (const Case& expected : cases) {
    SearchAllianceResult alliance = open;
    expected.Change(alliance);
    const JoinOffer offer = JoinOffer::Of(alliance);
    EXPECT_EQ(offer.State, expected.State) << expected.Label;
    EXPECT_EQ(offer.Label, expected.Label);
  }
}

TEST_F(JoinOfferTest, ALockedButtonSaysWhenAlliancesUnlock) {
  const SearchAllianceResult foxes = Find("Foxes");
  Server.World().Of<Samples::LockedFeatures>()->insert("alliances");
  Locator().Resolve<QuibSceneManager>()->ResetGame();
  ASSERT_TRUE(GoHome());
  const JoinOffer offer = JoinOffer::Of(foxes);
  EXPECT_TRUE(offer.State == AllianceLocked && offer.CanBeTapped());
  The<InfoButtonFacade>()->ShowAllianceInfoPopup("Foxes");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Locked"); })) << Texts();
  Tap("Locked");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Play more adventures to unlock alliances."); })) << Texts();
}

TEST_F(JoinOfferTest, AMemberOfAnotherAllianceMustConfirmTheMove) {
  JoinOffer::Of(Find("Foxes")).Accept(HandleStayed);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ALLIANCE_CREATED"); }));
  EXPECT_EQ(JoinOffer::Of(Find("Foxes")).State, AlreadyInAlliance);
  Morvent::UIManager::Instance().DisableLayer(1);  // closes the welcome message

  for (const char* button : {"Cancel", "Switch"}) {
    JoinOffer::Of(Find("Green Star")).Accept(HandleStayed);
    ASSERT_TRUE(App->FramesUntil([=] { return CanTap(button); }));
    EXPECT_EQ(Own()->GetCurrentAllianceId(), "Foxes");
    Tap(button);
  }
  EXPECT_TRUE(App->FramesUntil([] { return Own()->GetCurrentAllianceId() == "Green Star"; }));
  EXPECT_EQ(Stays, "stays ");
}

TEST_F(JoinOfferTest, ARefusedPlayerCanTryAgain) {
  const JoinOffer offer = JoinOffer::Of(Find("Foxes"));
  Server.InjectFault("/alliance/join", Samples::Fault::Refused);
  offer.Accept(HandleStayed);
  EXPECT_TRUE(App->FramesUntil([this] { return Stays == "stays "; }));
  EXPECT_FALSE(Own()->IsPlayerInAlliance());
  EXPECT_TRUE(App->FramesUntil([] { return !Shows("BLOCKER") && !Shows("BLOCKER_LOADING"); }));
}

TEST_F(JoinOfferTest, ARefusedInvitationIsReportedAndAnExpiredOneNeedsARequest) {
  const auto inbox = Locator().Resolve<InboxFacade>();
  inbox->ForceUpdate();
  ASSERT_TRUE(App->FramesUntil([&] { return !inbox->GetInboxAllianceInvites().empty(); }));
  const auto invitation = inbox->GetInboxAllianceInvites()[0];
  SearchAllianceResult host = Find(invitation->AllianceInviteData->PlayerAlliance->AllianceId);
  host.Policy = EAlliancePolicy::InviteOnly;
  const JoinOffer offer = JoinOffer::Of(host);
  ASSERT_EQ(offer.Label, "alliance_profile_accept_invite_button");
  Server.InjectFault("/allianceinvite/acceptInvite", Samples::Fault::Refused);
  offer.Accept(HandleStayed);
  EXPECT_TRUE(App->FramesUntil([this] { return Stays == "stays "; }));
  invitation->MessageStatus = EInboxMessageStatus::Expired;
  EXPECT_EQ(JoinOffer::Of(host).Label, "alliance_profile_request_button");
}

}  // namespace
}  // namespace Quib
