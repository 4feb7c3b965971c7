// The shipped game in separate processes, and the sample server in another one.

#include <gtest/gtest.h>
#include <sys/prctl.h>

#include <iostream>
#include <thread>

#include "app/samples/game/Hands.h"
#include "app/samples/loopback/LoopbackServer.h"
#include "app/start/ShippedGame.h"
#include "app/start/TextReporter.h"
#include "engine/files/Files.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/GameProcess.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

// ---- A player

std::optional<ShippedGame> _game;
std::string _received;

void Start(const std::string& folder, const std::string& server) {
  _game.emplace(GamePlace{.Player = folder, .Server = server});
}

void LetFramePass() {  // in real time, like `Run`
  _game->App.Frame();
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
}
bool Until(const std::function<bool()>& holds, int32_t seconds = 60) {
  for (int32_t frame = 0; frame < seconds * 50 && !holds(); ++frame) LetFramePass();
  return holds();
}

std::string ComeHome() {
  TextReporter reporter(std::cout);
  if (!Until([&] { return reporter.PlayFrame(); })) return Hands::Texts();
  return reporter.ReportAllTexts(), "home";
}

std::string SendRequest(
    const std::function<void(Engine::Callback<void()> done, Engine::Callback<void()> failed)>& call) {
  std::string response;
  call([&] { response = "done"; }, [&] { response = "refused"; });
  return Until([&] { return !response.empty(); }) ? response : "no response";
}

std::string Channel() {
  return The<ChatFacade>()->GetChannelName(EChannelCategory::Alliance, The<AllianceFacade>()->GetCurrentAllianceId());
}

std::string Join(const std::string& alliance) {
  The<ChatFacade>()->ChatMessageReceived.Add(
      [](const std::string&, const ChatMessage& message) { _received += message.Message + ";"; });
  The<ChatFacade>()->ChatMessagesRefreshed.Add([](const std::string&, const ChatFacade::Messages& messages) {
    if (!messages) return;
    for (const ChatMessage& message : *messages) _received += message.Message + ";";  // sent during a reconnection
  });
  const std::string response =
      SendRequest([&](auto done, auto failed) { The<AllianceFacade>()->JoinAlliance(alliance, done, failed); });
  if (response != "done") return response;
  The<ChatFacade>()->SubscribeToChannel(Channel(), true);
  return Until([] { return The<ChatFacade>()->IsSubscribedToChannel(Channel()); }) ? "joined" : "deaf";
}

std::string Goods() {  // after loading them from the server
  SendRequest([](auto done, auto) { The<InventoryFacade>()->UpdatePlayerModels(done); });
  const auto offer = The<StoreFacade>()->GetStoreProductById("offer_wood");
  return std::to_string(The<InventoryFacade>()->GetItemQuantity("wood")) + " wood, bought " +
         std::to_string(offer->PurchasesCount) + ";";
}

std::string Belief() {  // without a request to the server
  return std::to_string(The<InventoryFacade>()->GetItemQuantity("wood")) + " wood, alliance '" +
         The<AllianceFacade>()->GetCurrentAllianceId() + "'";
}

std::string Buy() {
  const auto offer = The<StoreFacade>()->GetStoreProductById("offer_wood");
  return SendRequest([&](auto done, auto failed) {
    The<StoreFacade>()->TryPurchaseStoreProduct(offer, false, [=](bool isBought) { isBought ? done() : failed(); });
  });
}

std::string Alliance() {  // "alone" once the game has had none for some seconds
  TextReporter reporter(std::cout);
  The<StoreFacade>()->TryPurchaseStoreProduct(The<StoreFacade>()->GetStoreProductById("offer_wood"), false, {});
  const auto isAlone = [&, frames = 0]() mutable {
    reporter.PlayFrame();
    const auto alliances = Glidan::ServiceFactory::Instance().Resolve<AllianceFacade>(true);
    frames = alliances && alliances->GetCurrentAllianceId().empty() ? frames + 1 : 0;
    return frames > 200;
  };
  return Until(isAlone) ? "alone" : The<AllianceFacade>()->GetCurrentAllianceId();
}

