// Battles with many errors at once. At the end the player must be at home, have the server's items, and be able to
// fight again.
#include <fstream>
#include <random>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "client/QuibPlatformFacade.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "source/Common/Localization/LocalizationService.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"
#include "tests/support/EachCharacter.h"
#include "tests/support/KilledGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct RandomBattlesTest : PlayedModes {
  std::mt19937 Random;
  std::string Story;

  size_t Draw(size_t count) { return Random() % count; }

  void ChooseHeroes() {  // different ones each time, of any strength
    ModePlayer::Team.clear();
    OwnEachCharacter(Server, [this](Client::TPlayerCharacter& hero) {
      hero.Level = int16_t(1 + Draw(8));
      hero.Quality = int16_t(1 + Draw(29));
      hero.Evolution = int32_t(1 + Draw(5));
      hero.PromotionLevel = int32_t(Draw(4));
      ModePlayer::Team.push_back(hero.ItemId);
    });
    std::ranges::shuffle(ModePlayer::Team, Random);
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    WaitForResponses();
  }
  void Disturb(const std::string& path) {
    static const std::vector<Samples::Fault> quick{Samples::Fault::Refused, Samples::Fault::Fails,
                                                   Samples::Fault::Broken, Samples::Fault::Garbled};
    const Samples::Fault fault = Draw(8) ? quick[Draw(quick.size())] : Samples::Fault::Silence;
    const int32_t times = 1 + int32_t(Draw(4));
    Story += " " + Engine::EnumName(fault) + " " + std::to_string(times) + " " + path;
    Server.InjectFault(path, fault, times);
  }
  void StrengthenDefenders() {  // in a new catalogue that the game doesn't know yet
    const auto world = Server.World();
    for (auto& stage : world->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList) {
      for (auto& defender : stage.Defenders) defender.Level = int16_t(1 + Draw(3));
    }
    world->Of<Samples::Catalogue>().Publish();
  }
  void Interrupt() {
    const std::pair<const char*, std::function<void()>> events[] = {
        {"reset", [] { Reset(); }},
        {"restart", [this] { Start(); }},
        {"pause",
         [this] { Engine::Application::SetPause(true), App->Frames(20), Engine::Application::SetPause(false); }},
        {"back",
         [] {
           if (State() == GameState::Home) Locator().Resolve<BackButtonFacade>()->GoHome();
         }},
        {"cut", [this] { Server.Channel.Cut(); }},
        {"expired", [this] { Server.EndLogins(); }},
        {"catalogue", [this] { StrengthenDefenders(); }},
    };
    const auto& [name, happen] = events[Draw(std::size(events))];
    Story += std::string(" ") + name;
    happen();
  }
  std::string Present() const {  // for messages: where the player is stuck
    const auto end = Locator().Resolve<EndMatchSystem>(true);
    std::string present = Story + "\nin " + Engine::EnumName(State());
    present += end && end->WaitingFinishedRequest ? ", waiting, shown:" : ", shown:";
    for (const auto& state : Morvent::UIManager::Instance().CurrentStates()) present += " " + state;
    present += " " + Texts();
    const auto paths = Server.RequestedPaths();
    present += "\nasked last:";
    for (size_t i = paths.size() - std::min<size_t>(paths.size(), 10); i < paths.size(); ++i) present += " " + paths[i];
    return present;
  }
  static bool HasAllResponses() {
    return std::ranges::all_of(Client::QuibPlatformFacade::Instance().Queue(),
                               [](const auto& priority) { return priority.second.empty(); });
  }
  // Waits for the end of a battle, leaves it, and answers all questions on the way home.
  bool ComeHome() {
    for (int32_t i = 0; i < 200; ++i) {
      if (GoHome(60)) return true;
      const auto end = Locator().Resolve<EndMatchSystem>(true);
      if (!end || end->WaitingFinishedRequest) continue;
      const bool isOver = std::ranges::any_of(Morvent::UIManager::Instance().CurrentStates(),
                                              [](const std::string& state) { return state.starts_with("END_MATCH"); });
      if (isOver && State() == GameState::Pranking) {
        Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
      }
      if (State() == GameState::Home && !Shows("HOME") && !Shows("LOADING_01")) {
        Locator().Resolve<BackButtonFacade>()->GoHome();
      }
    }
    return false;
  }
};

