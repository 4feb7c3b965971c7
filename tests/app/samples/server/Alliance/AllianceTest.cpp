// Several players in one alliance, each with their own game.
#include <random>

#include "app/samples/server/Alliances.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "tests/support/Member.h"
#include "tests/support/MemberGame.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

// ---- A member

MemberGame _game;
std::vector<std::string> _chat;  // the messages on this member's screen
// A refresh empties _chat but not this string, so a line that once came in while an equal one was
// on the screen stays on record until the test asks with "twice".
std::string _shownTwice;

using Done = MemberGame::Done;
Engine::Ref<ChatFacade> Chat() { return PlayedGame::Locator().Resolve<ChatFacade>(); }

// Keeps the same "name: text" form that Saved builds, because the tests compare both as plain
// strings.
std::string Line(const ChatMessage& message) { return message.PlayerName + ": " + message.Message; }

// The handlers are added after the game has started, since Chat() resolves the facade from the
// running game. A received message is appended, while a refresh replaces the whole list.
void Start(const std::string& folder, const std::string& server) {
  _game.Start(folder, server);
  Chat()->ChatMessageReceived.Add([](const std::string&, const ChatMessage& message) {
    // The search comes before push_back, otherwise the new line would find itself and count as a
    // duplicate.
    if (std::ranges::find(_chat, Line(message)) != _chat.end()) _shownTwice += Line(message) + "; ";
    _chat.push_back(Line(message));
  });
  Chat()->ChatMessagesRefreshed.Add([](const std::string&, const ChatFacade::Messages& messages) {
    // Clearing comes before the check, so a refresh without messages leaves the screen empty
    // instead of keeping the old lines.
    _chat.clear();
    if (!messages) return;
    for (const ChatMessage& message : *messages) _chat.push_back(Line(message));
  });
}

std::string Channel() { return Chat()->GetChannelName(EChannelCategory::Alliance, _game.Own()->AllianceId); }

// Passes an answer other than "done" on unchanged. Otherwise it subscribes to the new alliance's
// channel and waits until the subscription stands and at least one line is on the screen. "deaf"
// therefore means that the call worked but the chat did not.
std::string Listen(const std::string& response) {
  if (response != "done") return response;
  Chat()->SubscribeToChannel(Channel(), true);
  return _game.Until([] { return Chat()->IsSubscribedToChannel(Channel()) && !_chat.empty(); }) ? "done" : "deaf";
}

std::string Members() {  // the current members at the server
  bool isKnown = false;
  // The players are read after this callback has come, otherwise the list could be the one from
  // before the last change.
  _game.Service<InventoryService>()->RefreshItemByUniqueId({_game.Own()->PlayerItemId},
                                                           [&](const auto&) { isKnown = true; });
  _game.Until([&] { return isKnown; });
  auto players = _game.Own()->Players;
  // Sorts a copy, so the game's own list keeps its order. The comparer has to yield the order that
  // SavedMembers builds by hand, or equal members would give different texts.
  std::ranges::stable_sort(players, AlliancePlayerComparer());
  std::string members;
  for (const auto& player : players) members += player->Name + " " + Engine::EnumName(player->Role()) + "; ";
  return members;
}

// Joins, changes or leaves ("") an alliance through the facade, like the screens.
std::string Go(const std::string& allianceId) {
  const auto alliances = PlayedGame::Locator().Resolve<AllianceFacade>();
  const std::string before = alliances->GetCurrentAllianceId();
  // Also covers "go " without a name for a player who is in no alliance: both ids are empty and
  // there is nothing to leave.
  if (before == allianceId) return "there";
  if (allianceId.empty()) {
    alliances->LeaveDisbandAlliance({});
    // No callback is passed for leaving, so the outcome is read from the facade: a player who is
    // still in the alliance when the waiting ends was refused.
    return _game.Until([&] { return !alliances->IsPlayerInAlliance(); }, 50) ? "done" : "refused";
  }
  return Listen(_game.RunCall([&](Done done, Done failed) {
    before.empty() ? alliances->JoinAlliance(allianceId, done, failed)
                   : alliances->SwitchAlliance(allianceId, done, failed);
  }));
}

