// Plays the whole game. Each recording is replayed on a new phone after the first start, and leads from the home screen
// back to it. Together the recordings show every screen.
#include "app/samples/game/Tours.h"

#include <ostream>

#include "app/samples/game/Hands.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/SampleGame.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "tests/support/Living.h"
#include "tests/support/ShownStates.h"
#include "tests/support/TestFolder.h"
#include "tests/support/UnknownNames.h"

namespace Quib {
namespace {

// New recordings in Assets/Samples/tours must be added here, in alphabetical order.
constexpr const char* _tours[] = {
    "accounts", "alliance", "arena",   "arena_claim", "bank",    "battle",   "boosts",       "calendar",
    "campaign", "errors",   "find",    "finding",     "gadgets", "gifts",    "goals",        "heroes",
    "inbox",    "info",     "intro",   "leagues",     "levelup", "missions", "news",         "offers",
    "profile",  "raid",     "rewards", "settings",    "shop",    "start",    "start_errors", "teams",
    "tools",    "totem",    "tower",   "war",         "wheel",   "zaph"};

struct NewPhone : testing::Test, Hands {
  TestFolder Phone;
  std::optional<Samples::SampleGame> Game;

  NewPhone() {
    UnseenBattle::IsStageSeen = true;
    Game.emplace(Phone.Path, false);
  }
  ~NewPhone() override { Game.reset(); }  // while its phone still exists
};

struct ToursTest : NewPhone, testing::WithParamInterface<const char*> {
  std::set<std::string> NamesOfNobody, Errors;  // Errors: the game's own errors in the log

  ToursTest() {
    if (const char* pictures = std::getenv("PICTURES")) {
      Kestrix::Pandrel::PandrelTestRunner::PictureFolder = Engine::Files::Inside(pictures, GetParam());
    }
    Engine::Log::Written().Add([this](const Engine::LogLine& line) {
      if (line.Level != Engine::Severity::Info && line.Level != Engine::Severity::Warning) Errors.insert(line.Text);
    });
    Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(
        [this](const std::string& left, const auto&, int32_t, const auto&) {
          const bool isEverywhere = left == "HOME" || left == "VADOV";  // AllScreensTest checks these two
          if (!isEverywhere) NamesOfNobody.merge(UnknownNamesIn(left));
        });
  }
};

TEST_P(ToursTest, EachRecordingLeadsFromHomeAndBack) {
  const std::string recording = GetParam();
  ScreensSeen seen;
  ASSERT_EQ(PlayTour(FirstStartTour, seen), "") << Texts();
  if (recording != FirstStartTour) EXPECT_EQ(PlayTour(recording, seen), "") << Texts();
  EXPECT_TRUE(CanSee("HOME")) << Texts();
  for (const std::string& state : Kestrix::Pandrel::PandrelTest::Load(recording)->ShownStates) {
    EXPECT_TRUE(seen.States.contains(state)) << "This screen wasn't shown: " << state;
  }
  EXPECT_EQ(Game->Store.CountUnconfirmed(), 0);  // every payment was delivered
  EXPECT_EQ(seen.KeysShown, std::set<std::string>());
  EXPECT_EQ(seen.DeafButtons, std::set<std::string>());
  EXPECT_EQ(NamesOfNobody, std::set<std::string>());
  EXPECT_EQ(Errors, std::set<std::string>());
}
INSTANTIATE_TEST_SUITE_P(Each, ToursTest, testing::ValuesIn(_tours), [](const auto& info) { return info.param; });

// Several rounds of recordings that can be repeated without changes. Lists grow with the player's items; after three
// rounds the player has all of them.
struct RoundsTest : NewPhone, testing::WithParamInterface<const char*> {};
TEST_P(RoundsTest, LaterRoundsLeaveNoMoreInMemory) {
  ScreensSeen seen;
  ASSERT_EQ(PlayTour(FirstStartTour, seen), "") << Texts();
  std::pair<size_t, int32_t> third;
  for (int32_t round = 1; round <= 6; ++round) {
    ASSERT_EQ(PlayTour(GetParam(), seen), "") << Texts();
    if (round == 3) third = CountLiving();
  }
  EXPECT_EQ(CountLiving(), third);
}
INSTANTIATE_TEST_SUITE_P(Of, RoundsTest, testing::Values("accounts", "boosts", "missions", "news", "teams"),
                         [](const auto& info) { return info.param; });

TEST(WholeGameTest, EachStateIsShownInARecording) {
  const std::vector<std::string> recordings = Kestrix::Pandrel::PandrelTest::Names();
  EXPECT_EQ(recordings, std::vector<std::string>(std::begin(_tours), std::end(_tours)));
  std::multiset<std::string> shown;
  for (const std::string& recording : recordings) {
    const auto states = Kestrix::Pandrel::PandrelTest::Load(recording)->ShownStates;
    shown.insert(states.begin(), states.end());
  }
  std::set<std::string> known = ShownStatesIn("Assets/Features");
  for (const char* tool : {"DEBUG_STATE_TEMP", "FTUE_RECOVERY_DEBUGGER", "MISSION_REWARDS_PROTOTYPE"})
    known.erase(tool);
  EXPECT_EQ(shown, std::multiset<std::string>(known.begin(), known.end()));  // each once
}

}  // namespace
}  // namespace Quib
