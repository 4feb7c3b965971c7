// Players may write markup tags in their names and texts. No screen may apply them.
//   ./test --long WordsTest    # on all screens
#include "app/samples/game/Tours.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/SampleGame.h"
#include "engine/assets/Scenes.h"
#include "engine/ui/Graphic.h"
#include "framework/Frames/EventProxy.h"
#include "sdk/qa/PandrelTest.h"
#include "tests/app/samples/server/Tours/Holes.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

constexpr const char* _tag = "<i=7>";

bool IsWrittenByPlayers(const std::string& field) {
  static const std::set<std::string> fields{"TAllianceInfo.Description",
                                            "TAllianceInfo.Name",
                                            "TAllianceLeaderboardEntry.Name",
                                            "TAlliancePlayer.Name",
                                            "TChannelMessage.Message",
                                            "TChannelMessage.PlayerName",
                                            "TInboxMessageAllianceInviteData.RecruiterName",
                                            "TJoinRequest.Message",
                                            "TJoinRequest.PlayerName",
                                            "TLeaderboardEntryInfo.Name",
                                            "TLeaderboardEventPlayerInformation.PlayerName",
                                            "TMatchmakingEntry.Name",
                                            "TPlayer.PlayerName",
                                            "TPlayerAccountInfo.PlayerName",
                                            "TPlayerAlliance.Description",
                                            "TPlayerAlliance.Name",
                                            "TPlayerCompetitivePlayDefenseLogEntry.AttackerName",
                                            "TPlayerCompetitorInfo.PlayerName",
                                            "TPlayerProfile.Name",
                                            "TPlayerProfileAlliance.Name",
                                            "TPlayerQuickPlayDefenseLogEntry.AttackerName",
                                            "TPlayerScore.Name",
                                            "TPlayerStatsEntry.PlayerName",
                                            "TRaid.Name",
                                            "TRevengeInfoResponse.Name",
                                            "TSearchAlliance.Description",
                                            "TSearchAlliance.Name",
                                            "TSocialProfile.PlayerName",
                                            "TStolenCrateHistory.DefenderName",
                                            "TStolenCrateHistory.Name"};
  return fields.contains(field);
}

struct WordsTest : testing::Test, testing::WithParamInterface<std::string> {
  TestFolder Phone;
  std::optional<Samples::SampleGame> Game;
  std::set<std::string> Tagged;  // texts in which the tag has an effect
  std::set<std::string> Shown;   // the places where the text is shown

  void Begin() {
    UnseenBattle::IsStageSeen = true;
    Game.emplace(Phone.Path, false);
    Game->Server.AlterResponses([](Client::TBase& response) {
      Holes::ForEachText(response, [](const std::string& field, std::string& text) {
        if (!text.empty() && !text.ends_with(_tag) && IsWrittenByPlayers(field)) text += _tag;
      });
    });
  }
  ~WordsTest() override { Game.reset(); }  // while its phone still exists

  static std::string PlaceOf(const Engine::Label& label) {
    std::string place;
    for (const Engine::SceneObject* at = &label.Owner(); at; at = at->Parent().Get()) place = "/" + at->Name + place;
    return place;
  }
  void Read() {
    for (const Engine::Label* label : Engine::Scenes::FindAll<Engine::Label>()) {
      if (label->Text.find(_tag) != std::string::npos) {
        Tagged.insert(PlaceOf(*label) + ": " + label->Text);
      } else if (label->Text.find("<\u200B") != std::string::npos) {
        Shown.insert(PlaceOf(*label));
      }
    }
  }
};

TEST_P(WordsTest, TagsInPlayersTextsHaveNoEffect) {
  const bool isShort = GetParam() == "alliance" || GetParam() == "war";
  if (!isShort && !std::getenv("LONG_RUNS")) return;
  Begin();
  Morvent::EventProxy::OnLateUpdate.AddListener([this, frame = 0]() mutable {
    if (++frame % 10 == 0) Read();
  });
  ScreensSeen seen;
  ASSERT_EQ(PlayTour(FirstStartTour, seen), "");
  PlayTour(GetParam(), seen, true);  // ignores failures, because names that it wants to tap are different here
  EXPECT_EQ(Tagged, std::set<std::string>());
  if (isShort) EXPECT_FALSE(Shown.empty());
}
INSTANTIATE_TEST_SUITE_P(With, WordsTest, testing::ValuesIn(Kestrix::Pandrel::PandrelTest::Names()),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace Quib
