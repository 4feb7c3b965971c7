// The screen of one character: name, power, and the ways to upgrade it.
#include "app/samples/server/Inventory.h"
#include "protocol/player_characters.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterPromotionService.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Characters/Stage/CharacterStarSlotViewModel.h"
#include "source/Features/Characters/Stage/CharacterStatsAttributesViewModel.h"
#include "source/Features/Characters/Stage/PrizeCharacterViewModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Characters/CharacterScreen.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct CharacterScreenTest : CharacterScreen {
  void Open(const std::string& character) {
    CharacterScreen::Open(character);
    const auto figure = Engine::Scenes::FindAll<PrizeCharacterViewModel>().at(0);
    EXPECT_TRUE(App->FramesUntil([&] { return figure->CharacterReady.Value(); }));
  }
  // "+*.....": a promoted star, a normal one, then those still missing.
  static std::string Stars() {
    std::string row;
    for (const auto* star : Engine::Scenes::FindAll<CharacterStarSlotViewModel>()) {
      row += star->HasPromotionStar ? '+' : star->HasStar ? '*' : '.';
    }
    return row;
  }
  static bool IsPlaying() { return Engine::Scenes::FindAll<CharacterStage>().at(0)->IsPlaying; }
  void Rest() { UntilResting(&IsPlaying); }
};

TEST_F(CharacterScreenTest, TheScreenShowsTheRequestedCharacter) {
  Open("chief");
  EXPECT_TRUE(CanRead("Chief") && CanRead("25/20  pieces") && CanRead("Level up"));
  EXPECT_EQ(Stars(), "**.....");
  Open("ember");  // can be unlocked
  EXPECT_TRUE(CanRead("Ember") && CanRead("12/10  pieces") && CanRead("Unlock"));
  EXPECT_FALSE(CanRead("Level up") || CanRead("Evolve"));
  Open("my_chief");  // there is no such character, so Ember stays
  EXPECT_TRUE(CanRead("Ember"));
  UIManager::Instance().ChangeState("COLLECTION_STATS", CharacterOf("wall")->PlayerItem());
  Wait();
  EXPECT_TRUE(CanRead("Wall") && CanRead("4/10  pieces") && CanRead("Find pieces"));
  Open("herald");
  Tap("Old friends");
  Wait(1);
  EXPECT_TRUE(CanRead("Allies from the north give and receive 10% more healing."));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS"));
}

TEST_F(CharacterScreenTest, AMaximizedCharacterOffersNoUpgrades) {
  for (auto& character :
       Server.Player().Of<Samples::Inventory>()->Items.PlayerCharacterListResponse->PlayerCharacterList) {
    character.Level = int16_t(8);
    character.Quality = int16_t(29);
  }
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Open(Server.Time() / 86'400'000 % 2 ? "judge" : "chief");  // today's featured character
  EXPECT_TRUE(CanRead("Max rank") && CanRead("Max level"));
  EXPECT_FALSE(CanRead("Rank up") || CanRead("Level up"));
  Tap("Featured");
  Wait(1);
  EXPECT_TRUE(CanRead("Featured now") && CanRead("Today's star of the show."));
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS"));
}

TEST_F(CharacterScreenTest, ARankUpIsCelebratedBeforeTheNumbersChange) {
  Open("judge");
  EXPECT_EQ(Stars(), "*......");
  Tap("Rank up");
  Wait(0.3f);
  // The old values are shown until the celebration is over.
  EXPECT_TRUE(CanRead("Rank up!") && CanRead("12/10  pieces"));
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("New star!"); }));
  Rest();
  EXPECT_EQ(Stars(), "**.....");
  EXPECT_TRUE(CanRead("2/20  pieces"));
  const auto numbers = Engine::Scenes::FindAll<CharacterStatsAttributesViewModel>().at(0);
  EXPECT_TRUE(numbers->HighlightNextValues);
  Engine::Scenes::FindAll<CharacterStage>().at(0)->LevelUp(
      {The<GameItemFacade>()->GetGameItemById<GIPotion>("potion_small")}, {});
  Rest();
  EXPECT_TRUE(numbers->PowerUp && !numbers->HighlightNextValues);  // a level doesn't add a star
}

TEST_F(CharacterScreenTest, WithoutEnoughGoldARankUpShowsThePrice) {
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::Take(call, "gold", Samples::AmountOf(call, "gold") - 50); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Open("judge");
  Tap("Rank up");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("You own 50/100"); })) << Texts();
}

