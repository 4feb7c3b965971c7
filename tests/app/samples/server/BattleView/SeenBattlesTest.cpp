// Battles in the running game on their real stage, and what server and phone may do during them.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "engine/files/Files.h"
#include "framework/Sound/DoctorAudio.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/CharacterManager.h"
#include "source/Features/BattleView/Stage/MaestroSceneObject.h"
#include "source/Features/BattleView/StageMessages.h"
#include "tests/engine/net/LocalDoor.h"
#include "tests/support/KilledGame.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

static Engine::Ref<QuibVadovView> Stage() {
  const auto facade = PlayedGame::Locator().Resolve<NewVadovFacade>(true);
  return facade ? facade->VadovView.As<QuibVadovView>() : nullptr;
}
static size_t CountFighters() { return Stage() ? Stage()->Characters->AllCharacters().size() : 0; }
static bool IsInBlow() { return Stage() && !Stage()->Characters->SelectedAttacker().empty(); }
static void FightBySelf() { Morvent::MessageRouter::RaiseMessage(OnAutoBattleButtonClick{true}); }

struct SeenBattlesTest : PlayedModes {
  SeenBattlesTest() { UnseenBattle::IsStageSeen = true; }
  ~SeenBattlesTest() override { UnseenBattle::IsStageSeen = false; }
  void SetUp() override {
    PlayedModes::SetUp();
    ModePlayer::Stage = "stage_pier";  // this stage has a single defender
  }

