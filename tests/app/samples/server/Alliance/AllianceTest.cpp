// Players of one alliance, each in a game of his own.
#include "app/samples/server/Alliances.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "tests/support/Member.h"
#include "tests/support/MemberGame.h"

namespace Quib {
namespace {

// ---- A member

MemberGame _game;
std::vector<std::string> _chat;  // as his screen shows it
std::string _shownTwice;

using Done = MemberGame::Done;
Engine::Ref<ChatFacade> Chat() { return PlayedGame::Locator().Resolve<ChatFacade>(); }

std::string Line(const ChatMessage& message) { return message.PlayerName + ": " + message.Message; }

void Start(const std::string& name, const std::string& folder, const std::string& server) {
  _game.Start(name, folder, server);
  Chat()->ChatMessageReceived.Add([](const std::string&, const ChatMessage& message) {
    if (std::ranges::find(_chat, Line(message)) != _chat.end()) _shownTwice += Line(message) + "; ";
    _chat.push_back(Line(message));
  });
  Chat()->ChatMessagesRefreshed.Add([](const std::string&, const ChatFacade::Messages& messages) {
    _chat.clear();
    if (!messages) return;
    for (const ChatMessage& message : *messages) _chat.push_back(Line(message));
  });
}

std::string Channel() { return Chat()->GetChannelName(EChannelCategory::Alliance, _game.Own()->AllianceId); }

std::string Listen(const std::string& answer) {
  if (answer != "done") return answer;
  Chat()->SubscribeToChannel(Channel(), true);
  return _game.Until([] { return Chat()->IsSubscribedToChannel(Channel()) && !_chat.empty(); }) ? "done" : "deaf";
}

std::string Members() {  // as the server has them now
  bool isKnown = false;
  _game.Service<InventoryService>()->RefreshItemByUniqueId({_game.Own()->PlayerItemId},
                                                           [&](const auto&) { isKnown = true; });
  _game.Until([&] { return isKnown; });
  std::string members;
  for (const auto& player : _game.Own()->Players)
    members += player->Name + " " + Engine::EnumName(player->Role()) + "; ";
  return members;
}

std::string Do(const std::string& command) {
  const size_t space = command.find(' ');
  const std::string word = command.substr(0, space), rest = space == std::string::npos ? "" : command.substr(space + 1);
  auto service = _game.Service<AllianceServiceOnline>();
  if (word == "found") return Listen(_game.Found(rest));
  if (word == "find") {
    std::string found;
    service->DoSearchAlliances(rest, [&](const auto& results) {
      for (const auto& one : results) found += one.Name + " " + std::to_string(one.NumberOfPlayers);
    });
    _game.Until([&] { return !found.empty(); });
    return found;
  }
  if (word == "join") return Listen(_game.Join(rest));
  if (word == "promote") return _game.Ask([&](Done done, Done failed) { service->Promote(rest, done, failed); });
  if (word == "kick") return _game.Ask([&](Done done, Done failed) { service->KickAlliance(rest, done, failed); });
  if (word == "leave") return _game.Ask([&](Done done, Done failed) { service->LeaveDisbandAlliance(done, failed); });
  if (word == "members") return Members();
  if (word == "say") {
    if (!_game.Until([] { return Chat()->IsSubscribedToChannel(Channel()); })) return "nobody listens";
    Chat()->SendChatMessage(Channel(), rest);
    _game.Until([frames = 0]() mutable { return ++frames > 3; });
    return "said";
  }
  if (word == "read") {  // waits for so many lines
    _game.Until([&] { return _chat.size() >= std::stoul(rest); });
    std::string lines;
    for (const std::string& line : _chat) lines += line + "; ";
    return lines;
  }
  return word == "twice" ? _shownTwice : "what?";
}
[[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));

// ---- What the server has

std::pair<std::string, size_t> Saved(Samples::SampleServer& server, const std::string& allianceId) {
  std::multimap<int64_t, std::string> lines;
  auto world = server.World();
  const auto& said = world->Of<Samples::ChatHistories>().ByChannel[Samples::ChannelOf(allianceId)].Said;
  for (const auto& one : said.ChannelMessages) lines.emplace(one.Timestamp, one.PlayerName + ": " + one.Message);
  for (const auto& one : said.SystemMessages) {
    lines.emplace(one.Timestamp, one.Parameters[0] + ": " + one.LocalizationKey);
  }
  std::string text;
  for (const auto& [time, line] : lines) text += line + "; ";
  return {text, lines.size()};
}

TEST(AllianceTest, TwoFindEachOtherAndTalkWhateverTheLineDoes) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben");
  EXPECT_EQ(ann.Do("found Owls"), "done");
  EXPECT_EQ(ben.Do("find Ow"), "Owls 1");
  EXPECT_EQ(ben.Do("join Owls"), "done");

  server.Channel.Spoil({.Lost = 5, .Doubled = 7, .Held = 3});
  for (int32_t i = 1; i <= 40; ++i) {
    (i % 3 == 0 ? ben : ann).Do("say " + std::to_string(i));
    if (i == 15 || i == 30) server.Channel.Cut();
  }
  server.Channel.Spoil({});
  server.Channel.Cut();
  const auto [saved, count] = Saved(server, "Owls");
  EXPECT_EQ(count, 42u);
  EXPECT_EQ(ann.Do("read 42"), saved);
  EXPECT_EQ(ben.Do("read 42"), saved);
  EXPECT_EQ(ann.Do("twice") + ben.Do("twice"), "");

  EXPECT_EQ(ann.Do("promote ben"), "done");
  EXPECT_EQ(ben.Do("members"), "ann Leader; ben Officer; ");
  EXPECT_EQ(ben.Do("kick ann"), "refused");
  EXPECT_EQ(ben.Do("leave"), "done");
  EXPECT_EQ(ann.Do("members"), "ann Leader; ");
}

}  // namespace
}  // namespace Quib
