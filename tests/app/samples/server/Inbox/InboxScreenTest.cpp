// Reading the mail.
#include "app/samples/server/Mail.h"
#include "protocol/inbox.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct InboxScreenTest : ClockedGame {
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 1500);
  }
  void Begin() {
    ASSERT_TRUE(ClockedGame::Begin(Midnight + Hour));
    // The player has enough pieces for Ember. Without this setting the popup that offers her would open first.
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::DismissedManualClaimCharacters, "ember");
  }
  void Open(const Engine::Any& context = {}) {
    Begin();
    Morvent::UIManager::Instance().ChangeState("INBOX", context);
    ASSERT_TRUE(Until([] { return CanSee("INBOX") && CanRead("Mail") && CanRead("A crate for you"); })) << Texts();
    Wait(1);
  }
  bool BackFromRewards() {
    return Until([frame = 0]() mutable {
      const char* button = ++frame % 20 < 10 ? "Continue" : "Collect";
      if (frame % 10 == 0 && CanTap(button)) Touch(button);
      return CanSee("INBOX") && !Shows("REWARD_SYSTEM_POPUP") && !Shows("CRATES_POPUP");
    });
  }
  auto AtServer() { return Server.Player().Of<Samples::Mail>(); }
};

TEST_F(InboxScreenTest, GiftsAndACrateCanBeClaimed) {
  Open();
  EXPECT_TRUE(CanRead("With our best wishes.")) << Texts();  // the most important unread letter
  Server.DelayResponses("/inbox/claimPlayerInboxMessage", 300);
  Tap("Claim");
  ASSERT_TRUE(Until([] { return Shows("REWARD_SYSTEM_POPUP"); })) << Texts();
  ASSERT_TRUE(BackFromRewards()) << Texts();
  Wait();
  EXPECT_TRUE(CanRead("Claimed!")) << Texts();
  Tap("A crate for you");
  Wait();
  Tap("Claim");
  ASSERT_TRUE(Until([] { return Shows("CRATES_POPUP"); })) << Texts();
  ASSERT_TRUE(BackFromRewards()) << Texts();
  EXPECT_EQ(Server.Count("/inbox/claimPlayerInboxMessage"), 2);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(InboxScreenTest, AnOpenLetterCanExpire) {
  Open(std::string("late"));
  EXPECT_TRUE(CanRead("These potions won't keep for long.") && CanTap("Claim")) << Texts();
  Sleep(2 * Hour);
  EXPECT_TRUE(Until([] { return CanRead("Expired") && !CanTap("Claim"); })) << Texts();
}

TEST_F(InboxScreenTest, ALettersButtonOpensItsScreen) {
  Open(std::string("welcome"));
  Tap("Go");
  EXPECT_TRUE(Until([] { return !Shows("INBOX"); })) << Texts();
}

TEST_F(InboxScreenTest, ALinkFindsItsLetterWhateverTheCaseOfItsId) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* mail = dynamic_cast<Client::TGetPlayerInboxResponse*>(&record);
    if (!mail) return;
    for (auto& letter : mail->InboxMessages) {
      if (letter.Id == "late") letter.Id = "Late";
    }
  });
  Open(std::string("late"));  // as in a link
  EXPECT_TRUE(CanRead("These potions won't keep for long.")) << Texts();
}

TEST_F(InboxScreenTest, AnInvitationToAnAllianceCanBeDeclined) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* mail = dynamic_cast<Client::TGetPlayerInboxResponse*>(&record);
    if (!mail) return;
    for (auto& letter : mail->InboxMessages) {
      if (letter.BodyLocKey != "alliance_invite_body") continue;
      letter.CustomData->AllianceInviteData->PlayerAlliance->Rank = {};  // without a rank
    }
  });
  Open();
  const auto invitations = Locator().Resolve<InboxFacade>()->GetInboxAllianceInvites();
  ASSERT_EQ(invitations.size(), 1u);
  Tap(invitations[0]->GetFormattedTitleText());
  ASSERT_TRUE(Until([] { return CanTap("Join") && CanTap("No, thanks"); })) << Texts();
  EXPECT_TRUE(Texts().find("Rank | - |") != std::string::npos) << Texts();
  Wait();
  Tap("No, thanks");
  EXPECT_TRUE(Until([] { return CanRead("You declined."); })) << Texts();
}

