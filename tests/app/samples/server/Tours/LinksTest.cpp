// A link may refer to any screen. The player must see that screen, or stay at home.
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using LinksTest = PlayedModes;

static std::vector<std::string> StatesBesideHome() {
  auto states = Morvent::UIManager::Instance().CurrentStates();
  std::erase_if(states, [](const std::string& state) { return state == "HOME" || state == "LOADING_ZIPPLET"; });
  return states;
}

TEST_F(LinksTest, ALinkToAnyStateOpensItOrStaysAtHome) {
  constexpr int32_t firstOfDevelopers = 30;
  const auto states = Morvent::UIManager::Instance().PossibleStateMap;
  for (const auto& [state, layer] : states) {
    if (layer >= firstOfDevelopers) continue;
    for (const char* context : {"", "&context=here"}) {  // most states need another context than a text
      SCOPED_TRACE(state + context);
      DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=" + state + context);
      Wait(2);
      const auto open = StatesBesideHome();
      EXPECT_TRUE(open.empty() ? IsHome() : std::ranges::any_of(open, &LinksTest::CanSee)) << Texts();
      for (int32_t key = 0; key < 5 && !StatesBesideHome().empty(); ++key) {
        PressBackKey();
        Wait(1);
      }
      if (StatesBesideHome().empty()) continue;
      EXPECT_TRUE(GoHome() && StatesBesideHome().empty()) << Texts();  // also answers questions that must be answered
      Start();
      ASSERT_TRUE(GoHome()) << Texts();
    }
  }
}

// ---- Events

struct EventLinksTest : PlayedModes {
  void SetUp() override {
    PlayedModes::SetUp();
    The<AllianceFacade>()->JoinAlliance("Green Star", {}, {});
    ASSERT_TRUE(App->FramesUntil([] {
      return The<AllianceFacade>()->IsPlayerInAlliance() && The<ZaphEventFacade>()->GetEventById("zaph_crew") &&
             The<EnduranceTowerFacade>()->GetMainEnduranceTowerEvent();
    }));
    ASSERT_TRUE(GoHome());
  }
  void Follow(const std::string& link) {
    DeepLinkManager::Instance().OpenInternalLink("fablorn://" + link);
    WaitForResponses();
    Wait(1);
  }
};

TEST_F(EventLinksTest, ALinkToAnEventClosesPopups) {
  const std::pair<const char*, const char*> links[] = {{"gamemodes/campaign?name=campaign_north", "CHAPTERS"},
                                                       {"zaphrnd", "ZAPH_EVENT_HUB"},
                                                       {"zaphrnd?eventid=zaph_crew", "ZAPH_EVENT"}};
  for (const auto& [link, page] : links) {
    for (const char* popup : {"BANK_MANAGER_POPUP", "GENERIC_INFO_POPUP_BANK_CRATE"}) {
      Morvent::UIManager::Instance().ChangeState(popup);
    }
    Follow(link);
    EXPECT_EQ(StatesBesideHome(), std::vector<std::string>{page}) << link << Texts();
  }
}

TEST_F(EventLinksTest, ALinkToAnUnknownTowerOpensTheLastOne) {
  Server.AdvanceTime(Hour / 2);  // the remaining time must be the same on both visits
  The<EnduranceTowerFacade>()->RequestRefreshEvaluate();
  WaitForResponses();
  Follow("endurance-tower?event_id=climb_2");
  Tap("OK");  // closes the popup with the initial contents of the stash
  Wait(1);
  const std::string tower = Texts();
  ASSERT_TRUE(GoHome());
  Follow("uistate?state=ENDURANCE_TOWER&context=here");
  EXPECT_EQ(Texts(), tower);
}

TEST_F(EventLinksTest, ALinkToAnEndedEventOpensARunningOne) {
  Server.AdvanceTime(4 * Day);
  The<EnduranceTowerFacade>()->RequestRefreshEvaluate();
  WaitForResponses();
  Follow("endurance-tower?event_id=climb_2");
  EXPECT_TRUE(CanSee("ENDURANCE_TOWER") && CanRead("The lighthouse")) << Texts();
  Server.AdvanceTime(5 * Day);
  The<EnduranceTowerFacade>()->RequestRefreshEvaluate();
  The<ZaphEventFacade>()->ForceUpdateZaphEvents();
  WaitForResponses();
  for (const auto& [link, list] : {std::pair("endurance-tower?event_id=climb_2", "ENDURANCE_TOWER_HUB"),
                                   {"zaphrnd?eventid=zaph_crew", "ZAPH_EVENT_HUB"},
                                   {"zaphrnd?eventid=nobody", "ZAPH_EVENT_HUB"}}) {
    ASSERT_TRUE(GoHome());
    Follow(link);
    EXPECT_TRUE(CanSee(list)) << link << Texts();
  }
}

}  // namespace
}  // namespace Quib
