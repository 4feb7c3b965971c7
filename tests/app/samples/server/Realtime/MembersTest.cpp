// Two players in one realtime channel.
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Realtime/Pusher.h"
#include "source/Game/Realtime/PusherEventDispatcher.h"
#include "tests/support/Member.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

PlayedGame _game;
std::optional<Belvox::Pusher> _line;
std::string _received = "silence";
const std::string _owls = "presence-owls";

void Start(const std::string& folder, const std::string& server) {
  _game.Start(folder, server);
  if (!_game.GoHome()) throw Engine::Error("not home");
  static Belvox::PusherEventDispatcher dispatcher;
  const std::string door = QuibServiceConfiguration::Instance().APIEndpoint + "/pusher/auth";
  _line.emplace(Belvox::PusherSettings{.AppKey = "sample", .HttpAuthUrl = door}, dispatcher);
  _line->Connect();
}

std::string Do(const std::string& command) {
  const std::string word = command.substr(0, command.find(' ')), rest = command.substr(command.find(' ') + 1);
  if (word == "join") {
    _game.WaitInRealTime([] { return _line->State() == Belvox::ConnectionState::Connected; });
    auto channel = _line->Subscribe(_owls, AccountSystem::Instance().Owner(), {});
    channel->Bind("client-say", [](const std::string& data) { _received = data; }, "member", 1);
    return _game.WaitInRealTime([&] { return channel->IsSubscribed; }) ? "in" : "alone";
  }
  if (word == "say") {
    _line->Trigger(_owls, "client-say", rest);
    return "said";
  }
  if (word == "listen") _game.WaitInRealTime([] { return _received != "silence"; });
  return word == "listen" ? _received : AccountSystem::Instance().Name();
}
[[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));

TEST(MembersTest, TwoMembersReceiveEachOthersMessages) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben");
  EXPECT_EQ(ann.Do("who"), "ann");
  EXPECT_EQ(ben.Do("who"), "ben");
  EXPECT_EQ(ann.Do("join"), "in");
  EXPECT_EQ(ben.Do("join"), "in");
  ann.Do(R"(say {"text":"hello"})");
  EXPECT_EQ(ben.Do("listen"), R"({"text":"hello","user_id":"ann"})");
  ann.Kill();
  EXPECT_EQ(ann.Do("who"), "gone");
}

}  // namespace
}  // namespace Quib
