// The mail as screens get it: when it is requested, and what happens to letters.
#include "app/samples/server/Crates.h"
#include "app/samples/server/Mail.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Inbox/InboxNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using enum EInboxMessageStatus;

struct InboxFacadeTest : ClockedGame {
  static constexpr const char* List = "/inbox/getPlayerInbox";
  Engine::Ref<InboxFacade> Inbox;
  InboxFacade::Container Latest;
  std::string Received;

  // At home, after the first list of letters has arrived.
  void Begin() {
    ASSERT_TRUE(ClockedGame::Begin(Midnight));
    Inbox = Locator().Resolve<InboxFacade>();
    ASSERT_TRUE(App->FramesUntil([this] { return Letter("present") != nullptr; }));
    Inbox->OnMessageExpired.Add([this](const InboxFacade::Item& letter) { Received += letter->Id + " is over. "; });
    Inbox->OnClaimedMessage.Add([this](const InboxFacade::Item& letter) { Received += letter->Id + " is claimed. "; });
  }
  InboxFacade::Item Letter(const std::string& id) {
    if (!Latest) Inbox->GetMessages([this](const InboxFacade::Container& container) { Latest = container; });
    if (!Latest) return nullptr;
    const auto letter = std::ranges::find(Latest->Items, id, [](const auto& candidate) { return candidate->Id; });
    return letter == Latest->Items.end() ? nullptr : *letter;
  }
  std::string Claim(const std::string& id) {
    const InboxFacade::Item letter = Letter(id);
    std::string responses;
    const auto claimed = [&](const InboxFacade::Drops& drops) {
      responses += std::to_string(drops.size()) + " presents";
    };
    const auto refused = [&] { responses += "refused "; };
    Inbox->Claim(letter, claimed, refused);
    Inbox->Claim(letter, claimed, refused);  // a second tap
    App->FramesUntil([&] { return responses.size() > 8; });
    return responses;
  }
  auto AtServer() { return Server.Player().Of<Samples::Mail>(); }
};

TEST_F(InboxFacadeTest, MailIsLoadedAfterTheStartAndWhenNewMailIsExpected) {
  ASSERT_TRUE(ClockedGame::Begin(Midnight));
  Play(6);
  EXPECT_EQ(Server.Count(List), 1);
  Locator().Resolve<InboxFacade>()->ForceUpdate();
  Play(9);
  EXPECT_EQ(Server.Count(List), 1);
  Play(2);
  EXPECT_EQ(Server.Count(List), 2);
}

TEST_F(InboxFacadeTest, MailIsRequestedEveryFiveMinutesWhateverTheResponse) {
  Begin();
  const int32_t before = Server.Count(List);
  Play(11);
  for (int i = 0; i < 3; ++i) Inbox->GetMessages({});
  Play(295);
  EXPECT_EQ(Server.Count(List), before + 1);
  Server.InjectFault(List, Samples::Fault::Refused);
  Play(10);
  EXPECT_EQ(Server.Count(List), before + 2);
  Play(300);
  EXPECT_EQ(Server.Count(List), before + 3);
}

TEST_F(InboxFacadeTest, LettersExpireInTimeOrWithTheServersList) {
  AtServer()->Letters[0].ExpireDate = Midnight + 4 * Minute;
  Begin();
  Inbox->ReadMessage(Letter("present"));
  const InboxFacade::Item welcome = Letter("welcome"), present = Letter("present");
  const int32_t waiting = Inbox->GetUnreadOrClaimableMessagesCount(), requestCount = Server.Count(List);
  Play(double(Midnight + 4 * Minute - Server.Time()) / Second - 2);
  EXPECT_EQ(welcome->MessageStatus, Unread);
  Play(4);
  EXPECT_EQ(Received, "welcome is over. ");
  EXPECT_EQ(Server.Count(List), requestCount);
  EXPECT_EQ(Inbox->GetUnreadOrClaimableMessagesCount(), waiting - 1);

  EXPECT_EQ(Claim("second_present"), "refused 1 presents");
  std::erase_if(AtServer()->Letters, [](const auto& letter) { return letter.Id.ends_with("present"); });
  Play(310);
  EXPECT_EQ(present->MessageStatus, Expired);
  EXPECT_EQ(Received, "welcome is over. second_present is claimed. present is over. third_present is over. ");
}

