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
  static std::shared_ptr<CharacterDataInfo> CharacterOf(const std::string& id) {
    return Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
  template <class T>
  void Show(std::shared_ptr<T> context) {
    Portrait->SetData(context);
    Portrait->OnShow();
  }
};

TEST_F(TeamPortraitTest, APortraitShowsWhetherItsCharacterIsAvailable) {
  Show(std::make_shared<TeamTazoCharacterContext>(CharacterOf("chief")));
  EXPECT_TRUE(Portrait->Unlocked);
  EXPECT_EQ(Portrait->Level.Value(), 3);
  EXPECT_EQ(Portrait->CharacterGameItem.Value(), CharacterOf("chief")->GameItem);
  EXPECT_FALSE(Portrait->HealthBarActive);

  auto restricted = std::make_shared<RestrictedTeamTazoCharacterContext>(CharacterOf("chief"));
  restricted->IsBlockedToSelect = true;
  std::string reported;
  Morvent::MessageRouter::AddListener<ShowCharacterSelectionTooltipMessage>(
      [&reported](const ShowCharacterSelectionTooltipMessage& message) { reported = message.CharInfo->GameItemId(); });
  Portrait->OnTazoClicked();
  EXPECT_EQ(reported, "");
  Show(restricted);
  EXPECT_FALSE(Portrait->Unlocked);
  Portrait->OnTazoClicked();
  EXPECT_EQ(reported, "chief");
}

TEST_F(TeamPortraitTest, ARibbonShowsASingleText) {
  for (const char* id : {"ember", "mend", "frost"}) {
    auto context = std::make_shared<LiveOpsTeamTazoCharacterContext>(CharacterOf(id));
    context->ShowRibbon = true;
    Show(context);
    const bool isLegendary = CharacterOf(id)->GameItem->Rarity() == ECharacterRarity::Legendary;
    EXPECT_EQ(Portrait->IsLegendary.Value(), isLegendary) << id;
    EXPECT_EQ(Portrait->IsFinalTeam.Value(), !isLegendary && std::string(id) != "frost") << id;
    EXPECT_EQ(Portrait->Unlocked.Value(), CharacterOf(id)->Unlocked()) << id;
  }
}

TEST_F(TeamPortraitTest, AnEnemysPortraitShowsItsLowestGadgetLevel) {
  auto context = std::make_shared<DefenderTeamTazoCharacterContext>();
  context->Character = CharacterOf("wall");
  context->CharacterAttributeData = std::make_shared<GICharacterAttributeData>(CharacterOf("wall")->GameItem);
  Show(context);
  EXPECT_FALSE(Portrait->ShowGadgetSetIcon);
  for (int32_t level : {5, 2, 7}) context->CharacterAttributeData->BattleGadgets.emplace_back().Level = level;
  Show(context);
  EXPECT_TRUE(Portrait->ShowGadgetSetIcon);
  EXPECT_TRUE(Portrait->ShowMinGadgetLevel);
  EXPECT_EQ(Portrait->MinGadgetLevelValue.Value(), 2);
  Show(std::make_shared<TeamTazoCharacterContext>(CharacterOf("sage")));
  EXPECT_FALSE(Portrait->ShowGadgetSetIcon);
}

}  // namespace
}  // namespace Quib
