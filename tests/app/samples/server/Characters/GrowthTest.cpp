// Upgrading a character by taps: potions and evolutions. Also its values and skills, and unlocking a character.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/Evolution/CharacterEvolutionItemViewModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Characters/Stage/CharacterStatsAttributesViewModel.h"
#include "source/Features/Characters/Stage/CharacterStatsPotionAllocationViewModel.h"
#include "source/Features/Characters/Stage/CharacterStatsSkillsViewModel.h"
#include "source/Features/Characters/Stage/SkillCells.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Characters/CharacterScreen.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct GrowthTest : CharacterScreen {
  static int32_t Owned(const std::string& item) { return The<InventoryFacade>()->GetItemQuantity(item); }
  template <class T>
  static T& Part() {
    return *Engine::Scenes::FindAll<T>().at(0);
  }
};

// ---- Potions

TEST_F(GrowthTest, PotionsAreChosenByLevelAndByHand) {
  Open("mend");
  Tap("Level up");
  Wait();
  const auto& panel = Part<CharacterStatsPotionAllocationViewModel>();
  const auto plan = [&] {
    std::string text = std::to_string(panel.NextLevel) + ":";
    for (const auto& potion : panel.AvailableXpPotions.Value()) text += " " + std::to_string(potion->AllocatedAmount);
    return text;
  };
  EXPECT_EQ(plan(), "7: 9 2 0");  // as many as the gold pays for
  EXPECT_FALSE(CanRead("Full"));
  EXPECT_TRUE(!panel.PlusButtonEnabled && CanRead("Needs gold or potions")) << Texts();
  using Finder = Kestrix::Pandrel::TargetFinder;
  const Engine::Vector2 middle = (Finder::PlaceOf("Minus") + Finder::PlaceOf("Plus")) * 0.5f;
  Swipe(middle, middle + Engine::Vector2{30, 0});
  EXPECT_EQ(plan(), "5: 5 0 0");
  EXPECT_TRUE(panel.PlusButtonEnabled);
  while (panel.MinusButtonEnabled) Tap("Minus");
  EXPECT_EQ(plan(), "1: 0 0 0");
  EXPECT_FALSE(panel.LevelUpButtonIsEnabled);
  Tap("Plus");
  EXPECT_EQ(plan(), "2: 1 0 0");
  Tap("Large potion");
  EXPECT_EQ(plan(), "5: 1 1 0");
  Tap("Minus");  // manually added ones are removed first
  EXPECT_EQ(plan(), "5: 5 0 0");
  Tap("Cancel");
  Wait();
  EXPECT_TRUE(CanRead("Level up") && CanRead("Stats"));
  EXPECT_EQ(Owned("potion_small"), 10);
}

TEST_F(GrowthTest, TheLastLevelNeedsNothingMore) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    // The player can pay for this level.
    catalogue->Models.CharacterConfigListResponse->CharacterConfigList[0].LevelCap = 7;
    catalogue->Publish();
  }
  Start();
  ASSERT_TRUE(GoHome());
  Open("mend");
  Tap("Level up");
  Wait();
  EXPECT_EQ(Part<CharacterStatsPotionAllocationViewModel>().NextLevel, 7);
  EXPECT_FALSE(CanRead("Needs gold or potions")) << Texts();
}

// The tutorial waits for these messages.
TEST_F(GrowthTest, EachPlannedPotionRaisesAMessage) {
  std::string received;
  Morvent::MessageRouter::AddGlobalListener([&received](const Engine::Any& message) {
    const auto* planned = message.As<CharacterStatsAllocatePotion>();
    const auto* used = message.As<OnCharacterXpPotUsed>();
    if (planned) received += planned->SingleAllocation ? "one " : "plan ";
    if (used) received += used->XpPotId + " ";
    if (message.As<CharacterStatsAvailablePotions>()) received += "closed ";
  });
  const auto step = [&received](const char* button) {
    Tap(button);
    Wait();
    return std::exchange(received, "");
  };
  Open("mend");
  received.clear();
  EXPECT_EQ(step("Level up"), "plan ");
  EXPECT_EQ(step("Minus"), "plan ");
  EXPECT_EQ(step("Small potion"), "one ");
  EXPECT_EQ(step("Cancel"), "closed ");
  step("Level up");
  Tap("Level up");
  UntilResting([] { return Part<CharacterStage>().IsPlaying.Value(); });
  EXPECT_EQ(received, "potion_small closed ");
}

