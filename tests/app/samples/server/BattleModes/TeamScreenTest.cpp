// All modes use the same screen for the selection of attackers. Each must show its own data there, and nothing of the
// previous one.
#include <ranges>
#include <regex>

#include "source/Features/Teams/Selection/SetAttackersViewModel.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/BattleModes/ModeTable.h"

namespace Quib {
namespace {

struct TeamScreenTest : PlayedModes {
  void Open(const std::string& mode) {
    const auto teams = The<TeamSelectionFacade>();
    const auto earlier = teams->CurrentContext();
    ModePlayer::Begin(mode);
    ASSERT_TRUE(App->FramesUntil([&] { return teams->CurrentContext() != earlier; }));
    ModePlayer::GiveUp();  // doesn't start the battle
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
    teams->RemoveAllCharacters(true);
    Wait(1);
  }
  // Returns all texts and pictures, except for the remaining time.
  static std::string Look() {
    std::string seen;
    const auto& screen = Engine::Scenes::FindAll<SetAttackersViewModel>().at(0)->Owner();
    for (const Engine::Graphic* graphic : screen.FindAllBelow<Engine::Graphic>()) {
      if (!graphic->IsEnabled()) continue;
      const auto* label = dynamic_cast<const Engine::Label*>(graphic);
      const auto picture = graphic->MainTexture();
      seen += graphic->Owner().Name + "=" + (label ? label->PlainText() : picture ? picture->Name : "") + "\n";
    }
    static const std::regex time("([0-9]+[dhms] ?)+");
    return std::regex_replace(seen, time, "TIME");
  }
  // Returns the popup that a tap opens; "": none.
  std::string Opens(const char* target) {
    if (!CanTap(target)) return "no button";
    Tap(target);
    Wait(1);
    const std::string popup = UIManagerUtils::GetActiveStateOnLayer(1);
    if (!popup.empty()) Morvent::UIManager::Instance().DisableLayer(1);
    Wait(1);
    return popup;
  }
};

TEST_F(TeamScreenTest, EachModeShowsItsOwnDataAndNothingOfTheLastOne) {
  for (const PlayedMode& mode : FoughtModes) mode.Prepare(*this);
  std::map<std::string, std::string> looks;
  for (const PlayedMode& mode : FoughtModes) {
    SCOPED_TRACE(mode.Name);
    ASSERT_NO_FATAL_FAILURE(Open(mode.Name));
    looks[mode.Name] = Look();
    EXPECT_TRUE(CanRead(mode.Title) && CanRead(mode.Opponent)) << Texts();
    EXPECT_EQ(Opens("Opponent"), mode.ByOpponent);
    EXPECT_EQ(Opens("Totem"), mode.ByTotem);
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
  }
  for (const PlayedMode& mode : std::views::reverse(FoughtModes)) {
    SCOPED_TRACE(mode.Name);
    ASSERT_NO_FATAL_FAILURE(Open(mode.Name));
    EXPECT_EQ(Look(), looks[mode.Name]);
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
  }
}

TEST_F(TeamScreenTest, ABattleWithoutARegionDoesNotShowThePreviousOne) {
  ASSERT_NO_FATAL_FAILURE(Open("campaign"));
  EXPECT_TRUE(CanRead("The south")) << Texts();
  Locator().Resolve<BackButtonFacade>()->GoHome();
  ASSERT_TRUE(GoHome());
  The<TeamSelectionFacade>()->OpenAttackScreen(std::make_shared<SetAttackerTeamSelectionContext>());
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  Wait(1);
  EXPECT_FALSE(CanRead("The south")) << Texts();
}

}  // namespace
}  // namespace Quib