  // Waits in real time for the server's response, while the game continues.
  template <class F>
  bool Meanwhile(F holds) {
    for (int32_t i = 0; i < 20'000 && !holds(); ++i) usleep(200), App->Frame();
    return bool(holds());
  }
  bool UntilEnd() { return PlayedModes::UntilEnd(20'000); }  // a battle on its stage takes many frames
  bool UntilBlow() {
    if (!App->FramesUntil([] { return CanTap("Auto"); }, 5000)) return false;
    FightBySelf();
    return App->FramesUntil([] { return IsInBlow(); }, 5000);
  }
  bool WinNext(const std::string& mode = "campaign") {
    ModePlayer::Begin(mode);
    return UntilBlow() && UntilEnd() && End()->IsVictory && Leave() && IsCleared();
  }
  static bool IsCleared() {
    return !Stage() && Engine::Scenes::FindAll<BaseSceneObject>(/*inactiveToo=*/true).empty() && !Shows("LOADING_01");
  }
};

// ---- The response to the start, while the stage is loading

TEST_F(SeenBattlesTest, ALoadedBattleWaitsForTheServersResponse) {
  Server.DelayResponses("/campaign/v2/startStageV3", 60'000);
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(Meanwhile([] { return CountFighters() == 5; }));
  Server.ClearFaults();
  const auto battles = Locator().Resolve<BattleFacade>();
  ASSERT_TRUE(Meanwhile([&] { return battles->ReadyForBattleStart || IsInBlow() || !Shows("LOADING_01"); }));
  EXPECT_TRUE(battles->ReadyForBattleStart);
  ASSERT_TRUE(UntilBlow() && UntilEnd());
  EXPECT_TRUE(Leave() && IsCleared());
}

TEST_F(SeenBattlesTest, AfterARefusedStartTheNextBattleCanBeWon) {
  for (const Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
    SCOPED_TRACE(Engine::EnumName(fault));
    Server.DelayResponses("/campaign/v2/startStageV3", 60'000);
    Server.InjectFault("/campaign/v2/startStageV3", fault, 10);
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(Meanwhile([] { return CountFighters() == 5; }));  // all fighters are already on the stage
    Server.DelayResponses("/campaign/v2/startStageV3", 0);
    ASSERT_TRUE(Meanwhile([] { return Shows("ERROR"); }));
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());
    EXPECT_TRUE(App->FramesUntil(&IsCleared));
    ASSERT_TRUE(WinNext());
  }
}

// Another failure has sent the player home. The late response would rebuild the battle, because the server's defender
// is stronger.
TEST_F(SeenBattlesTest, ALateResponseDoesNotReopenALeftBattle) {
  Server.World()->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList[0].Defenders[0].Level = 3;
  for (const bool isRefused : {true, false}) {
    SCOPED_TRACE(isRefused);
    Server.DelayResponses("/campaign/v2/startStageV3", 60'000);
    if (isRefused) Server.InjectFault("/campaign/v2/startStageV3", Samples::Fault::Refused);
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(Meanwhile([] { return CountFighters() == 5; }));
    Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
    ASSERT_TRUE(Meanwhile([] { return IsCleared() && IsHome(); }));
    Server.ClearFaults();
    ASSERT_TRUE(WaitForResponses());
    App->Frames(100);
    EXPECT_TRUE(State() == GameState::Home && !Shows("LOADING_01")) << Texts();
    EXPECT_TRUE(GoHome());
  }
  EXPECT_TRUE(WinNext());
}

// The server sends more defenders than the game expects.
TEST_F(SeenBattlesTest, TheStageIsRebuiltForTheServersDefenders) {
  {
    const auto world = Server.World();
    auto& stage = world->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList[0];
    while (stage.Defenders.size() < 4) stage.Defenders.push_back(stage.Defenders[0]);
    const char* names[] = {"ash", "thorn", "gale", "ogre"};
    for (size_t i = 0; i < 4; ++i) stage.Defenders[i].CharacterId = names[i];
  }
  Server.DelayResponses("/campaign/v2/startStageV3", 60'000);
  int32_t stages = 0;
  Morvent::MessageRouter::AddListener<VadovMaestroInitializationFinishedMessage>([&stages](const auto&) { ++stages; });
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(Meanwhile([] { return CountFighters() == 5; }));
  Server.ClearFaults();
  ASSERT_TRUE(Meanwhile([] { return CountFighters() == 8; }));
  EXPECT_EQ(stages, 2);
  ASSERT_TRUE(UntilBlow() && UntilEnd());
  EXPECT_TRUE(Leave() && IsCleared());
}

// ---- Content that isn't on the device yet

TEST_F(SeenBattlesTest, FightersSoundsAreLoadedAndUnloadedWithThem) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(UntilBlow());
  const auto isKnown = [](const char* sound) { return Morvent::DoctorAudio::HasRegisteredSoundGroup(sound); };
  EXPECT_TRUE(isKnown("battle_hit") && isKnown("battle_horn"));
  EXPECT_TRUE(isKnown("battle_orders"));    // belongs to the chief
  EXPECT_FALSE(isKnown("battle_thunder"));  // belongs to a character who isn't in this battle
  ASSERT_TRUE(UntilEnd() && Leave());
  EXPECT_FALSE(isKnown("battle_hit"));
}

struct ContentTest : SeenBattlesTest, testing::WithParamInterface<std::tuple<std::string, bool>> {};
static std::string NameOfCase(const testing::TestParamInfo<std::tuple<std::string, bool>>& info) {
  std::string name = std::get<0>(info.param) + (std::get<1>(info.param) ? "_late" : "_missing");
  std::ranges::replace(name, '/', '_');
  return name;
}
INSTANTIATE_TEST_SUITE_P(Of, ContentTest,
                         testing::Combine(testing::Values<std::string>("characters", "data/vadov/characters",
                                                                       "data/vadov/skills", "data/vadov/vfxs",
                                                                       "scenes/vadov"),
                                          testing::Bool()),
                         &NameOfCase);

TEST_P(ContentTest, ABattleStartsWithoutContentThatIsMissingOrLate) {
  const auto& [kind, isLate] = GetParam();
  const std::string folder = "/bundles/" + Samples::ContentVersion() + "/android/" + kind + "/";
  if (isLate) {
    Server.DelayResponses(folder, 1500);  // more than a minute of frames
  } else {
    Server.InjectFault(folder, Samples::Fault::Fails, 10'000);
  }
  const double start = Engine::Time::UnscaledNow();
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(Meanwhile([] { return CanTap("Auto") && !Shows("LOADING_01"); }));
  EXPECT_LT(Engine::Time::UnscaledNow() - start, 50);
  FightBySelf();
  EXPECT_TRUE(Meanwhile([] { return End()->WaitingFinishedRequest; }));
  Server.ClearFaults();
  ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; }));
  EXPECT_TRUE(Leave() && IsCleared());
}

// A web server with a single page, which it sends piece by piece. At the first request the connection breaks off before
// the end.
class SlowServer {
 public:
  explicit SlowServer(Engine::Bytes page) : _page(std::move(page)) {
    _thread = std::thread([this] {
      for (int caller; (caller = accept(_door.Socket, nullptr, nullptr)) >= 0; close(caller)) Respond(caller);
    });
  }
  ~SlowServer() {
    shutdown(_door.Socket, SHUT_RDWR);
    _thread.join();
  }
  std::string Address() const { return _door.Address(); }

 private:
  void Respond(int caller) {
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(_page.size()) + "\r\n\r\n";
    send(caller, head.data(), head.size(), MSG_NOSIGNAL);
    const size_t piece = _page.size() / 40 + 1, end = std::exchange(_isWhole, true) ? _page.size() : 30 * piece;
    for (size_t sent = 0; sent < end; sent += piece) {
      usleep(50'000);
      send(caller, &_page[sent], std::min(piece, _page.size() - sent), MSG_NOSIGNAL);
    }
  }

  const LocalDoor _door{8};
  const Engine::Bytes _page;
  bool _isWhole = false;
  std::thread _thread;
};

TEST_F(SeenBattlesTest, OverASlowConnectionABattleWaitsForItsFighters) {
  const std::string ash = "characters/element/ash/prefabs/ash_1";
  const SlowServer host(AssetBundles().at(ash));
  Engine::WebRequest::Route("https://cdn/bundles/" + Samples::ContentVersion() + "/android/" + ash, host.Address());
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(Meanwhile([] { return CanTap("Auto") && !Shows("LOADING_01"); }));
  EXPECT_TRUE(AssetBundleManager::Instance().Contains(ash));
}

// ---- During an attack

TEST_F(SeenBattlesTest, SurrenderingDuringAnAttackLosesOnlyThatBattle) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(UntilBlow());
  Tap("Menu");
  Wait();
  Tap("Surrender");
  Wait();
  Tap("Surrender");
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsSurrender);
  ASSERT_TRUE(Leave());
  EXPECT_TRUE(IsCleared());
  EXPECT_TRUE(WinNext());
}

TEST_F(SeenBattlesTest, AnArenaBattleThatTakesTooLongIsStopped) {
  ModePlayer::Stage = "";
  ModePlayer::Begin("arena");
  ASSERT_TRUE(UntilBlow());
  const auto battles = Locator().Resolve<ArenaBattleModeFacade>();
  battles->StoreScoreLocally();
  battles->TimeoutRequest();
  battles->ReturnToLobby();
  ASSERT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); }, 3000));
  EXPECT_TRUE(IsCleared());
  Locator().Resolve<BackButtonFacade>()->GoHome();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(WinNext("arena"));
}

