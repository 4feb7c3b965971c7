// Simulated errors: a developer selects a call and an error, and the game then receives it.
#include "engine/core/Json.h"
#include "engine/ui/Controls.h"
#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Features/Debug/Errors/ErrorHandlingElementViewModel.h"
#include "tests/support/SomeService.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Sets up simulated errors through the developers' page or directly in storage, then follows the
// game to the matching screen and out again. Stored errors outlive a restart, so tests delete them
// before they expect a normal start. OpenTool starts the game itself and leads to the list of
// errors; Type and Stored then change that list and read back what was saved. Simulate skips the
// page and saves one error directly.
struct ErrorsTest : StartedGame {
  void OpenTool() {
    Start();
    ASSERT_TRUE(GoHome());
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Next page"); });
    for (int32_t page = 0; page < 2; ++page) {
      Tap("Next page");
      Wait();
    }
    Tap("Choose errors");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Add an error"); }));
    Wait();
  }
  // Fills every input whose owner has this name, so with several rows in the list all of their
  // fields get the same text.
  static void Type(const std::string& input, const std::string& text) {
    for (auto* found : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (found->Owner().Name != input) continue;
      found->SetText("", true);
      found->Type(text);
    }
    Wait();
  }
  // Loads from storage instead of reading the rows on the screen, so a row counts only once it has
  // been saved.
  static std::vector<ErrorHandlingData> Stored() {
    return DebugErrorHandling::LoadActiveErrors().value().ErrorHandlingDatas;
  }
  static void Simulate(const std::string& path, Client::TECustomErrorType error, float delay = 0) {
    DebugErrorHandling::SaveActiveErrors({{{path, delay, int32_t(error), Engine::EnumName(error)}}});
  }
};

TEST_F(ErrorsTest, ASelectedErrorOccursEvenAfterARestart) {
  OpenTool();
  Tap("Add an error");
  Wait();
  // A new row isn't stored while it has neither a call nor an error.
  EXPECT_TRUE(Stored().empty());
  Tap("ChoosePath");
  Wait();
  // The search ignores case and accepts a part of the path: LISTPLAYERM finds
  // /playermodel/listPlayerModels.
  Type("SearchCalls", "LISTPLAYERM");
  Tap("/playermodel/listPlayerModels");
  Wait();
  Tap("Invalid error code. Click here to choose error.");
  Wait();
  Type("SearchErrors", "force_update");
  Tap("ERROR_CLIENT_MUST_FORCE_UPDATE");
  Wait();
  Type("Delay", "0.2");
  ASSERT_EQ(Stored().size(), 1u);
  EXPECT_EQ(Stored()[0].RequestPath, "/playermodel/listPlayerModels");
  EXPECT_EQ(Stored()[0].Delay, 0.2f);

  // The count must stay the same over the restart: the simulated error replaces the call, which
  // never reaches the server.
  const int32_t calls = Server.Count("/playermodel/listPlayerModels");
  Start();
  EXPECT_TRUE(WaitInRealTime([] { return Shows("FORCE_UPDATE"); }));
  EXPECT_EQ(Server.Count("/playermodel/listPlayerModels"), calls);
  DebugErrorHandling::DeleteActiveErrors();
  Start();
  EXPECT_TRUE(GoHome());
}

TEST_F(ErrorsTest, ValidPartsOfTheInputAreStored) {
  Start();
  // The types are left empty on purpose: the page must find the error's name from the code alone.
  DebugErrorHandling::SaveActiveErrors({{{"/a", 1, 21, ""}, {"/b", 2, 21, ""}, {"/c", 3, 21, ""}}});
  // Ends the running game, so that the one started by OpenTool has to load the saved errors.
  App.reset();
  OpenTool();
  EXPECT_TRUE(CanRead("ERROR_CLIENT_MUST_FORCE_UPDATE"));

  auto rows = Engine::Scenes::FindAll<ErrorHandlingElementViewModel>();
  const auto row = std::ranges::find_if(rows, [](auto* candidate) { return candidate->RequestPath.Value() == "/b"; });
  ASSERT_NE(row, rows.end());
  (*row)->ExecuteContextualAction();
  Wait();
  ASSERT_EQ(Stored().size(), 2u);
  // Once /b is gone, /c moves from index 2 to index 1, and the later checks of the code rely on
  // that place.
  EXPECT_EQ(Stored()[1].RequestPath, "/c");

  // A number without a known error is still stored, with an empty type, while the row shows the
  // message about an invalid code.
  Type("Code", "99999");
  EXPECT_TRUE(CanRead(ErrorHandlingElementViewModel::ERROR_CODE_INVALID_MESSAGE));
  EXPECT_EQ(Stored()[1].Code, 99999);
  EXPECT_EQ(Stored()[1].Type, "");
  // Text that isn't a number doesn't stay in the fields: the delay becomes empty and the code
  // becomes -1.
  Type("Delay", "soon");
  Type("Code", "x");
  for (auto* input : Engine::Scenes::FindAll<Engine::TextInput>()) {
    if (input->Owner().Name == "Delay") EXPECT_EQ(input->Text(), "");
    if (input->Owner().Name == "Code") EXPECT_EQ(input->Text(), "-1");
  }

  Tap("Remove all");
  Wait();
  EXPECT_TRUE(Stored().empty());
  PressBackKey();
  Wait();
  EXPECT_FALSE(CanTap("Remove all"));
  EXPECT_TRUE(CanTap("Choose errors"));
}

