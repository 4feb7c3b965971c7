// Evenings with purchases, spins and claims, while a gateway loses the responses to about a third of the actions.
#include <random>

#include "app/samples/server/Inventory.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

// Plays evenings of random taps while responses to purchases and claims get lost, and checks that
// the game and the server still agree on the player's items. LoseResponses puts itself between the
// server and the game; Go then makes one trip, to a place such as the store or the wheel, and taps
// what it finds there. After each trip the player goes home and the amounts on both sides are
// compared. The setup has to be finished before LoseResponses is called, as its own responses must
// arrive.
struct Trip {
  const char *House, *Door;
  std::vector<std::string> Buttons;
};
const Trip _trips[] = {
    {"Store", "SHOP", {"Gold", "Tickets", "Offers", "Promotions", "Potions", "20", "10", "2,000", "300", "400", "900"}},
    {"Bank", "BANKS", {"Open", "Open now", "Collect"}},
    {"Wheel", "WHEEL", {"1", "10"}},
    {"", "Letter", {"Claim", "Letter"}},
    {"", "Goals", {"Claim", "Today", "Achievements", "Events"}}};
constexpr const char* _anywhere[] = {"Buy", "Yes", "OK", "Continue"};
constexpr const char* _failures[] = {"Something isn't working right now. You can keep playing, and try again later.",
                                     "Something went wrong with this spin.",
                                     "You don't have enough for that.",
                                     "The purchase didn't go through. Please try again later.",
                                     "A reward couldn't be delivered. Please try again.",
                                     "The game needs to restart."};

struct LossyEveningsTest : ClockedGame {
  using Page = LoopbackServer::Page;

  void LoseResponses(uint32_t seed) {
    const auto random = std::make_shared<std::mt19937>(seed);  // shared by all copies of the callback
    Server.Content().Through([this, random](const auto& request, const auto& page) {
      const auto world = Server.World();  // the server handles one call at a time
      // The server carries out the action first, so a lost response leaves it done without the
      // game knowing.
      Page response = page(request);
      response.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
      static constexpr std::string_view actions[] = {"/inbox/claim", "/promotion/purchase", "/quests2/claim",
                                                     "/recipe/",     "/store/finish",       "/store/purchase"};
      // Compares beginnings, so "/inbox/claim" also covers "/inbox/claimPlayerInboxMessage".
      const bool isAction =
          std::ranges::any_of(actions, [&](auto action) { return request.Target.starts_with(action); });
      if (!isAction || (*random)() % 3 != 0) return response;
      // Half of the lost responses become an error of the gateway, half an empty success that
      // keeps the headers. Of 60 actions about 20 are lost, 10 in each way.
      return (*random)() % 2 == 0 ? Page{"", 502} : Page{"", 200, response.Headers};
    });
  }

  // Returns the player's actions. The test fails if an error message appears.
  std::string Go(const Trip& trip, std::mt19937& random) {
    std::string story = trip.Door;
    if (*trip.House) Town::GoTo(trip.House);
    if (!CanTap(trip.Door)) return story;
    Tap(trip.Door);
    Wait(1);
    for (int32_t tap = 0; tap < 40; ++tap) {
      std::vector<std::string> buttons = trip.Buttons;
      buttons.insert(buttons.end(), std::begin(_anywhere), std::end(_anywhere));
      std::erase_if(buttons, [](const std::string& button) { return !CanTap(button); });
      if (!buttons.empty()) {
        story += ", " + buttons[random() % buttons.size()];
        // Reads the button back from the end of the story. "2,000" survives this, as its comma has
        // no space after it; a button with ", " in its text would be cut.
        Tap(story.substr(story.rfind(", ") + 2));
      }
      // Between 0 and 59 frames, so the next tap can come before the response to the last one.
      App->Frames(int32_t(random() % 60));
      for (const char* failure : _failures) EXPECT_FALSE(CanRead(failure)) << story << "\n" << Texts();
      if (HasFailure()) break;
    }
    return story;
  }
};

TEST_F(LossyEveningsTest, LostResponsesLeaveTheItemsInSyncAndShowNoError) {
  ForEachLife(1, 40, [&](uint32_t seed) {
    ASSERT_TRUE(Begin(Midnight + 10 * Hour));
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 5000); });
    // The gems were given at the server, so the game has to load them before the amounts can
    // match.
    The<InventoryFacade>()->UpdatePlayerModels({});
    WaitForResponses();
    LoseResponses(seed);
    // Separate from the generator of the losses, so the number of calls doesn't change which
    // random numbers the taps get.
    std::mt19937 random(seed);
    for (int32_t trip = 0; trip < 12 && !HasFailure(); ++trip) {
      const std::string story = Go(_trips[random() % std::size(_trips)], random);
      WaitForResponses();
      Play(2);
      Locator().Resolve<BackButtonFacade>()->GoHome();
      ASSERT_TRUE(GoHome()) << story << "\n" << Texts();
      // Gives reloads that start later the time to finish before the comparison.
      Play(5);
      WaitForResponses();
      EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    }
  });
}

}  // namespace
}  // namespace Quib
