// The lines that the war's log makes of the server's records.
#include "protocol/war_battles.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "tests/source/Features/AllianceWars/TestWar.h"

namespace Quib {
namespace {

using Kind = EAllianceWarEntryType;

struct WarLogTest : WarTest {
  Client::TAllianceWarLogResponse Response;

  WarLogTest() {
    Place("gate").LocalizationKeysMap["TITLE"] = "the gate";
    Place("keep", {}, "wind").LocalizationKeysMap["TITLE"] = "the keep";
    Node("owls", "gate").DefenderId = "ben";
    for (const auto& [alliance, name] : {std::pair(0, "ann"), std::pair(0, "ben"), std::pair(1, "fox")}) {
      Client::TAlliancePlayer& player = State.WarGroup->Alliances[size_t(alliance)].Players.emplace_back();
      player.Id = name;
      player.Name = Engine::ToUpper(name);
    }
    for (int32_t type = 0; type <= 10; ++type) {
      Client::TAllianceWarAction& action = Response.Actions.emplace_back();
      action.ActionType = type;
      action.LocalizationMap["TITLE"] = std::to_string(type) + " {0}/{1}/{2}";  // an unknown key is shown as it is
    }
    Begin(Phase::Invasion1);
  }
  std::string LineOf(Kind kind, const std::string& owner, int32_t stars = 0, const std::string& player = "ann",
                     const std::string& node = "gate") {
    Client::TWarLog record;
    record.LogType = int32_t(kind);
    record.AllianceId = owner;
    record.PlayerId = player;
    record.OfficerId = kind == Kind::NodeUnlocked || kind == Kind::NodeCleared ? "ben" : "";
    record.NodeId = node;
    record.Stars = stars;
    record.Donation = record.Milestone = 30;
    Response.WarLogs = {record};
    const auto lines = AllianceWarsWarLog::ProcessWarLogMessage(Response, *Facade.Event);
    return lines.empty() ? "nothing" : lines[0]->Message + lines[0]->ActorId + (lines[0]->IsEnemyLog ? "!" : "");
  }
};

TEST_F(WarLogTest, ALogLineNamesThePlayerAndTheNode) {
  struct Case {
    Kind Noted;
    const char *Owner, *Player;
    int32_t Stars;
    const char* Line;
  };
  for (const Case& is : std::initializer_list<Case>{{Kind::NodeUnlocked, "owls", "", 0, "0 BEN/the gate/\nben"},
                                                    {Kind::NodeAssigned, "owls", "ann", 0, "1 ANN/the gate/\nann"},
                                                    {Kind::NodeCleared, "owls", "ann", 0, "2 BEN/ANN/the gate\nben"},
                                                    {Kind::AttackStarted, "foxes", "ann", 0, "3 ANN/the gate/\nann"},
                                                    {Kind::AttackFinished, "foxes", "ann", 2, "4 ANN/the gate/\nann"},
                                                    {Kind::AttackFinished, "foxes", "ann", 0, "nothing"},
                                                    {Kind::AttackFinished, "owls", "fox", 1, "5 FOX/the gate/\nfox!"},
                                                    {Kind::AttackFinished, "owls", "fox", 0, "6 BEN/the gate/\nben"},
                                                    {Kind::NodeExhausted, "owls", "fox", 0, "7 FOX/the gate/\nfox!"},
                                                    {Kind::NodeExhausted, "foxes", "ann", 0, "8 ANN/the gate/\nann"},
                                                    {Kind::PlayerDonation, "owls", "ann", 0, "9 ANN/30/\nann"},
                                                    {Kind::PlayerMilestone, "owls", "stranger", 0, "10 /30/\nstranger"},
                                                    {Kind(8), "owls", "ann", 0, "nothing"}}) {
    EXPECT_EQ(LineOf(is.Noted, is.Owner, is.Stars, is.Player), is.Line) << int32_t(is.Noted);
  }
}

TEST_F(WarLogTest, ANodeWithABuffShowsTheBuffIcon) {
  LineOf(Kind::NodeAssigned, "owls", 0, "ann", "keep");
  const auto lines = AllianceWarsWarLog::ProcessWarLogMessage(Response, *Facade.Event);
  EXPECT_EQ(lines.at(0)->Type, Kind::None);
  EXPECT_TRUE(lines.at(0)->BuffIcon);
  Response.Actions.clear();
  EXPECT_TRUE(AllianceWarsWarLog::ProcessWarLogMessage(Response, *Facade.Event).empty());
}

}  // namespace
}  // namespace Quib