TEST_F(InboxScreenTest, AnExpiredInvitationCannotBeAnswered) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* mail = dynamic_cast<Client::TGetPlayerInboxResponse*>(&record);
    if (!mail) return;
    for (auto& letter : mail->InboxMessages) {
      if (letter.BodyLocKey == "alliance_invite_body") letter.ExpireDate = Midnight + 2 * Hour;
    }
  });
  Open();
  const std::string title = Locator().Resolve<InboxFacade>()->GetInboxAllianceInvites().at(0)->GetFormattedTitleText();
  Tap(title);
  ASSERT_TRUE(Until([] { return CanTap("Join"); })) << Texts();
  Sleep(2 * Hour);
  const auto isOver = [] { return CanRead("Expired") && !CanTap("Join") && !CanTap("No, thanks"); };
  EXPECT_TRUE(Until(isOver)) << Texts();
  Tap("A crate for you");
  Wait();
  Tap(title);
  Wait();
  EXPECT_TRUE(isOver()) << Texts();
}

TEST_F(InboxScreenTest, ReopeningBeforeTheResponseListsEachLetterOnce) {
  Begin();
  Play(17);  // the known list is outdated by then
  Server.DelayResponses("/inbox/getPlayerInbox", 60'000);
  for (const char* state : {"INBOX", "HOME", "INBOX"}) {
    Morvent::UIManager::Instance().ChangeState(state);
    Wait(1);
  }
  Server.DelayResponses("/inbox/getPlayerInbox", 0);
  ASSERT_TRUE(Until([] { return CanRead("Welcome"); })) << Texts();
  WaitForResponses();
  Wait(1);
  EXPECT_EQ(AtServer()->Letters.size(), 8u);
  EXPECT_TRUE(CanRead("3/8")) << Texts();
}

TEST_F(InboxScreenTest, OpeningTheInboxBeforeTheFirstListStillShowsTheMail) {
  Begin();
  Server.DelayResponses("/inbox/getPlayerInbox", 60'000);
  Wait(6);  // by then the list has been requested
  Morvent::UIManager::Instance().ChangeState("INBOX", std::string("welcome"));
  Wait(1);
  Server.DelayResponses("/inbox/getPlayerInbox", 0);
  EXPECT_TRUE(Until([] { return CanRead("A crate for you") && CanTap("Go"); })) << Texts();
  EXPECT_FALSE(CanRead("No mail today."));
}

TEST_F(InboxScreenTest, LookingForAnAllianceStaysSwitchedOnUnlessRefused) {
  static constexpr const char* call = "/player/profile/toggleLookingForAlliance";
  const auto isLooking = [] {
    return Locator().Resolve<PlayerProfileFacade>()->PlayerProfileData()->IsLookingForAlliance;
  };
  Open();
  ASSERT_FALSE(isLooking());
  Server.DelayResponses(call, 60'000);
  Server.InjectFault(call, Samples::Fault::Refused);
  Tap("LookingSwitch");
  Morvent::UIManager::Instance().ChangeState("HOME");
  Wait();
  Morvent::UIManager::Instance().ChangeState("INBOX");  // before the response
  Wait(1);
  const auto isOn = [] { return Engine::Scenes::FindObject("LookingSwitch")->Find<Engine::Toggle>()->IsOn(); };
  EXPECT_TRUE(isLooking() && isOn());
  Server.DelayResponses(call, 0);
  EXPECT_TRUE(Until([&] { return !isLooking(); }));
  Wait();
  EXPECT_FALSE(isOn());
}

TEST_F(InboxScreenTest, AnEmptyInboxSaysSo) {
  Begin();
  AtServer()->Letters.clear();
  Play(12);
  Morvent::UIManager::Instance().ChangeState("INBOX");
  EXPECT_TRUE(Until([] { return CanRead("No mail today."); })) << Texts();
}

}  // namespace
}  // namespace Quib