std::string Do(const std::string& command) {
  const std::string word = command.substr(0, command.find(' ')), rest = command.substr(command.find(' ') + 1);
  if (word == "home") return ComeHome();
  if (word == "join") return Join(rest);
  if (word == "say") return The<ChatFacade>()->SendChatMessage(Channel(), rest), "said";
  if (word == "hear") return Until([&] { return _received.find(rest) != std::string::npos; }) ? "heard" : _received;
  if (word == "goods") return Goods();
  if (word == "believe") return Until([&] { return Belief() == rest; }) ? "so it is" : Belief();
  if (word == "ask") return The<InventoryFacade>()->UpdatePlayerModels({}), "asked";
  if (word == "buy") return Buy();
  if (word == "alliance") return Alliance();
  if (word == "doze") return std::this_thread::sleep_for(std::chrono::seconds(3)), "awake";
  return Until([&] { return Hands::CanRead(rest); }) ? "read" : Hands::Texts();  // see WORDS
}
[[maybe_unused]] const auto* _home =
    testing::AddGlobalTestEnvironment(new GameProcess::Home(&Start, &Do, &LetFramePass));

// ---- The server

// Returns a port that stays free while no server runs there: the system assigns only higher ones automatically.
std::string OwnPort() {
  for (int32_t port = 10'000 + getpid() % 20'000; port < 32'000; ++port) {
    try {
      LoopbackServer({.Port = uint16_t(port)});
      return std::to_string(port);
    } catch (const std::runtime_error&) {}  // the port is taken
  }
  throw Engine::Error("There is no free port.");
}

class ServerProcess {
 public:
  explicit ServerProcess(const std::string& port = OwnPort())
      : ServerProcess({BesideProgram("server"), "--port", port}) {
    std::string words;
    for (char letter; read(_output, &letter, 1) == 1 && letter != '\n';) words += letter;
    const size_t start = words.find("http://");
    if (start != std::string::npos) Address = words.substr(start, words.find(". ") - start);
  }
  explicit ServerProcess(std::vector<std::string> command) {
    int ends[2];
    if (pipe(ends)) throw Engine::Error("Can't create a pipe.");
    _process = fork();
    if (_process < 0) throw Engine::Error("No server can be started.");  // otherwise `End` would end all processes
    if (_process == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      dup2(ends[1], 1);
      std::vector<char*> words;
      for (std::string& word : command) words.push_back(word.data());
      words.push_back(nullptr);
      execvp(words[0], words.data());
      _exit(3);
    }
    close(ends[1]);
    _output = ends[0];
  }
  ~ServerProcess() {
    End(SIGKILL);
    close(_output);
  }
  int End(int signal) {  // returns the exit status
    int status = 0;
    if (_process) kill(_process, signal), waitpid(std::exchange(_process, 0), &status, 0);
    return status;
  }
  std::string Address;  // "": it hasn't started

 private:
  pid_t _process = 0;
  int _output = -1;
};

// Runs the code from the document unchanged, except for the two addresses.
TEST(ClientsTest, TheServerFromTheDocumentationCanRunTheGame) {
  const ServerProcess lender;
  std::string code = Engine::Files::ReadText("protocol/README.md");
  code.erase(0, code.find("```python\n") + 10);
  code.erase(code.find("\n```"));
  const std::string port = OwnPort();
  const auto replace = [&code](std::string_view old, const std::string& other) {
    ASSERT_NE(code.find(old), std::string::npos) << old;
    code.replace(code.find(old), old.size(), other);
  };
  replace("http://localhost:8080", lender.Address);
  replace("8090", port);

  const ServerProcess server({"python3", "-c", code});
  const TestFolder folder;
  GameProcess ann(folder.Path, "http://127.0.0.1:" + port);
  EXPECT_EQ(ann.Do("home"), "home");
}

