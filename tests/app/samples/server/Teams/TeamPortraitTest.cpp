// The portraits of a team's characters, for the player's own and other teams.
#include "engine/assets/Scenes.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Slots/TeamItemTazoViewModel.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct TeamPortraitTest : StartedGame {
  Engine::Ref<TeamItemTazoViewModel> Portrait;
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Portrait = Engine::SceneObject::Create("portrait").Add<TeamItemTazoViewModel>();
  }
  static std::shared_ptr<CharacterDataInfo> Who(const std::string& id) {
    return Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
  template <class T>
  void Show(std::shared_ptr<T> context) {
    Portrait->SetData(context);
    Portrait->OnShow();
  }
};

TEST_F(TeamPortraitTest, APortraitShowsItsCharacterAndWhatPreventsIt) {
  Show(std::make_shared<TeamTazoCharacterContext>(Who("chief")));
  EXPECT_TRUE(Portrait->Unlocked);
  EXPECT_EQ(Portrait->Level.Value(), 3);
  EXPECT_EQ(Portrait->CharacterGameItem.Value(), Who("chief")->GameItem);
  EXPECT_FALSE(Portrait->HealthBarActive);

  auto restricted = std::make_shared<RestrictedTeamTazoCharacterContext>(Who("chief"));
  restricted->IsBlockedToSelect = true;
  std::string told;
  Morvent::MessageRouter::AddListener<ShowCharacterSelectionTooltipMessage>(
      [&told](const ShowCharacterSelectionTooltipMessage& message) { told = message.CharInfo->GameItemId(); });
  Portrait->OnTazoClicked();
  EXPECT_EQ(told, "");
  Show(restricted);
  EXPECT_FALSE(Portrait->Unlocked);
  Portrait->OnTazoClicked();
  EXPECT_EQ(told, "chief");
}

TEST_F(TeamPortraitTest, ARibbonShowsASingleText) {
  for (const char* id : {"ember", "mend", "frost"}) {
    auto context = std::make_shared<LiveOpsTeamTazoCharacterContext>(Who(id));
    context->ShowRibbon = true;
    Show(context);
    const bool isLegendary = Who(id)->GameItem->Rarity() == ECharacterRarity::Legendary;
    EXPECT_EQ(Portrait->IsLegendary.Value(), isLegendary) << id;
    EXPECT_EQ(Portrait->IsFinalTeam.Value(), !isLegendary && std::string(id) != "frost") << id;
    EXPECT_EQ(Portrait->Unlocked.Value(), Who(id)->Unlocked()) << id;
  }
}

TEST_F(TeamPortraitTest, AnEnemysPortraitShowsItsLowestGadgetLevel) {
  auto context = std::make_shared<DefenderTeamTazoCharacterContext>();
  context->Character = Who("wall");
  context->CharacterAttributeData = std::make_shared<GICharacterAttributeData>(Who("wall")->GameItem);
  Show(context);
  EXPECT_FALSE(Portrait->ShowGadgetSetIcon);
  for (int32_t level : {5, 2, 7}) context->CharacterAttributeData->BattleGadgets.emplace_back().Level = level;
  Show(context);
  EXPECT_TRUE(Portrait->ShowGadgetSetIcon);
  EXPECT_TRUE(Portrait->ShowMinGadgetLevel);
  EXPECT_EQ(Portrait->MinGadgetLevelValue.Value(), 2);
  Show(std::make_shared<TeamTazoCharacterContext>(Who("sage")));
  EXPECT_FALSE(Portrait->ShowGadgetSetIcon);
}

}  // namespace
}  // namespace Quib