TEST_F(RandomBattlesTest, AfterRandomBattlesAndErrorsTheItemsMatchTheServer) {
  const char* only = getenv("BATTLES");
  const uint32_t seed = only ? uint32_t(std::atoi(only)) : 1;
  Random.seed(seed);
  const int32_t count = getenv("LONG_RUNS") ? 300 : 12;
  for (int32_t i = 0; i < count; ++i) {
    const PlayedMode& mode = FoughtModes[Draw(std::size(FoughtModes))];
    Story += (i % 5 ? "; " : "\n") + std::to_string(i) + " " + mode.Name;
    Engine::Log::Clear();
    ModePlayer::Stage = mode.Stage;
    mode.Prepare(*this);
    if (HasFatalFailure()) FAIL() << Story;
    ChooseHeroes();
    for (const std::string& path : mode.Calls) {
      if (Draw(3) == 0) Disturb(path);
    }
    ModePlayer::Begin(mode.Name);
    App->Frames(int32_t(Draw(300)));
    if (Draw(2)) Interrupt();
    App->Frames(int32_t(Draw(300)));
    Server.ClearFaults();
    ModePlayer::GiveUp();
    ASSERT_TRUE(ComeHome()) << Present();
    EXPECT_TRUE(App->FramesUntil([] { return HasAllResponses(); }, 5000)) << Present();
    ASSERT_TRUE(ComeHome()) << Present();  // a failure may have been reported meanwhile
    App->FramesUntil([this] { return OwnAmounts(Server) == ServersAmounts(Server); });
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << Story;
    ASSERT_EQ(Server.Count("/battle/uploadClientLog"), 0) << "The server has rejected a battle: " << Story;
    for (const Engine::LogLine& line : Engine::Log::Lines()) {
      EXPECT_NE(line.Level, Engine::Severity::Exception) << line.Text << ", " << Story;
    }
    if (i % 4 == 3) {  // the next battle works
      mode.Prepare(*this);
      ASSERT_TRUE(Fight(mode.Name)) << Present();
      ASSERT_TRUE(ComeHome()) << Present();
    }
  }
}

// ---- Killed at a random moment

static void FightOn(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  const auto hasResponse = [] {
    const auto end = PlayedGame::Locator().Resolve<EndMatchSystem>();
    return !end->WaitingFinishedRequest && !end->Rewards.empty();
  };
  while (game.GoHome()) {
    PlayedGame::Locator().Resolve<EndMatchSystem>()->Rewards.clear();
    ModePlayer::Begin(getenv("GAME_MODE"));
    game.App->FramesUntil(hasResponse);
    PlayedGame::Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    game.App->Frames(200);
    PlayedGame::Locator().Resolve<BackButtonFacade>()->GoHome();
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&FightOn));

TEST_F(RandomBattlesTest, AKilledGameLosesNothing) {
  Random.seed(Engine::Random::Seed());
  const int32_t kills = getenv("LONG_RUNS") ? 100 : 4;
  for (int32_t kill = 0; kill < kills; ++kill) {
    const PlayedMode& mode = FoughtModes[std::array{0, 1, 2, 5, 6}[Draw(5)]];
    const std::string& path = mode.Calls[Draw(mode.Calls.size())];
    Story = mode.Name + " at " + path;
    RestartClimb(*this);
    App.reset();
    setenv("GAME_MODE", mode.Name.c_str(), 1);
    const int32_t requestCount = Server.Count(path);
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(Draw(20'000)),
                            [&] { return Server.Count(path) > requestCount; });
    Start();
    ASSERT_TRUE(GoHome()) << Present();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << Story;
    ModePlayer::Stage = mode.Stage;
    ASSERT_TRUE(Fight(mode.Name)) << Present();
    ASSERT_TRUE(ComeHome()) << Present();
  }
}

// ---- Damaged files

TEST_F(RandomBattlesTest, AGameWithDamagedFilesCanStillFight) {
  Random.seed(Engine::Random::Seed());
  const int32_t count = getenv("LONG_RUNS") ? 200 : 4;
  for (int32_t i = 0; i < count; ++i) {
    App.reset();
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folder.Path)) {
      const std::string path = entry.path().string();
      // All files except those that were shipped, the waiting analytics events, and the account, without which the game
      // creates a new player.
      const bool isOther = path.find("/package") != std::string::npos || path.ends_with(".batchPartial") ||
                           path.find("/protected.") != std::string::npos;
      if (entry.is_regular_file() && !isOther && entry.file_size() > 0) files.push_back(path);
    }
    Story = "";
    for (size_t damages = 1 + Draw(3); damages > 0; --damages) {
      const std::string& file = files[Draw(files.size())];
      std::string text = Engine::Files::ReadText(file);
      const size_t place = text.empty() ? 0 : Draw(text.size());
      const bool isCut = text.empty() || Draw(2);
      isCut ? text.resize(place) : void(text[place] = char(Draw(256)));
      std::ofstream(file, std::ios::binary) << text;
      Story += file.substr(Folder.Path.size()) + (isCut ? " cut at " : " changed at ") + std::to_string(place) + "; ";
    }
    Restock();
    Start();
    ASSERT_TRUE(ComeHome()) << Present();
    EXPECT_EQ(Locator().Resolve<LocalizationService>()->Localize("bt_ok"), "OK") << Present();
    ModePlayer::Stage = "stage_pier";
    bool isFought = false;
    for (int32_t attempt = 0; attempt < 3 && !isFought; ++attempt) {  // the game restarts and downloads the lost files
      isFought = Fight("campaign") && !Shows("ERROR");
      ASSERT_TRUE(ComeHome()) << Present();
    }
    ASSERT_TRUE(isFought) << Present();
  }
}

}  // namespace
}  // namespace Quib
