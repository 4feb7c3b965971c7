// What becomes of a call that fails each time it is sent, at home and during a battle.
#include "tests/support/SomeService.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;
using Samples::Fault;

// Makes a call fail again and again and checks what its caller, the server and the player notice
// of it. Fail sends it through a fresh SomeService and counts how often it reached the server; the
// first test compares that number and the message on the screen with its table, at home and in
// battle. The second test loses a response and counts the reloads of the player's items at three
// moments. The failures are set up after the way home and before the call is sent.
struct FailedCallsTest : StartedGame {
  static constexpr const char* Path = "/player/v1/getPlayer";
  static constexpr const char* List = "/playermodel/listPlayerModels";

  // Returns how often the call is sent before the failure is reported to its caller.
  int32_t Fail(const CallRules& rules) {
    SomeService service(*Locator().Resolve<ClientServices>());
    WaitForResponses();
    // Calls of the start may use the same path, so they have to be over before this count is
    // taken.
    const int32_t before = Server.Count(Path);
    service.Request(rules);
    EXPECT_TRUE(App->FramesUntil([&] { return service.Failures == 1; }, 1000, 0.1f));
    WaitForResponses();  // the player's items are reloaded first
    App->Frames(10);
    return Server.Count(Path) - before;
  }
};

TEST_F(FailedCallsTest, EachIsResentAndShownAsItsRowSays) {
  const CallRules usual{.Group = EServiceErrorGroup::PlayerProfile};
  CallRules once = usual, decides = usual;
  once.AfterLostResponse = CallRules::FailThenReload;
  decides.IsBattleCritical = true;
  const std::string lost = "The connection was lost.";
  const std::string later = "Something isn't working right now. You can keep playing, and try again later.";
  const std::string askToCheck = "The connection dropped. Check what you have before you try again.";
  const std::string maintenance = "We're doing some maintenance. Back in a moment!";
  const struct {
    std::string Name;
    CallRules Rules;
    std::optional<Fault> Kind;
    Client::TECustomErrorType Refusal;
    int32_t SendCount;
    std::string AtHome, InBattle;  // what the player reads; "": nothing
  } cases[] = {
      {"no response", usual, Fault::Fails, {}, 3, lost, ""},
      {"unreadable", usual, Fault::Garbled, {}, 4, lost, ""},
      {"refused", usual, {}, ERROR_INVALID_ITEM_ID, 1, later, later},
      {"refused for now", usual, {}, ERROR_EXPONENTIAL_BACKOFF_REQUESTED, 4, "", ""},
      {"maintenance", usual, {}, ERROR_CLIENT_MAINTENANCE_MODE, 1, maintenance, ""},
      {"sent once", once, Fault::Fails, {}, 1, askToCheck, askToCheck},
      {"decides a battle", decides, Fault::Fails, {}, 16, lost, ""},
      {"decides a battle, refused for now", decides, {}, ERROR_PERSISTENCE_EXCEPTION, 16, lost, ""},
  };
  for (const auto& c : cases) {
    for (const bool isInBattle : {false, true}) {
      SCOPED_TRACE(c.Name + (isInBattle ? " in battle" : " at home"));
      Start();
      ASSERT_TRUE(GoHome());
      if (isInBattle) Morvent::UIManager::Instance().ChangeState("VADOV");
      // 1000 failures outlast the 16 sendings of the longest row, so no sending of a case
      // succeeds.
      c.Kind ? Server.InjectFault(Path, *c.Kind, 1000) : Server.Refuse(Path, c.Refusal, 1000);
      EXPECT_EQ(Fail(c.Rules), c.SendCount);
      const std::string& text = isInBattle ? c.InBattle : c.AtHome;
      EXPECT_EQ(Shows("ERROR") || Shows("MAINTENANCE_POPUP"), !text.empty()) << Texts();
      if (!text.empty()) EXPECT_TRUE(CanRead(text)) << Texts();
      // A case uses up a few of its 1000 failures; the rest must not meet the next start.
      Server.ClearFaults();
    }
  }
}

// The numbers count how often the player's items have been reloaded since the lost response.
TEST_F(FailedCallsTest, ItemsAreReloadedAsTheRulesOfTheCallSay) {
  const struct {
    std::string Name;
    CallRules Rules;
    int32_t WhenNotified, SoonAfter, AfterAMinute;
  } cases[] = {
      {"fail", {.AfterLostResponse = CallRules::Fail}, 0, 0, 0},
      {"fail, then reload", {.AfterLostResponse = CallRules::FailThenReload}, 0, 0, 1},
      {"fail, then reload, with a group",
       {.Group = EServiceErrorGroup::PlayerProfile, .AfterLostResponse = CallRules::FailThenReload},
       0,
       1,
       2},
      {"reload, then fail", {.AfterLostResponse = CallRules::ReloadThenFail}, 1, 1, 2},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Name);
    Start();
    ASSERT_TRUE(GoHome());
    WaitForResponses();
    SomeService service(*Locator().Resolve<ClientServices>());
    // The earlier count is captured once, when the lambda is made, so this has to come before the
    // call.
    const auto countReloads = [this, before = Server.Count(List)] { return Server.Count(List) - before; };
    Server.InjectFault(Path, Fault::Fails);
    service.Request(c.Rules);
    EXPECT_TRUE(App->FramesUntil([&] { return service.Failures == 1; }, 1000, 0.1f));
    // Checked before the next wait, which lets a reload that follows the failure finish: with a
    // group the number is 0 here and 1 after it.
    EXPECT_EQ(countReloads(), c.WhenNotified);
    WaitForResponses();
    EXPECT_EQ(countReloads(), c.SoonAfter);
    // 70 steps of one second go past the minute after which another reload is due: the second row
    // rises from 0 to 1, the last from 1 to 2.
    for (int32_t second = 0; second < 70; ++second) {
      App->Frames(1, 1);
      WaitForResponses();
    }
    EXPECT_EQ(countReloads(), c.AfterAMinute);
  }
}

}  // namespace
}  // namespace Quib
