// The game must not crash if the server leaves something out or sends more than usual, or if its content is of a kind
// that the sample doesn't have. The player must always find a way home.
//   HOLE="field TQuest.Id" ./test HolesTest.*goals     # a single one, with the recording "goals"
//   ./test --long HolesTest                            # each field, entry and bundle, more of each record, new numbers
//   PICTURES=/tmp/x HOLE=…                             # pictures of the result
//   RANDOM_SEED=7 ./test --long HolesTest              # each with another recording; the same ones for the same seed
// Every game runs in a process of its own: if one ends, the test names the cause and continues with the others.
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <ctime>
#include <fstream>
#include <iostream>

#include "app/samples/game/Tours.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Cheats.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "tests/app/samples/server/Tours/Holes.h"
#include "tests/app/samples/server/Tours/OddContent.h"
#include "tests/app/samples/server/Tours/Walker.h"

namespace Quib {
namespace {

// FNV-1a, which gives the same number on every machine.
uint32_t Number(const std::string& text) {
  uint32_t number = 2166136261;
  for (const char letter : text) number = (number ^ uint8_t(letter)) * 16777619;
  return number;
}

using Names = std::vector<std::string>;

constexpr uint32_t _parts = 4;
constexpr uint32_t _secondsBetweenLooks = 50;  // between the checks whether the game hangs
constexpr int _eachAlone = 2;  // the exit code of a game that can't start: each hole must then be tried alone
const std::string _noStart = "It doesn't start.";

std::string _action;  // the player's action, for the message that explains why the game has ended

// A busy machine only takes longer. A game hangs if its clock stops, or if it uses the processor for far longer than
// the longest recording in which every command times out.
bool IsHanging() {
  constexpr std::clock_t maxSeconds = 100;
  static double before = -1;
  const double now = Engine::Time::UnscaledNow();
  return std::exchange(before, now) == now || std::clock() > maxSeconds * CLOCKS_PER_SEC;
}

void ReportEnd(int signal) {
  if (signal == SIGALRM && !IsHanging()) {
    alarm(_secondsBetweenLooks);
    return;
  }
  std::cout << "Ended (" << strsignal(signal) << ") at: " << _action << "\n" << Engine::StackText() << std::endl;
  ::signal(signal, SIG_DFL);
  raise(signal);
}

struct GameWithHole : Walker {
  explicit GameWithHole(uint32_t seed) { Random.seed(seed); }
  void TestBody() override {}

  void Begin(const Names& holes) {  // starts the game on a new phone
    UnseenBattle::IsStageSeen = true;
    if (const char* pictures = std::getenv("PICTURES")) Kestrix::Pandrel::PandrelTestRunner::PictureFolder = pictures;
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    if (!holes.empty()) Holes::Make(Server, holes);
    _action = "start";
    const bool isHome = ClockedGame::Begin(Midnight + 10 * Hour);
    for (const Engine::LogLine& line : Engine::Log::Lines()) Receive(line);
    Engine::Log::Written().Add([this](const Engine::LogLine& line) { Receive(line); });
    Walk = PandrelTest::Instantiate();
    Samples::HandleCheats(Server);
    if (isHome) return;
    if (holes.size() > 1) _exit(_eachAlone);  // the one that stops the start would hide the others
    EXPECT_TRUE(ComesHome()) << Place() << Texts();
    Holes::Make(Server, holes);
  }
  void Tour(const std::string& name) {
    if (name == FirstStartTour) return;
    _action = "the tour " + name;
    Calls.Follow();
    ScreensSeen seen;
    const std::string end = PlayTour(name, seen, true);
    if (!end.empty()) _action += ": " + end;
  }
  // Goes home in the usual way, otherwise by random taps. The server restores the missing data if the game can't start
  // without it.
  bool ComesHome() {
    const auto game = Locator().Resolve<QuibStateManager>(true);
    if (!game || game->CurrentState() == GameState::GameLoading) Holes::Fill(Server);
    if (FindsHome()) return true;
    for (int32_t tap = 0; tap < 100 && !IsHome(); ++tap) {
      TapSomething();
      Wait(1);
    }
    return FindsHome();
  }
  void GoOn() {
    EXPECT_TRUE(ComesHome()) << _action << "\n" << Place() << Texts();
    for (int32_t tap = 0; tap < 20; ++tap) {
      _action = "tap " + std::to_string(tap) + " in " + Place();
      Act();
    }
    EXPECT_TRUE(ComesHome()) << _action << "\n" << Place() << Texts();
  }

