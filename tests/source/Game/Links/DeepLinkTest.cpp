#include <gtest/gtest.h>

#include "engine/device/Bridge.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Morvent::UIManager;

TEST(DeepLinkUrlTest, ALinkIsSplitIntoItsParts) {
  using Parts = std::vector<std::string>;
  using Query = std::map<std::string, std::string>;
  struct Case {
    std::string Link, Host;
    Parts Path;
    Query Values;
    std::string Fragment = {};
  };
  const Case cases[] = {
      {"fablorn://store//gems/?identifier=x&y=2#top", "store", {"gems"}, {{"identifier", "x"}, {"y", "2"}}, "top"},
      {"https://link.example/?deep=1", "", {}, {}},
      {"fablorn://", "", {}, {}},
      {"fablorn://a?b=1&", "a", {}, {}},  // one mistake invalidates all values
      {"fablorn://a?=1", "a", {}, {}},
      {"fablorn://a?b='c&d=e';f=g=h", "a", {}, {{"b", "'c&d=e'"}, {"f", "gh"}}},
      {"fablorn://a?b='c", "a", {}, {}},
      {"fablorn://a?flag", "a", {}, {{"flag", ""}}},
  };
  for (const Case& each : cases) {
    EXPECT_EQ(DeepLinkUrl::Parse(each.Link), (DeepLinkUrl{each.Link, each.Host, each.Path, each.Values, each.Fragment}))
        << each.Link;
  }
}

struct DeepLinkTest : testing::Test, TestScene {
  DeepLinkManager* Links = nullptr;
  DeepLinkTest() {
    Load("");
    const std::pair<const char*, int32_t> states[] = {{"HOME", 0},
                                                      {"DAILY_GOALS", 0},
                                                      {"BANK_MANAGER_POPUP", 1},
                                                      {"HELP", 2},
                                                      {"LEADERBOARDS_PROMOTION", 1},
                                                      {"ERROR", 3},
                                                      {"GAME_SETTINGS", 3},
                                                      {"DEVELOPER", 9},
                                                      {"END_MATCH_ENDURANCE", 0}};
    for (const auto& [state, layer] : states) UIManager::Instance().RegisterState(layer, state);
    UIManager::Instance().ChangeState("HOME");
    Links = &DeepLinkManager::Instance();
  }
  static std::string Shown() {
    std::string names;
    for (const auto& state : UIManager::Instance().CurrentStates()) names += state + " ";
    return names;
  }
  std::string ShownAfter(const std::string& link) {
    Links->OpenUri(link);
    return Shown();
  }
};

TEST_F(DeepLinkTest, TheLastLinkWaitsForTheGameAndInterruptsNoBattle) {
  EXPECT_EQ(ShownAfter("fablorn://bank"), "HOME ");
  Links->Block();  // a game that still loads can't be blocked
  EXPECT_EQ(ShownAfter("fablorn://goals"), "HOME ");
  Links->Initialize();
  EXPECT_EQ(Shown(), "DAILY_GOALS ");
  Links->Block();
  EXPECT_EQ(ShownAfter("fablorn://bank"), "DAILY_GOALS ");
  Links->UnBlock();
  EXPECT_EQ(Shown(), "DAILY_GOALS ");  // the link that came while links were blocked is dropped
  for (const std::string popup : {"ERROR", "LEADERBOARDS_PROMOTION"}) {  // the latter has a reward to claim
    UIManager::Instance().ChangeState(popup);
    EXPECT_EQ(ShownAfter("fablorn://bank"), "DAILY_GOALS " + popup + " ");
    for (const int32_t layer : {1, 3}) UIManager::Instance().DisableLayer(layer);
  }
  UIManager::Instance().ChangeState("END_MATCH_ENDURANCE");
  EXPECT_EQ(ShownAfter("fablorn://bank"), "END_MATCH_ENDURANCE ");
  UIManager::Instance().ChangeState("DAILY_GOALS");
  EXPECT_EQ(ShownAfter("fablorn://BANK\r\n"), "HOME BANK_MANAGER_POPUP ");
  Links->Reset();
  EXPECT_EQ(ShownAfter("fablorn://goals"), "HOME BANK_MANAGER_POPUP ");
}

TEST_F(DeepLinkTest, ALinkShowsItsScreenAndClosesAllOthers) {
  Links->Initialize();
  for (const char* state : {"HELP", "DEVELOPER"}) UIManager::Instance().ChangeState(state);
  EXPECT_EQ(ShownAfter("fablorn://uistate?state=bank_manager_popup&context=here"),
            "HOME BANK_MANAGER_POPUP DEVELOPER ");
  EXPECT_EQ(UIManagerUtils::GetContextForState("BANK_MANAGER_POPUP").ToText(), "here");
  EXPECT_EQ(ShownAfter("fablorn://nowhere"), "HOME BANK_MANAGER_POPUP DEVELOPER ");
  EXPECT_EQ(ShownAfter("fablorn://settings/accounts"), "HOME GAME_SETTINGS DEVELOPER ");
}

TEST_F(DeepLinkTest, WebAddressesOpenInTheBrowser) {
  Links->Initialize();
  Links->OpenUri("https://game.example/news");
  Links->OpenUri("fablorn://external/https://game.example/help?page=2");
  const auto calls = Engine::Bridge::Calls("App.OpenAddress");
  ASSERT_EQ(calls.size(), 2u);
  EXPECT_EQ(calls[0].Arguments[0].ToText(), "https://game.example/news");
  EXPECT_EQ(calls[1].Arguments[0].ToText(), "https://game.example/help?page=2");
}

}  // namespace
}  // namespace Quib
