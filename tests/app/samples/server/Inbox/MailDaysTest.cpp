// Random days with mail and videos, with random errors. See RandomDays.
#include "app/samples/server/Ads.h"
#include "app/samples/server/Mail.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxItem.h"
#include "tests/support/RandomDays.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct MailDays : RandomDays, testing::WithParamInterface<const char*> {
  InboxFacade::Container Mail;
  Engine::Ref<InboxFacade> Inbox;  // missing after a restart of the game

  void Look() {
    Mail = nullptr;
    Inbox = Locator().Resolve<InboxFacade>(true);
    if (Inbox) Inbox->GetMessages([this](const InboxFacade::Container& mail) { Mail = mail; });
  }
  bool HasMail() {
    if (!Mail || !Inbox) Look();
    return Mail && Inbox;
  }

  void KeepLetters() {  // none may expire between the last two checks
    const auto mail = Server.Player().Of<Samples::Mail>();
    for (auto& letter : mail->Letters) {
      if (letter.ExpireDate > Server.Time()) letter.ExpireDate = letter.ExpireDate + Day;
    }
  }

  void Do(const std::string& action, std::mt19937& random) override {
    if (action == "mail") {
      const auto mail = Server.Player().Of<Samples::Mail>();
      auto& letter = mail->Letters.emplace_back(Samples::Mail().Letters[1]);
      letter.Id = "letter " + std::to_string(random());
      if (random() % 3 == 0) letter.ExpireDate = Server.Time() + int64_t(random() % 60'000);
    } else if (action == "video") {
      ++Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["TOTEM"];
      Locator().Resolve<AdvertisementFacade>()->GetVideoReward(AdvertisementManager::HomeScreenTotemExtras(), {}, {});
    } else if (action == "wait") {
      App->Frames(int32_t(random() % 30) * 50);
      Look();
    } else {
      if (!App->FramesUntil([this] { return HasMail(); }, 50) || Mail->Items.empty()) return;
      const InboxFacade::Item letter = Mail->Items[random() % Mail->Items.size()];
      if (action == "read") return Inbox->ReadMessage(letter);
      Inbox->Claim(letter, {}, {});
      if (random() % 2 == 0) Inbox->ReadMessage(letter);
    }
  }
  void Refresh() override {
    KeepLetters();
    App->Frames(11 * 50);
    Look();
    Settle();
  }
  std::string Seen() override {
    std::string seen;
    for (const auto& [id, amount] : OwnAmounts(Server)) seen += id + " " + std::to_string(amount) + ", ";
    if (!HasMail()) return seen;
    for (const auto& letter : Mail->Items) seen += letter->Id + " " + Engine::EnumName(letter->MessageStatus) + ", ";
    return seen + std::to_string(Inbox->GetUnreadOrClaimableMessagesCount());
  }
};

TEST_P(MailDays, AfterRandomDaysTheItemsMatchTheServer) {
  Run(GetParam(), {"mail", "read", "claim", "claim", "video", "wait", "reset", "restart"});
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}
INSTANTIATE_TEST_SUITE_P(Calls, MailDays, testing::Values("/inbox/", "/ads/"));

}  // namespace
}  // namespace Quib