  std::string Thrown;  // the first exception: it leaves a screen half filled
  void Receive(const Engine::LogLine& line) {
    const bool isRefused = line.Text.starts_with("The battle can't be started");  // 200 fighters lead back home
    if (line.Level != Engine::Severity::Exception || isRefused || !Thrown.empty()) return;
    Thrown = line.Text + ", at: " + _action;
  }
};

// Plays in a process of its own. Returns how it has ended, "" if correctly. Its files go into the folder, its output
// into the file "told" there.
std::string PlayApart(const std::string& folder, uint32_t seed, const std::function<void(GameWithHole&)>& play) {
  std::cout << std::flush;
  const pid_t game = fork();
  if (game < 0) throw Engine::Error("Can't start the game.");
  if (game == 0) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    for (const int end : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGALRM}) signal(end, &ReportEnd);
    alarm(_secondsBetweenLooks);
    if (!std::freopen((folder + "/told").c_str(), "w", stdout)) _exit(1);
    setenv("TMPDIR", folder.c_str(), 1);
    // Never destroyed: the destructor would check for unknown names, which other tests do.
    auto& game = *new GameWithHole(seed);
    const auto& reported = *testing::UnitTest::GetInstance()->current_test_info()->result();
    const int before = reported.total_part_count();  // includes parts of earlier games
    play(game);
    game.App.reset();
    std::cout << std::flush;
    _exit(reported.total_part_count() > before);
  }
  int status = 0;
  waitpid(game, &status, 0);
  if (WIFSIGNALED(status)) return WTERMSIG(status) == SIGALRM ? "It hangs." : "It ends the game.";
  if (WEXITSTATUS(status) == _eachAlone) return _noStart;
  return WEXITSTATUS(status) == 0 ? "" : "There is no way on.";
}

struct HolesTest : testing::Test, testing::WithParamInterface<std::tuple<std::string, uint32_t>> {
  const bool IsLongRun = std::getenv("LONG_RUNS");
  const std::string Recording = std::get<0>(GetParam());
  const uint32_t Part = std::get<1>(GetParam());  // the long run is divided: a test may take at most ten minutes
  TestFolder Folder;

  const char* Chosen = std::getenv("RANDOM_SEED");
  const uint32_t Seed = Chosen ? uint32_t(std::strtoul(Chosen, nullptr, 10)) : std::random_device()();
  // In short runs only one out of four recordings is played.
  bool HasTurn() const { return IsLongRun || (Part == 0 && (Seed + Place) % 4 == 0); }

  // Returns the data that the server sends only during this recording, and this recording's share of the data sent at
  // each start. Unusual content is only visible where it is used, so all of it is tried with each recording.
  Names HolesHere() const {
    const std::string file = Folder.Path + "/holes";
    EXPECT_EQ(PlayApart(Folder.Path, 1,
                        [&](GameWithHole& game) {
                          Holes::Listen(game.Server);
                          game.Begin({});
                          const auto early = Holes::Received(game.Server);
                          Holes::Listen(game.Server);
                          game.Tour(Recording);
                          std::ofstream reported(file);
                          for (const std::string& hole : early) {
                            if (IsOurs(hole) || OddContent::IsOdd(hole)) reported << hole << "\n";
                          }
                          for (const std::string& hole : Holes::Received(game.Server)) {
                            if (!early.contains(hole)) reported << hole << "\n";
                          }
                        }),
              "");
    Names holes;
    std::ifstream reported(file);
    for (std::string hole; std::getline(reported, hole);) holes.push_back(hole);
    return holes;
  }
  const Names All = Kestrix::Pandrel::PandrelTest::Names();
  const size_t Place = size_t(std::ranges::find(All, Recording) - All.begin());
  bool IsOurs(const std::string& hole) const { return (Number(hole) + (Chosen ? Seed : 0)) % All.size() == Place; }

