// Whatever changes while the player only opens screens: no outdated screen stays open, no countdown stops, and no
// button fails permanently.
#include "framework/UI/UIManager.h"
#include "tests/app/samples/server/Changing/Changing.h"

namespace Quib {
namespace {

void OpenCalendars(ChangingGame& game) {
  game.Perform("/calendars open");
  game.BeginAt(game.Server.Time());
}

// A row opens the screens and popups of a feature, and each of them is a moment.
const Action _walks[] = {
    {"alliance", "/house Alliance", "ALLIANCE CRATE > Info > Back > Members > Ravi > Back > Roles > Back > Manage"},
    {"no alliance", "/alliance kick > /give gold 1 > OK > /house Alliance", "ALLIANCE > Flag > Back > Search > Create"},
    {"a new alliance",
     "/alliance kick > /give gold 1 > OK > /house Alliance > ALLIANCE > Create > =Night Owls > OnRequest > "
     "CreateButton > Go to alliance > Members",
     "Requests > Back > Manage > Edit"},
    {"other alliances", "", "Alliances > [GS] Green Star"},
    {"settings", "", "Settings > Accounts > Connect > Back > Delete account"},
    {"profile", "", "Portrait > EditTitle > Close > EditName"},
    {"arena", "/raise 30 5 3 0 chief judge sage wall ember ogre storm drum mend > /house Arena",
     "ARENA > Info > Back > Join > Slot1 > Back > Back > Go > BATTLE"},
    {"a tournament", "/house Arena > ARENA", "Requirements"},
    {"banks", "/house Bank", "BANKS > Place > Close > OpenNow > No > PutHere > Slot1"},
    {"defence log", "/house Bank > BANKS", "Defence log"},
    {"boosts", "/house StatBoost", "ARENA BOOSTS > What they do > Global > Who > Boost > Buy"},
    {"war boosts", "/house StatBoost", "WAR BOOSTS"},
    {"adventures", "", "BATTLE > 1M/72 > Back > THE NORTH > THE PEAKS > Switch > OK > Battle > Slot1"},
    {"challenges", "/house DailyChallenges", "CHALLENGES > About > Back > REGATTA > Battle > Teams"},
    {"teams", "", "Heroes > Teams > My teams > New team > Slot1"},
    {"a hero", "", "Heroes > Chief > Info > Back > Featured > Back > Rank > Back > Skills > Sabre > Back > Evolve"},
    {"gadgets", "Heroes > Chief > Gadgets", "Slot1 > Show all > ListedGadget > Level up > Back > Recycle"},
    {"mail", "", "Letter > A crate for you > Present > Back > A gift"},
    {"goals", "", "Goals > Achievements > Events"},
    {"battle pass", "", "Battle pass > Unlock"},
    {"a race", "", "Leagues > How to earn points"},
    {"a cup", "Leagues", "Alliance cup > How to earn points > Members > Milestones"},
    {"expedition", "", "Expedition > Slot1"},
    {"raids", "/house Battle", "RAIDS > Info > Back > AboutStars > Back > Which crates? > Back > Raid"},
    {"wheel", "/house Wheel", "WHEEL > Info"},
    {"shop", "/house Store", "SHOP > More > Close > Offers > 900 > Close > Gold > Promotions > Tickets"},
    {"towers", "/house EventCampaign",
     "THE GREAT SNOWBALL FIGHT > THE LIGHTHOUSE > THE BELFRY > OK > Info > Back > Battle"},
    {"bosses", "/house ZaphEvent", "BOSSES > The ogre's crew > About > Alliance > Back > Achievements > OK > Battle"},
    {"war", "/house AllianceWars", "ALLIANCE WARS > Ready to fight > Close > Rules"},
    {"war map", "/war begin > /give gold 1 > /house AllianceWars",
     "ALLIANCE WARS > Score > Close > Chat > Back > Store > Raise"},
    {"search", "", "Heroes > Find"},
    {"calendar", "", "Letter > Daily gifts", {}, {}, Times::Once, &OpenCalendars},
};

const std::vector<std::string> _found = {
    "arena, the phone sleeps for weeks, at Go",
    "a tournament, the phone sleeps for weeks",
    "a tournament, an event is extended",
    "towers, an event is extended",
    "war map, nothing, at Raise",
    "a cup, the player is removed from the alliance, at Members",
};

bool LeadsBack(const std::string& tap) { return tap == "Back" || tap == "Close" || tap == "OK" || tap == "No"; }

std::vector<std::string> MomentsOf(const Action& walk) {
  std::vector<std::string> moments;
  for (const std::string& tap : StepsOf(walk.Taps)) {
    if (!LeadsBack(tap)) moments.push_back("at " + tap);
  }
  return moments;
}

struct ScreenGame : ChangingGame {
  using ChangingGame::ChangingGame;

  void Play(const Column& column, const std::string& moment) {
    ASSERT_NO_FATAL_FAILURE(Begin(column));
    for (const std::string& tap : StepsOf(Action.Taps)) {
      ASSERT_EQ(Perform(tap), "");
      if (moment == "at " + tap) break;
    }
    column.Happen(*this);
    if (const auto inventory = Locator().Resolve<InventoryFacade>(true)) inventory->UpdatePlayerModels({});
    WaitForResponses();  // the game has received the changes made by others
    Wait(1);
    ExpectTimeGoesOn();
    if (!IsHome()) TryButtons();
    // The wheel can't be left while it turns.
    for (int32_t i = 0; i < 30 && !Shows("HOME"); ++i) CanTap("OK") ? Tap("OK") : PressBackKey(), Wait();
    EXPECT_TRUE(Shows("HOME")) << "the back key never leads home: " << Texts();
    ExpectAllIsWell(0, 0);
  }

  // Taps each button once, and again if it was refused.
  void TryButtons() {
    constexpr int32_t maximum = 15;
    const auto states = [] { return Morvent::UIManager::Instance().CurrentStates(); };
    const auto page = states();
    std::set<std::string> tried = {"Home", "HomeIcon", "Back", "Close", "Energy", "Gold", "Gems"};
    RemoveTapGuard();
    for (int32_t count = 0; count < maximum && states() == page; ++count) {
      const auto buttons = Kestrix::Pandrel::TargetFinder::Buttons();
      const auto next = std::ranges::find_if(
          buttons, [&](const auto& button) { return tried.insert(button.TargetObject->Name).second; });
      if (next == buttons.end()) return;
      const std::string name = next->TargetObject->Name;
      const size_t reportCount = _reportedErrors.size();
      TapAt(next->Place);
      Wait(0.3f);
      if (_reportedErrors.size() > reportCount) tried.erase(name);
      for (int32_t back = 0; back < 5 && states() != page; ++back) {
        CanTap("Continue") ? Tap("Continue") : PressBackKey();
        Wait();
      }
    }
  }
};

struct ScreensTest : testing::TestWithParam<Action> {};

TEST_P(ScreensTest, NoScreenGetsStuckDespiteChanges) {
  const Action& walk = GetParam();
  PlayCells(walk, MomentsOf(walk), _found,
            [&](const Column& column, const std::string& moment) { ScreenGame(walk).Play(column, moment); });
}
INSTANTIATE_TEST_SUITE_P(, ScreensTest, testing::ValuesIn(_walks), &TestNameOf);

}  // namespace
}  // namespace Quib