// Splits at the first space, so "say hello there" becomes the word "say" and the rest "hello
// there". The rest may be empty, as in "go ", and a word that isn't known here goes on to ByHand.
std::string Do(const std::string& command) {
  const size_t space = command.find(' ');
  const std::string word = command.substr(0, space), rest = space == std::string::npos ? "" : command.substr(space + 1);
  auto service = _game.Service<AllianceServiceOnline>();
  if (word == "create") return Listen(_game.CreateAlliance(rest));
  if (word == "find") {
    std::string found;
    service->DoSearchAlliances(rest, [&](const auto& results) {
      for (const auto& alliance : results) found += alliance.Name + " " + std::to_string(alliance.NumberOfPlayers);
    });
    _game.Until([&] { return !found.empty(); });
    return found;
  }
  if (word == "join") return Listen(_game.Join(rest));
  if (word == "promote") return _game.RunCall([&](Done done, Done failed) { service->Promote(rest, done, failed); });
  if (word == "kick") return _game.RunCall([&](Done done, Done failed) { service->KickAlliance(rest, done, failed); });
  if (word == "leave")
    return _game.RunCall([&](Done done, Done failed) { service->LeaveDisbandAlliance(done, failed); });
  if (word == "go") return Go(rest);
  if (word == "home") {
    // The text is dropped; the call is made for its refresh, so that the id is read after the
    // server's answer.
    Members();
    return PlayedGame::Locator().Resolve<AllianceFacade>()->GetCurrentAllianceId();
  }
  if (word == "members") return Members();
  if (word == "say") {
    if (!_game.Until([] { return Chat()->IsSubscribedToChannel(Channel()); })) return "nobody listens";
    Chat()->SendChatMessage(Channel(), rest);
    usleep(120'000);  // the server refuses messages that are sent faster
    // Holds at the fourth call (4 > 3), which lets the game run a little before the command
    // returns.
    _game.Until([frames = 0]() mutable { return ++frames > 3; });
    return "said";
  }
  if (word == "read") {  // waits for this many lines, and until an interrupted subscription has been restored
    _game.Until([&, frames = 0]() mutable {
      const bool isThere = Chat()->IsSubscribedToChannel(Channel()) && _chat.size() >= std::stoul(rest);
      // The condition must hold in six checks in a row, and one miss sets the count back to 0. For
      // "read 42" a chat that has 42 lines for a moment and then loses its subscription starts
      // counting again.
      return (frames = isThere ? frames + 1 : 0) > 5;
    });
    std::string lines;
    for (const std::string& line : _chat) lines += line + "; ";
    return lines;
  }
  return word == "twice" ? _shownTwice : _game.ByHand(word, rest);
}
// The initialisation of this variable registers the environment before main runs the tests.
// GoogleTest takes ownership of the object, so nothing here deletes it.
[[maybe_unused]] const auto* _member = testing::AddGlobalTestEnvironment(new Member::Home(&Start, &Do));

// ---- The server's data

std::pair<std::string, size_t> Saved(Samples::SampleServer& server, const std::string& allianceId) {
  // Merges both kinds of messages by time. Lines with equal times keep the order of insertion, so
  // players' messages come before notices of the same moment.
  std::multimap<int64_t, std::string> lines;
  auto world = server.World();
  const auto& said = world->Of<Samples::ChatHistories>().ByChannel[Samples::ChannelOf(allianceId)].History;
  for (const auto& message : said.ChannelMessages)
    lines.emplace(message.Timestamp, message.PlayerName + ": " + message.Message);
  for (const auto& message : said.SystemMessages) {
    // A notice has no sender here: its first parameter stands in the name's place and the key in
    // the text's, so each notice needs at least one parameter.
    lines.emplace(message.Timestamp, message.Parameters[0] + ": " + message.LocalizationKey);
  }
  std::string text;
  for (const auto& [time, line] : lines) text += line + "; ";
  return {text, lines.size()};
}

TEST(AllianceTest, TwoMembersCanChatDespiteConnectionErrors) {
  Samples::SampleServer server;
  Member ann(server, "ann"), ben(server, "ben");
  EXPECT_EQ(ann.Do("create Owls"), "done");
  EXPECT_EQ(ben.Do("find Ow"), "Owls 1");
  EXPECT_EQ(ben.Do("join Owls"), "done");

  server.Channel.SetFaults({.Lost = 5, .Doubled = 7, .Held = 3});
  // Ben says the 13 multiples of three and Ann the other 27. Both cuts, after 15 and 30, directly
  // follow a message of Ben's.
  for (int32_t i = 1; i <= 40; ++i) {
    (i % 3 == 0 ? ben : ann).Do("say " + std::to_string(i));
    if (i == 15 || i == 30) server.Channel.Cut();
  }
  server.Channel.SetFaults({});
  // One more cut after the faults have ended makes both games show what they have after a
  // reconnection.
  server.Channel.Cut();
  // The answers are dropped; the command just keeps both games running until the history is
  // complete. 42 is the 40 numbered messages plus two further lines.
  for (int32_t i = 0; i < 200 && Saved(server, "Owls").second < 42; ++i) ann.Do("members"), ben.Do("members");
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

std::string SavedMembers(Samples::SampleServer& server, const std::string& allianceId) {
  std::string members;
  auto world = server.World();
  // The order of this list is the order of the output, not that of the numbers: 4 comes second.
  // Within a role the set sorts by name, so two members with role 2 appear as "ben Member; cat
  // Member; ".
  for (const auto& [role, name] : {std::pair(0, "Leader"), {4, "Coleader"}, {1, "Officer"}, {2, "Member"}}) {
    std::set<std::string> all;
    for (const auto& member : world->Of<Samples::Alliances>().ById[allianceId].Facts.Players) {
      if (member.Role == role) all.insert(member.Name);
    }
    for (const std::string& player : all) members += player + " " + name + "; ";
  }
  return members;
}

// Players join, leave and chat at random while errors occur. At the end each game must show the server's state.
TEST(AllianceTest, AfterRandomActionsEachGameMatchesTheServer) {
  ForEachLife(1, 100, [](uint32_t seed) {
    // The same seed repeats the same commands and faults. Plain remainders are used below because
    // the results of the standard distributions differ between libraries.
    std::mt19937 random(seed);
    const auto oneOf = [&](std::initializer_list<const char*> words) {
      return std::string(words.begin()[random() % words.size()]);
    };
    Samples::SampleServer server;
    Member ann(server, "ann"), ben(server, "ben"), cat(server, "cat");
    const std::pair<const char*, Member*> members[] = {{"ann", &ann}, {"ben", &ben}, {"cat", &cat}};
    ann.Do("create Owls"), cat.Do("create Bears"), ben.Do("go Owls");
    std::string story;
    for (int32_t step = 0; step < 20; ++step) {
      const auto& [name, member] = members[random() % 3];
      // "go " ends with a space, so its id is empty and the player leaves. Ann is neither promoted
      // nor kicked by these commands.
      const std::string command = oneOf({"say hello", "say hi", "say yes", "go Owls", "go Bears", "go ", "promote ben",
                                         "promote cat", "kick ben", "kick cat"});
      // Nothing in the loop takes these faults back, so once set they last until the steps are
      // over. Cuts and failing requests are drawn separately for each step.
      if (random() % 3 == 0) server.Channel.SetFaults({.Lost = 3, .Doubled = 4, .Held = 2});
      if (random() % 4 == 0) server.Channel.Cut();
      if (random() % 4 == 0)
        server.InjectFault("/alliance/", oneOf({"a", "b"}) == "a" ? Samples::Fault::Broken : Samples::Fault::Fails);
      // Every command is kept with its answer, so a failed comparison prints the whole course of
      // events.
      story += std::string(name) + " " + command + ": " + member->Do(command) + "; ";
    }
    // The comparisons below need working requests and a working channel, so the faults end first.
    server.ClearFaults();
    server.Channel.SetFaults({});
    server.Channel.Cut();
    for (const auto& [name, member] : members) {
      // The server's own record decides what each game has to show. Without an alliance there are
      // no members or messages to compare.
      const std::string alliance = server.World()->Players.at(name).Of<Samples::Membership>().AllianceId;
      EXPECT_EQ(member->Do("home"), alliance) << story;
      if (alliance.empty()) continue;
      EXPECT_EQ(member->Do("members"), SavedMembers(server, alliance)) << story;
      const auto [saved, count] = Saved(server, alliance);
      // The server's count tells the member how many lines to wait for; the texts must then agree
      // in content and order.
      EXPECT_EQ(member->Do("read " + std::to_string(count)), saved) << story;
    }
  });
}

}  // namespace
}  // namespace Quib
