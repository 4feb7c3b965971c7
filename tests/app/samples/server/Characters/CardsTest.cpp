// Cards that show a character's values, and open the character's screen.
#include "source/Features/Characters/Entities/CharacterStatsViewModel.h"
#include "source/Features/Characters/Entities/Unused/GoToCharacterStatsViewModel.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Characters/Portraits/CharacterViewModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "tests/app/samples/server/Characters/CharacterScreen.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct CardsTest : CharacterScreen {
  // Returns a card with all parts that show its character.
  static Engine::SceneObject& MakeCard() {
    auto& card = Engine::SceneObject::Create("card");
    card.Add<CharacterEntityViewModel>();
    card.Add<CharacterStatsViewModel>();
    card.Add<GoToCharacterStatsViewModel>();
    return card;
  }
};

TEST_F(CardsTest, ACardShowsItsCharacterAndIsEmptyWithoutOne) {
  auto& card = MakeCard();
  auto& entity = *card.Find<CharacterEntityViewModel>();
  const auto& stats = *card.Find<CharacterStatsViewModel>();
  const auto chief = CharacterOf("chief");
  entity.SetData(chief);
  const auto strength = chief->GetAttributes();
  EXPECT_EQ(stats.Level, 3);
  EXPECT_EQ(stats.Power, strength->Power());
  EXPECT_EQ(stats.Attack, strength->Attack());
  EXPECT_EQ(stats.CriticalChance, strength->CriticalChance());
  EXPECT_EQ(stats.PiecesToUnlockText, "25/10");
  EXPECT_EQ(stats.ArchetypeIcon, "tag_archetype_attacker");
  EXPECT_EQ(stats.RegionIcon.Value(), chief->RegionData);
  EXPECT_TRUE(App->FramesUntil([&] { return stats.RegionColor.Value() != Engine::Color(); }));

  entity.SetData({});
  EXPECT_EQ(stats.Level, 0);
  EXPECT_EQ(stats.PiecesToUnlockText, "");
  EXPECT_FALSE(stats.HasArchetype || stats.RegionIcon.Value() || stats.ShowGadgetSlot);
}

// The stars must be those of the fighter, not of the player's own character; the disc may show another evolution.
TEST_F(CardsTest, AttackersFromAStageAreShownWithTheStagesValues) {
  auto& card = MakeCard();
  const auto& stats = *card.Find<CharacterStatsViewModel>();
  const CharacterProgress progress{.Level = 2, .Quality = 3, .Evolution = 1, .PromotionOwned = 2};
  const auto chief = std::make_shared<RiggedCharacterAttributeData>(
      CharacterOf("chief")->GameItem, false, 0, progress, "", RiggedCharacterAttributeData::Overrides{.Evolution = 4});
  card.Find<CharacterEntityViewModel>()->SetData(chief);
  EXPECT_EQ(stats.Stars.Value().OwnedStars, 2);
  EXPECT_EQ(stats.EvoLevel, 1);
  EXPECT_EQ(stats.TazoIndex.Value().Y, 4);

  const auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->PredefinedStats = std::make_shared<PredefinedStats>();
  The<TeamSelectionFacade>()->SetupContext(context);
  UIManager::Instance().ChangeState("SET_ATTACKERS");
  Wait();
  The<TeamSelectionFacade>()->OpenCharacterSelectionPopup(0);  // the popup for selecting characters
  Wait();
  card.Find<CharacterEntityViewModel>()->SetData(chief);
  EXPECT_EQ(stats.Stars.Value().OwnedStars, 0);
}

TEST_F(CardsTest, EachCardOpensItsCharacter) {
  auto& card = MakeCard();
  auto& way = *card.Find<GoToCharacterStatsViewModel>();
  way.GoToCharacterStats();  // without a character nothing opens
  Wait();
  EXPECT_TRUE(IsHome());
  card.Find<CharacterEntityViewModel>()->SetData(CharacterOf("wall"));
  way.GoToCharacterStats();
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS") && CanRead("Wall"));

  auto& portrait = Engine::SceneObject::Create("portrait").Add<CharacterViewModel>();
  portrait.SetData("nobody's");
  EXPECT_FALSE(portrait.HasCharacter);
  portrait.SetData(CharacterOf("chief")->PlayerItem()->PlayerItemId);
  portrait.ResetData("nobody's");  // an unknown one changes nothing
  EXPECT_EQ(portrait.GameItemName, "chief_name");
  EXPECT_EQ(portrait.Level, 3);
  portrait.GoToStats();
  Wait();
  EXPECT_TRUE(CanRead("Chief"));
}

}  // namespace
}  // namespace Quib