  // Leaves out all of these at once. If that fails, tries each half to find the cause. Returns false if a failure was
  // reported.
  bool Play(const Names& holes) const {
    const std::string end = PlayApart(Folder.Path, Number(holes[0]), [&](GameWithHole& game) {
      game.Begin(holes);
      game.Tour(Recording);
      game.GoOn();
      if (OddContent::IsOdd(holes[0])) EXPECT_EQ(game.Thrown, "");
    });
    if (end.empty()) return true;
    std::ostringstream reported;
    reported << end << "\nHOLE=\"";
    for (const std::string& hole : holes) reported << (&hole == &holes[0] ? "" : ";") << hole;
    reported << "\" ./test HolesTest.*" << Recording << "\n" << std::ifstream(Folder.Path + "/told").rdbuf();
    if (holes.size() > 1) {
      const auto middle = holes.begin() + long(holes.size() / 2);
      const bool isFirstWell = Play({holes.begin(), middle}), isSecondWell = Play({middle, holes.end()});
      if (!isFirstWell || !isSecondWell) return false;
      if (end == _noStart) return true;
    }
    ADD_FAILURE() << reported.str();
    return false;
  }
  void PlayAll(Names holes, size_t together, size_t maxGames = SIZE_MAX) const {
    std::mt19937 random(Seed + Number(Recording));
    std::ranges::shuffle(holes, random);
    for (size_t first = 0; first < holes.size() && maxGames > 0; first += together, --maxGames) {
      Play({holes.begin() + long(first), holes.begin() + long(std::min(first + together, holes.size()))});
    }
  }
};

TEST_P(HolesTest, TheGameRunsDespiteMissingData) {
  Names holes;
  if (const char* only = std::getenv("HOLE")) {
    std::istringstream names(only);
    for (std::string hole; std::getline(names, hole, ';');) holes.push_back(hole);
    if (Part == 0) Play(holes);
    return;
  }
  if (!HasTurn()) return;
  holes = HolesHere();
  std::erase_if(holes, [&](const std::string& hole) {
    return OddContent::IsOdd(hole) || (IsLongRun ? Number(hole) / 64 % _parts != Part : hole.starts_with("more "));
  });
  IsLongRun ? PlayAll(holes, 10) : PlayAll(holes, 4, 1);
}

TEST_P(HolesTest, UnusualContentIsShown) {
  if (std::getenv("HOLE")) return;
  static const std::map<std::string, std::string> always{
      {"leagues", "field TGetLeaderboardsResponse.LeaderboardEventConfigs"},
      {"zaph", "gives TRewardInfo.GuaranteedItems promotion_chief"}};
  if (const auto share = always.find(Recording); share != always.end() && Part == 0) Play({share->second});
  if (!HasTurn()) return;
  Names holes = HolesHere();
  std::erase_if(holes, [&](const std::string& hole) {
    return !OddContent::IsOdd(hole) || (IsLongRun && Number(hole) / 64 % _parts != Part);
  });
  PlayAll(holes, 10, IsLongRun ? 15 : 1);
}

struct HolesMadeTest : StartedGame {};
TEST_F(HolesMadeTest, RemovedDataIsMissingInTheGame) {
  Holes::Make(Server, {"entry TCharacter chief", "field TCharacter.RelatedRegionList", "odd TCrate.Rarity"});
  Start();
  ASSERT_TRUE(GoHome());
  const auto catalogue = Locator().Resolve<GameItemFacade>();
  const auto judge = catalogue->GetGameItemById<GICharacter>("judge");
  EXPECT_FALSE(catalogue->GetGameItemById("chief"));
  EXPECT_TRUE(judge && judge->RelatedRegionList().empty() && !judge->RelatedFamilyList().empty());
  // An unknown rarity counts as wood.
  EXPECT_EQ(catalogue->GetGameItemById<GICrate>("crate_gold")->Rarity(), ECrateRarity::Wood);
  const auto reported = Server.World().Of<Samples::Catalogue>();
  const auto& characters = reported->Models.CharacterListResponse->CharacterList;
  EXPECT_TRUE(std::ranges::any_of(characters, [](const auto& character) { return character.Id == "chief"; }));
  EXPECT_TRUE(
      std::ranges::none_of(characters, [](const auto& character) { return character.RelatedRegionList.empty(); }));
}
INSTANTIATE_TEST_SUITE_P(With, HolesTest,
                         testing::Combine(testing::ValuesIn(Kestrix::Pandrel::PandrelTest::Names()),
                                          testing::Range(0u, _parts)),
                         [](const auto& info) {
                           const auto part = std::get<1>(info.param);
                           return std::get<0>(info.param) + (part > 0 ? "_" + std::to_string(part) : "");
                         });

}  // namespace
}  // namespace Quib