TEST_F(GrowthTest, AfterAnyResponseToPotionsTheScreenMatchesTheItems) {
  const auto drink = [&](const char* before, const char* after) {
    Open("mend");
    EXPECT_TRUE(CanRead(before)) << Texts();
    Tap("Level up");
    Wait();
    while (Part<CharacterStatsPotionAllocationViewModel>().MinusButtonEnabled) Tap("Minus");
    Tap("Plus");
    Tap("Level up");
    UntilResting([] { return Part<CharacterStage>().IsPlaying.Value(); });
    EXPECT_TRUE(CanRead(after) && CanRead("Stats")) << Texts();
  };
  const char* path = "/recipe/processConsumePotionRecipeWithMultiplier";
  Server.InjectFault(path, Fault::Refused);
  drink("0/50 XP", "0/50 XP");
  Server.InjectFault(path, Fault::Fails);
  drink("0/50 XP", "0/50 XP");
  Server.InjectFault(path, Fault::Broken);  // the response is lost
  drink("0/50 XP", "50/100 XP");
  drink("50/100 XP", "50/150 XP");
  EXPECT_EQ(CharacterOf("mend")->Level(), 3);
  EXPECT_EQ(Owned("potion_small"), 8);
}

TEST_F(GrowthTest, PotionsAreRefusedIfAnotherDeviceReachedTheLastLevel) {
  const int32_t before = Owned("potion_small");
  {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    auto& characters = owned->Items.PlayerCharacterListResponse->PlayerCharacterList;
    std::ranges::find(characters, "mend", &Client::TPlayerCharacter::ItemId)->Level = int16_t(8);
  }
  Open("mend");
  Tap("Level up");
  Wait();
  Tap("Level up");
  UntilResting([] { return Part<CharacterStage>().IsPlaying.Value(); });
  EXPECT_EQ(Owned("potion_small"), before);
}

TEST_F(GrowthTest, AfterAKillPotionsAndLevelsMatch) {
  Open("mend");
  Tap("Level up");
  Wait();
  Tap("Level up");
  Start();
  ASSERT_TRUE(GoHome());
  Open("mend");
  const bool hasPaid = Owned("potion_small") == 1;
  EXPECT_EQ(CharacterOf("mend")->Level(), hasPaid ? 7 : 1);
  EXPECT_TRUE(CanRead(hasPaid ? "0/3000 XP" : "0/50 XP")) << Texts();
}

// ---- Skills

TEST_F(GrowthTest, EachSkillIsListedInTheCharactersVersion) {
  Open("chief");
  Tap("Skills");
  Wait();
  const auto list = [](const GICharacterAttributeData& character) {
    std::string text;
    for (const auto& skill : CharacterStatsSkillsViewModel::ListSkills(character)) {
      text += skill->Id() + (skill->IsUnlocked ? " " : "? ");
    }
    return text;
  };
  const auto chief = CharacterOf("chief");
  EXPECT_EQ(list(*chief->GetAttributes()),
            "chief_1_sabre chief_1_charge chief_1_orders chief_1_comrades chief_1_discipline chief_1_vanguard? ");
  EXPECT_EQ(list(*chief->CreateCharacterAttributeData(1, 1, 4, 0, 0)),
            "chief_2_sabre chief_1_charge chief_1_orders chief_1_comrades chief_1_discipline chief_1_vanguard ");
  auto& cell = Engine::SceneObject::Create("cell").Add<CharacterStatsSkillsItemViewModel>();
  cell.SetData(CharacterStatsSkillsViewModel::ListSkills(*chief->CreateCharacterAttributeData(1, 1, 4, 0, 0)).at(0));
  EXPECT_EQ(cell.SkillLevel, 2);
  EXPECT_TRUE(CanRead("Basic attack"));
  Tap("Vanguard");
  Wait();
  EXPECT_TRUE(CanRead("Ignores 20% of the enemy's defence in the arena."));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS") && CanRead("Vanguard"));
}

// ---- Evolutions

TEST_F(GrowthTest, AnEvolutionIsShownCorrectlyAfterAnyResponse) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "atom_north", 10); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  const auto evolve = [&](const char* next, const char* skill, const char* price) {
    Open("wall");
    Tap("Evolve");
    Wait(1);
    Tap("Evolve");
    UntilResting([] { return Part<CharacterEvolutionItemViewModel>().IsWaitingEvolveRequestResponse.Value(); });
    EXPECT_TRUE(CanRead(next) && CanRead(skill)) << Texts();
    EXPECT_TRUE(CanSee("CHARACTER_EVOLUTION"));
    EXPECT_TRUE(CanRead(price)) << Texts();
  };
  const char* path = "/recipe/processUpgradeCharacterEvolutionRecipe";
  Server.InjectFault(path, Fault::Refused);
  evolve("Evolution 2", "Mortar", "20/2");
  EXPECT_FALSE(CanRead("10")) << Texts();  // there is no use for atoms yet
  Server.InjectFault(path, Fault::Broken);
  evolve("Evolution 3", "Keystone", "4");
  EXPECT_TRUE(CanRead("10")) << Texts();
  evolve("Evolution 4", "Ram II", "6");
  EXPECT_EQ(CharacterOf("wall")->Evolution(), 3);
  EXPECT_EQ(Owned("wood"), 20 - 2);
  EXPECT_EQ(Owned("atom_north"), 10 - 4);
}