TEST_F(CharacterScreenTest, AfterAnyResponseTheScreenShowsThePlayersItems) {
  for (const auto [fault, pieces, stars] : {std::tuple(Fault::Refused, "12/10  pieces", "*......"),
                                            {Fault::Fails, "12/10  pieces", "*......"},
                                            {Fault::Broken, "2/20  pieces", "**....."}}) {
    Open("judge");
    Server.InjectFault("/recipe/processUpgradeCharacterQualityRecipe", fault);
    Tap("Rank up");
    Rest();
    EXPECT_TRUE(CanRead(pieces)) << Engine::EnumName(fault) << Texts();
    EXPECT_EQ(Stars(), stars) << Engine::EnumName(fault);
  }
}

TEST_F(CharacterScreenTest, LeavingDuringACelebrationLeavesNothingBehind) {
  const auto count = [] { return Engine::Scenes::FindAll<Engine::Component>(true).size(); };
  size_t second = 0;
  for (int32_t visit = 1; visit <= 12; ++visit) {
    Open(visit % 2 == 0 ? "judge" : "chief");
    if (visit <= 2) Tap("Rank up");
    Wait(0.1f * float(visit));
    UIManager::Instance().ChangeState("HOME");
    Wait();
    EXPECT_TRUE(IsHome() && !Shows("BLOCKER"));
    if (visit == 2) second = count();
  }
  EXPECT_LE(count(), second + 20);  // popups at home appear and disappear
  Open("judge");
  EXPECT_TRUE(CanRead("2/20  pieces") && !IsPlaying());
  EXPECT_EQ(Stars(), "**.....");
}

TEST_F(CharacterScreenTest, TheScreenShowsTheNewLevelAfterPotions) {
  Open("mend");
  const auto potion = The<GameItemFacade>()->GetGameItemById<GIPotion>("potion_small");
  bool isDone = false;
  Engine::Scenes::FindAll<CharacterStage>().at(0)->LevelUp({potion}, [&](bool done) { isDone = done; });
  Rest();
  EXPECT_TRUE(isDone);
  EXPECT_TRUE(CanRead("50/100 XP")) << Texts();
  EXPECT_EQ(CharacterOf("mend")->Level(), 2);
}

// Otherwise the player might use them twice.
TEST_F(CharacterScreenTest, MorePotionsCanBeUsedOnlyAfterTheLastResultIsShown) {
  Open("mend");
  Server.InjectFault("/recipe/processConsumePotionRecipeWithMultiplier", Fault::Broken);
  const auto potion = The<GameItemFacade>()->GetGameItemById<GIPotion>("potion_small");
  Engine::Scenes::FindAll<CharacterStage>().at(0)->LevelUp({potion}, {});
  EXPECT_TRUE(App->FramesUntil([] { return !IsPlaying(); }));
  EXPECT_TRUE(CanRead("100/50 XP")) << Texts();  // the level is raised afterwards
}

TEST_F(CharacterScreenTest, APromotionUpgradesTheStars) {
  const Engine::Ref<CharacterPromotionService> promotions = ServiceLookup();
  ASSERT_TRUE(App->FramesUntil([&] { return promotions->GetPlayerItemStore() != nullptr; }));
  promotions->RequestPurchasePromotionOffer("chief");
  ASSERT_TRUE(WaitForResponses());
  ASSERT_TRUE(GoHome());
  Open("chief");
  Tap("Promote");
  Wait(1);
  Rest();
  EXPECT_EQ(Stars(), "+*.....");
  Tap("Place");
  Wait(1);
  EXPECT_TRUE(CanRead("First star: all stats +2%"));
}

TEST_F(CharacterScreenTest, AFavouriteIsSentToTheServerWhenThePlayerMovesOn) {
  const char* path = "/player/profile/addFavoriteCharacter";
  Open("chief");
  Tap("NoFavorite");
  Tap("Favorite");
  Open("judge");
  EXPECT_EQ(Server.Count(path), 0);
  Tap("NoFavorite");
  Open("chief");
  WaitForResponses();
  EXPECT_EQ(Server.Count(path), 1);
  EXPECT_TRUE(The<CollectionFacade>()->IsCharacterFavorite("judge"));
  EXPECT_FALSE(The<CollectionFacade>()->IsCharacterFavorite("chief"));
}

}  // namespace
}  // namespace Quib