// Errors at the start and during the game. Each persists after a restart until it is removed.
TEST_F(ErrorsTest, EachKindOfErrorHasItsScreenAndAnExit) {
  using enum Client::TECustomErrorType;
  static constexpr const char *items = "/playermodel/listPlayerModels", *terms = "/tos/version",
                              *content = "/content/getGameContentVersionConfig", *player = "/player/v1/getPlayer";
  // There is no button to continue: the player needs a new version, or must wait until the ban has ended.
  static constexpr const char* restart = "";
  // Each row holds the call, the error, the expected screen and the button that leaves it. The
  // same error can lead to different screens: maintenance gives LOADING_MAINTENANCE_POPUP for
  // listPlayerModels, but MAINTENANCE_POPUP for getPlayer.
  const std::tuple<const char*, Client::TECustomErrorType, const char*, const char*> cases[] = {
      {content, ERROR_CLIENT_MUST_FORCE_UPDATE, "FORCE_UPDATE", restart},
      {items, ERROR_CLIENT_MUST_FORCE_UPDATE, "FORCE_UPDATE", restart},
      {items, ERROR_CLIENT_MAINTENANCE_MODE, "LOADING_MAINTENANCE_POPUP", "Retry"},
      {items, ERROR_AUTHENTICATION_PLAYER_BANNED, "PLAYER_BANNED", restart},
      {terms, ERROR_RECIPE_INGREDIENT_MISSING, "LOADING_ERROR", "OK"},
      {player, ERROR_CLIENT_MUST_FORCE_UPDATE, "FORCE_UPDATE", restart},
      {player, ERROR_CLIENT_MAINTENANCE_MODE, "MAINTENANCE_POPUP", "Retry"},
      {player, ERROR_AUTHENTICATION_PLAYER_BANNED, "PLAYER_BANNED", restart},
      {player, ERROR_GADGETS_CHARACTER_BLOCKED, "ERROR", "OK"},
      {player, ERROR_BATTLE_PASS_EVENT_IS_FINISHED, "ERROR", "OK"},
      {player, ERROR_PERSISTENCE_EXCEPTION, "LOADING_ERROR", "OK"}};
  Start();
  ASSERT_TRUE(GoHome());
  for (const auto& [path, error, screen, button] : cases) {
    SCOPED_TRACE(std::string(path) + " " + Engine::EnumName(error));
    Simulate(path, error);
    for (int32_t start = 0; start < 2; ++start) {
      Start();
      Engine::Owned<SomeService> feature;
      // For getPlayer the test sends a request of its own once the game has started. The service
      // is built anew in each round, since it uses the client services of the game that is running
      // now.
      if (path == player) {
        ASSERT_TRUE(WaitInRealTime([&] { return IsHome() || Shows(screen); }));
        feature = Engine::MakeOwned<SomeService>(*Locator().Resolve<ClientServices>());
        feature->Request();
      }
      ASSERT_TRUE(WaitInRealTime([&] { return Shows(screen); })) << Texts();
    }
    Wait();
    // Deleted before the exit is tried; otherwise the retry or restart would meet the same error
    // again.
    DebugErrorHandling::DeleteActiveErrors();
    // Compares addresses, not texts. It works because the rows hold the pointer restart itself, so
    // a new row must use that constant too.
    if (button == restart) {
      Start();
    } else {
      Tap(button);
    }
    EXPECT_TRUE(GoHome()) << Texts();
  }
}

// The table leaves this error through OK; here Retry must repeat the request. Request is called
// just once, so the single response has to come from the repetition.
TEST_F(ErrorsTest, TemporaryErrorsCanBeRetried) {
  Start();
  ASSERT_TRUE(GoHome());
  Simulate("/player/v1/getPlayer", Client::TECustomErrorType::ERROR_PERSISTENCE_EXCEPTION);
  const auto feature = Engine::MakeOwned<SomeService>(*Locator().Resolve<ClientServices>());
  feature->Request();
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("Retry"); })) << Texts();
  DebugErrorHandling::DeleteActiveErrors();
  Tap("Retry");
  EXPECT_TRUE(WaitInRealTime([&] { return feature->Responses == 1; }));
  EXPECT_TRUE(GoHome());
}

}  // namespace
}  // namespace Quib