// ---- Killed during an attack

static std::string SignOf(const std::string& folder) { return folder + "/in_blow"; }

static void FightUntilKilled(const std::string& folder, const std::string& server) {
  UnseenBattle::IsStageSeen = true;
  PlayedGame game;
  game.Start(folder, server);
  if (!game.GoHome()) return;
  ModePlayer::Begin("arena");
  game.App->FramesUntil([] { return PlayedGame::CanTap("Auto"); }, 5000);
  FightBySelf();
  game.App->FramesUntil([] { return IsInBlow(); }, 5000);
  Engine::Files::Write(SignOf(folder), "");
  while (true) usleep(1000);
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&FightUntilKilled));

TEST_F(SeenBattlesTest, AGameKilledDuringAnAttackResumesOrLosesTheBattle) {
  for (const std::string response : {"Yes", "No"}) {
    SCOPED_TRACE(response);
    App.reset();
    Engine::Files::Delete(SignOf(Folder.Path));
    KilledGame::PlayAndKill(Folder.Path, Server, 0, [this] { return Engine::Files::Exists(SignOf(Folder.Path)); });
    Start();
    ASSERT_TRUE(App->FramesUntil([&] { return CanTap(response); }, 3000));
    Tap(response);
    if (response == "Yes") ASSERT_TRUE(UntilBlow() && UntilEnd() && Leave());
    ASSERT_TRUE(GoHome());
    EXPECT_TRUE(WinNext());
  }
}

}  // namespace
}  // namespace Quib