TEST_F(InboxFacadeTest, AReadLetterStaysReadAndIsNotCounted) {
  Begin();
  Play(11);
  const auto badge = [] {
    return NotificationBadgeManager::Instance().GetNotificationValue<InboxNotificationBadgeNode>();
  };
  const int32_t waiting = badge(), lists = Server.Count(List);
  const InboxFacade::Item welcome = Letter("welcome");
  bool isConfirmed = false;
  Inbox->GetMessages({});  // the server responds to this call before it learns that the letter was read
  Inbox->ReadMessage(welcome, [&] { isConfirmed = true; });
  EXPECT_EQ(welcome->MessageStatus, Read);
  Play(0.1);
  EXPECT_EQ(badge(), waiting - 1);
  ASSERT_TRUE(App->FramesUntil([&] { return isConfirmed; }));
  EXPECT_EQ(Server.Count(List), lists + 1);
  EXPECT_EQ(welcome->MessageStatus, Read);
  Play(0.1);
  EXPECT_EQ(badge(), waiting - 1);
}

TEST_F(InboxFacadeTest, AClaimedLetterIsNotCountedWhateverItContained) {
  Begin();
  Play(2);
  // As if the letter contained no item, but event points or a gadget.
  AtServer()->Letters[2].ClaimablePrizes = std::vector<Client::TItemDrop>();
  const auto badge = [] {
    return NotificationBadgeManager::Instance().GetNotificationValue<InboxNotificationBadgeNode>();
  };
  const int32_t waiting = badge();
  EXPECT_EQ(Claim("second_present"), "refused 0 presents");
  Play(0.1);
  EXPECT_EQ(badge(), waiting - 1);
}

TEST_F(InboxFacadeTest, AGadgetInALettersCrateIsShownOnce) {
  Begin();
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::GiveContents(call, "crate_gold"); });  // only the next one has a gadget
  Client::TItemDrop crate;
  crate.ItemId = "crate_gold";
  AtServer()->Letters[2].ClaimablePrizes = std::vector{crate};
  EXPECT_EQ(Claim("second_present"), "refused 5 presents");
}

TEST_F(InboxFacadeTest, AGiftWhoseResponseIsLostIsReceivedOnce) {
  Begin();
  const Amounts before = OwnAmounts(Server);
  Server.InjectFault("/inbox/claimPlayerInboxMessage", Samples::Fault::Garbled);
  const InboxFacade::Item present = Letter("present");
  EXPECT_EQ(Claim("present"), "refused 2 presents");
  EXPECT_EQ(present->MessageStatus, Claimed);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  EXPECT_NE(OwnAmounts(Server), before);
}

// The report that the letter was read is sent again, and is refused by then.
TEST_F(InboxFacadeTest, ClaimingALetterAfterALostResponseShowsNoError) {
  Begin();
  Server.InjectFault("/inbox/readPlayerInboxMessage", Samples::Fault::Garbled);
  Inbox->ReadMessage(Letter("present"));
  EXPECT_EQ(Claim("present"), "refused 2 presents");
  WaitForResponses();
  Play(2);
  EXPECT_FALSE(Shows("ERROR")) << Texts();
}

TEST_F(InboxFacadeTest, ALetterThatExpiresWhileBeingOpenedShowsNoError) {
  Begin();
  AtServer()->Find("present")->Status = Client::TEInboxMessageStatus::EXPIRED;
  Inbox->ReadMessage(Letter("present"));
  WaitForResponses();
  Play(2);
  EXPECT_FALSE(Shows("ERROR")) << Texts();
}

}  // namespace
}  // namespace Quib
