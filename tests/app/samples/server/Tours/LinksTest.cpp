// A link may name any screen, from home. Whatever it names: the player sees that screen, or stays at home.
#include "source/Game/Links/DeepLinkManager.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using LinksTest = PlayedModes;

static std::vector<std::string> StatesBesideHome() {
  auto states = Morvent::UIManager::Instance().CurrentStates();
  std::erase_if(states, [](const std::string& state) { return state == "HOME" || state == "LOADING_ZIPPLET"; });
  return states;
}

TEST_F(LinksTest, EachStateIsSeenOrNotEnteredAndLeadsHome) {
  constexpr int32_t firstOfDevelopers = 30;
  const auto states = Morvent::UIManager::Instance().PossibleStateMap;
  for (const auto& [state, layer] : states) {
    if (layer >= firstOfDevelopers) continue;
    SCOPED_TRACE(state);
    DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=" + state);
    Wait(2);
    const auto open = StatesBesideHome();
    EXPECT_TRUE(open.empty() ? IsHome() : std::ranges::any_of(open, &LinksTest::Sees)) << Texts();
    for (int32_t key = 0; key < 5 && !StatesBesideHome().empty(); ++key) {
      PressBackKey();
      Wait(1);
    }
    if (StatesBesideHome().empty()) continue;
    EXPECT_TRUE(GoHome() && StatesBesideHome().empty()) << Texts();  // questions that must be answered are answered
    Start();
    ASSERT_TRUE(GoHome()) << Texts();
  }
}

}  // namespace
}  // namespace Quib