TEST(ClientsTest, EachServerHasItsOwnStoredAccount) {
  const TestFolder folder;
  std::vector<std::string> found;
  for (const std::string server : {"http://10.0.0.1:18080", "http://10.0.0.11:8080", "http://10.0.0.1:18080/"}) {
    const ShippedGame game({.Player = folder.Path, .Server = server, .IsHeadless = true});
    found.push_back(PlayerPrefsPersistenceService::GetString(EPersistentDataKey::AccessToken));
    PlayerPrefsPersistenceService::SetString(EPersistentDataKey::AccessToken, server);
  }
  EXPECT_EQ(found, (std::vector<std::string>{"", "", "http://10.0.0.1:18080"}));
}

// Ann and Ben, who play on the same server.
struct TwoClientsTest : testing::Test {
  const TestFolder AnnsFolder, BensFolder;
  std::optional<ServerProcess> Server{std::in_place};
  const std::string Address = Server->Address;
  GameProcess Ann{AnnsFolder.Path, Address}, Ben{BensFolder.Path, Address};

  std::string Both(const std::string& command) {
    Ann.SendCommand(command), Ben.SendCommand(command);
    return Ann.Receive() + " " + Ben.Receive();
  }
  void RestartServer() {
    Server.emplace(Address.substr(Address.rfind(':') + 1));
    ASSERT_EQ(Server->Address, Address);
  }
};

TEST_F(TwoClientsTest, DataLostByTheServerIsUpdatedWithinAMinute) {
  ASSERT_EQ(Both("home"), "home home");
  ASSERT_EQ(Both("join Foxes"), "joined joined");
  ASSERT_EQ(Both("buy"), "done done");
  ASSERT_EQ(Both("believe 30 wood, alliance 'Foxes'"), "so it is so it is");
  Server->End(SIGKILL);
  RestartServer();
  EXPECT_EQ(Both("believe 20 wood, alliance ''"), "so it is so it is");
}

TEST_F(TwoClientsTest, TwoPlayersCanContinueAfterAServerRestart) {
  ASSERT_EQ(Both("home"), "home home");
  ASSERT_EQ(Both("join Foxes"), "joined joined");
  EXPECT_EQ(Ann.Do("say Hello, Ben!"), "said");
  EXPECT_EQ(Ben.Do("hear Hello, Ben!"), "heard");

  EXPECT_EQ(Both("goods"), "20 wood, bought 0; 20 wood, bought 0;");
  EXPECT_EQ(Ann.Do("buy"), "done");
  EXPECT_EQ(Both("goods"), "30 wood, bought 1; 20 wood, bought 0;");

  Server->End(SIGKILL);
  Both("ask");
  EXPECT_EQ(Both("see The connection was lost."), "read read");
  RestartServer();
  EXPECT_EQ(Both("home"), "home home");
  EXPECT_EQ(Both("goods"), "20 wood, bought 0; 20 wood, bought 0;") << "the restarted server has no data about them";
  EXPECT_EQ(Server->End(SIGINT), 0);
}

// The restarted server has new data, in which nobody has founded or joined an alliance.
TEST(ClientsTest, TheGameAcceptsDataOfAnUnnoticedServerRestart) {
  const TestFolder folder;
  std::optional<ServerProcess> server(std::in_place);
  const std::string address = server->Address;
  GameProcess ann(folder.Path, address);
  ASSERT_EQ(ann.Do("home"), "home");
  ASSERT_EQ(ann.Do("join Foxes"), "joined");
  ann.SendCommand("doze");
  server.reset();
  server.emplace(address.substr(address.rfind(':') + 1));
  EXPECT_EQ(ann.Receive(), "awake");
  EXPECT_EQ(ann.Do("alliance"), "alone");
}

}  // namespace
}  // namespace Quib
