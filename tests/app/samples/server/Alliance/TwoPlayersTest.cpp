// Two players of one alliance, each with their own game. One out of three responses is refused, late or lost.
#include <random>

#include "app/samples/server/Alliances.h"
#include "tests/support/Member.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Samples::Fault;

class TwoPlayers {
 public:
  explicit TwoPlayers(uint32_t seed) : _random(seed) {}

  // Repeats these taps until `isDone` returns true, or gives up after several attempts.
  bool Do(Member& player, const std::vector<std::string>& taps, const std::function<bool()>& isDone) {
    for (int32_t attempt = 0; attempt < 8 && !isDone(); ++attempt) {
      for (const std::string& tap : taps) {
        if (_random() % 3 == 0) Disturb();
        if (!Note(player.Do(tap), tap)) break;
        Settle(player);
        if (isDone()) return true;
      }
    }
    return isDone();
  }
  // Expects that these players' screens list the same members as the server.
  void ExpectMembers(const std::vector<Member*>& players) {
    for (Member* player : players) {
      EXPECT_EQ(player->Do("rest"), "free") << Story;
      EXPECT_EQ(player->Do("rows " + Saved()), Saved()) << Story;
    }
  }
  // Ends what Disturb has begun, waits until the screen is free, and closes each message.
  void Settle(Member& player) {
    Server.DelayResponses("/alliance/", 0);
    EXPECT_EQ(player.Do("rest"), "free") << Story;
    Server.ClearFaults();
    for (const char* button : {"OK", "Retry"}) {
      if (player.Do(std::string("can ") + button) == "yes") player.Do(std::string("tap ") + button), player.Do("rest");
    }
  }
  std::string Saved() {
    std::set<std::string> members;
    const auto alliances = Server.World().Of<Samples::Alliances>();
    const auto owls = alliances->ById.find("Owls");
    if (owls == alliances->ById.end()) return "";
    static const std::map<int32_t, std::string> roles{{0, "Leader"}, {4, "Coleader"}, {1, "Officer"}, {2, "Member"}};
    for (const auto& member : owls->second.Facts.Players)
      members.insert(std::string(member.Name) + " " + roles.at(member.Role));
    std::string text;
    for (const std::string& member : members) text += member + ";";
    return text;
  }
  std::function<bool()> Has(const std::string& members) {
    return [this, members] { return Saved() == members; };
  }

  Samples::SampleServer Server;
  std::string Story;

 private:
  void Disturb() {
    static constexpr Fault faults[] = {Fault::Refused, Fault::Broken};
    const uint32_t kind = _random() % 3;
    Story += kind == 2 ? "(late) " : kind == 1 ? "(lost) " : "(refused) ";
    kind == 2 ? Server.DelayResponses("/alliance/", 500) : Server.InjectFault("/alliance/", faults[kind]);
  }
  bool Note(const std::string& response, const std::string& tap) {
    Story += tap + ": " + response + "; ";
    return !response.starts_with("can't");
  }
  std::mt19937 _random;
};

TEST(TwoPlayersTest, BenIsFoundPromotedAndRemoved) {
  ForEachLife(1, 30, [](uint32_t seed) {
    TwoPlayers two(seed);
    Member ann(two.Server, "ann"), ben(two.Server, "ben");
    // Removes an alliance so that the new one fits into the ranking.
    two.Server.World().Of<Samples::Alliances>()->ById.erase("Green Star");
    ASSERT_TRUE(two.Do(ann, {"open", "tap Create", "type Name Owls", "tap CreateButton"}, two.Has("ann Leader;")))
        << two.Story;
    ann.Do("tap Go to alliance"), ann.Do("rest"), ann.Do("tap Members");
    const std::vector<std::string> routes[] = {{"open", "tap Search", "type Query Owls", "tap Find", "tap Join"},
                                               {"open", "tap World", "tap [OWL] Owls", "tap Join"}};
    ASSERT_TRUE(two.Do(ben, routes[seed % 2], two.Has("ann Leader;ben Member;"))) << two.Story;
    ben.Do("tap Go to alliance"), ben.Do("rest"), ben.Do("tap Members"), ann.Do("open");
    two.ExpectMembers({&ann, &ben});

    ASSERT_TRUE(two.Do(ann, {"tap ben", "tap Promote"}, two.Has("ann Leader;ben Officer;"))) << two.Story;
    ben.Do("open");
    two.ExpectMembers({&ann, &ben});
    ann.Do("tap Chat"), ann.Do("type Words How are you?"), ann.Do("tap Send");
    ben.Do("tap Chat");
    EXPECT_EQ(ben.Do("sees How are you?"), "yes");
    ann.Do("tap Members"), ann.Do("rest");
    ASSERT_TRUE(two.Do(ann, {"tap ben", "tap Demote"}, two.Has("ann Leader;ben Member;"))) << two.Story;
    ASSERT_TRUE(two.Do(ann, {"tap ben", "tap Kick", "tap Kick"}, two.Has("ann Leader;"))) << two.Story;
    two.ExpectMembers({&ann});
    ben.Do("open");
    EXPECT_EQ(ben.Do("sees You were kicked"), "yes");
    EXPECT_EQ(ben.Do("tap OK"), "tapped");
    ben.Do("rest");

    // Ben was removed, so he has to send a request.
    const auto hasRequested = [&two] {
      return !two.Server.World().Of<Samples::Alliances>()->ById.at("Owls").Requests.empty();
    };
    ASSERT_TRUE(two.Do(ben, {"open alliance Owls", "tap Ask to join", "tap Send"}, hasRequested)) << two.Story;
    ASSERT_TRUE(two.Do(ann, {"tap Requests", "tap Refresh", "tap Accept", "tap Welcome!", "tap Close"},
                       two.Has("ann Leader;ben Member;")))
        << two.Story;
    ben.Do("tap Close"), ben.Do("refresh");
    EXPECT_EQ(ben.Do("sees Welcome!"), "yes");
    two.ExpectMembers({&ann});
  });
}

TEST(TwoPlayersTest, AnInvitedPlayerJoinsTheAlliance) {
  TwoPlayers two(3);
  Member ann(two.Server, "ann"), ben(two.Server, "ben");
  ASSERT_TRUE(two.Do(ann, {"open", "tap Create", "type Name Owls", "tap OnRequest", "tap CreateButton"},
                     two.Has("ann Leader;")))
      << two.Story;
  ann.Do("open player ben"), ann.Do("rest");
  EXPECT_EQ(ann.Do("tap Invite"), "tapped");
  ann.Do("rest");
  EXPECT_EQ(ben.Do("open mail"), "opened");
  EXPECT_TRUE(two.Do(ben, {"open alliance Owls", "tap Accept invitation"}, two.Has("ann Leader;ben Member;")))
      << two.Story;
}

}  // namespace
}  // namespace Quib