TEST_F(GrowthTest, AnEvolutionWithoutNewSkillsCanBeContinued) {
  Open("chief");
  Tap("Evolve");
  Wait(1);
  EXPECT_TRUE(CanRead("Stronger than ever!") && CanRead("Evolution 3") && CanRead("Vanguard")) << Texts();
  const std::string promised = Part<CharacterEvolutionItemViewModel>().NextHealth;
  EXPECT_TRUE(CanRead(promised)) << Texts();
  Tap("Evolve");
  Wait(0.2f);
  const auto clip = Part<CharacterEvolutionItemViewModel>().Owner().Find<Engine::Animator>();
  EXPECT_EQ(clip->State().Name, Engine::NameId("Evolving"));
  WaitForResponses();
  EXPECT_TRUE(Part<CharacterEvolutionItemViewModel>().IsNextEvolution)
      << "the shown evolution must change only after the celebration";
  TapAt({400, 300});  // anywhere
  Wait(0.1f);
  EXPECT_NE(clip->State().Name, Engine::NameId("Evolving"));
  UntilResting([] { return Part<CharacterEvolutionItemViewModel>().IsWaitingEvolveRequestResponse.Value(); });
  EXPECT_FALSE(CanRead("Stronger than ever!"));
  EXPECT_EQ(CharacterOf("chief")->Evolution(), 2);
  EXPECT_EQ(std::to_string(CharacterOf("chief")->GetAttributes()->Health()), promised);
  EXPECT_TRUE(CanRead("Evolution 4"));

  Tap("Back");
  Wait();
  const auto& numbers = Part<CharacterStatsAttributesViewModel>();
  EXPECT_TRUE(CanSee("COLLECTION_STATS") && numbers.AttackUp);
  EXPECT_TRUE(CanRead("1,893") && CanRead(numbers.NextPower)) << Texts();  // the power before and after
  Tap("Info");
  EXPECT_FALSE(numbers.PowerUp || CanRead("1,893"));
}

// ---- All values of a character

TEST_F(GrowthTest, ForFightersOfAStageTheSkillsAreListed) {
  Open("chief");
  Tap("Info");
  Wait(1);
  EXPECT_TRUE(CanRead("Critical damage") && CanRead("1,893"));
  EXPECT_FALSE(CanRead("Basic attack"));
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(CanSee("COLLECTION_STATS"));
  GIPredefinedAttacker judge;
  judge.CharacterId = "judge";
  judge.Level = 5;
  judge.Quality = judge.Evolution = 3;
  UIManager::Instance().ChangeState("POPUP_ADVANCED_CHARACTER_INFO",
                                    PredefinedAttackerCharacterAttributeData::Of(judge, *The<GameItemFacade>()));
  Wait(1);
  EXPECT_TRUE(CanRead("Judge must be in your team here.") && CanRead("Basic attack") && CanRead("2,760")) << Texts();
}

// ---- Characters that can be unlocked

struct ManualClaimTest : StartedGame {
  void Play() {  // until the character is offered
    Start();
    ASSERT_TRUE(App->FramesUntil([frame = 0]() mutable {
      static constexpr const char* responses[] = {"Agree", "Accept", "Retry", "OK", "No"};
      const char* button = responses[++frame / 5 % std::size(responses)];
      if (frame % 5 == 0 && CanTap(button)) Touch(button);
      return CanRead("A new hero!");
    }));
    Wait();
    EXPECT_TRUE(CanRead("Ember") && CanRead("12/10"));
  }
};

TEST_F(ManualClaimTest, TheOfferToUnlockReturnsUntilThePlayerDecides) {
  Play();
  PressBackKey();
  Wait();
  The<CollectionFacade>()->TriggerManualClaim();
  Wait();
  EXPECT_FALSE(CanRead("A new hero!"));
  Play();  // the next time
  Tap("Don't ask again");
  ASSERT_TRUE(GoHome());
  Start();
  ASSERT_TRUE(GoHome());
  EXPECT_FALSE(CanRead("A new hero!"));
}

TEST_F(ManualClaimTest, AnOfferedCharacterCanBeUnlocked) {
  Play();
  Tap("Unlock");
  EXPECT_TRUE(App->FramesUntil([] { return The<CharacterFacade>()->IsCharacterUnlocked("ember"); }));
  EXPECT_EQ(The<CollectionFacade>()->GetSelectedCharacterInfo()->GameItemId(), "ember");
}

}  // namespace
}  // namespace Quib
