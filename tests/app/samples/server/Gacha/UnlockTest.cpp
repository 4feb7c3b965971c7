// Revealing a new character. The player must be able to continue, whatever the server's response.
#include "engine/animation/Animator.h"
#include "protocol/envelope.h"
#include "protocol/player_models.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/Unlock/PrizeCharacterVfxComponent.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/LostResponses.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Samples::Fault;

struct UnlockTest : ClockedGame {
  static constexpr const char* Path = "/recipe/processUnlockCharacterRecipe";

  void SetUp() override { ASSERT_TRUE(Begin(Midnight + Hour)); }
  void Unlock(const std::string& link) {
    DeepLinkManager::Instance().OpenInternalLink(link);
    ASSERT_TRUE(App->FramesUntil([] { return Shows("PRIZE_CHARACTER"); }));
  }
  bool Joins() {
    return App->FramesUntil([] { return CanRead("A new hero has joined you!"); }, 500);
  }
  // Taps "Continue", which is disabled until the server has confirmed or refused the character.
  bool GoesOn(const std::string& state, int32_t frames = 100) {
    return App->FramesUntil(
        [frame = 0, state]() mutable {
          if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
          return CanSee(state);
        },
        frames);
  }
  // Also closes an error message.
  bool GoHomeOrOn(const std::string& state) {
    return App->FramesUntil(
        [frame = 0, state]() mutable {
          for (const char* button : {"OK", "Retry", "Continue"}) {
            if (++frame % 10 == 0 && CanTap(button)) Touch(button);
          }
          return CanSee(state);
        },
        1500);
  }
  static bool Has(const char* character) { return The<InventoryFacade>()->GetItem(character) != nullptr; }
};

TEST_F(UnlockTest, AnUnlockCountsThePiecesAndCelebrates) {
  Unlock("fablorn://unlock?character=ember");
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Ember"); }));
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("5/10"); }, 200)) << Texts();
  ASSERT_TRUE(Joins()) << Texts();
  Wait(2);
  EXPECT_TRUE(CanRead("10/10") && CanRead("Level 1"));
  EXPECT_TRUE(Has("ember"));
  EXPECT_TRUE(GoesOn("COLLECTION_STATS"));
  EXPECT_TRUE(CanRead("Ember"));
}

// By a link, by the popup that offers the character, and by the button on the character's own screen.
struct WaysToUnlockTest : UnlockTest, testing::WithParamInterface<const char*> {};

TEST_P(WaysToUnlockTest, ANewCharacterIsRevealedOnce) {
  auto& screens = Morvent::UIManager::Instance();
  int32_t reveals = 0;
  screens.OnAfterViewStateChange.Add(
      [&reveals](const auto&, const std::string& next, int32_t, const auto&) { reveals += next == "PRIZE_CHARACTER"; });
  const std::string route = GetParam();
  if (route == "Link") {
    Unlock("fablorn://unlock?character=ember");
  } else {
    const auto ember = The<CharacterFacade>()->GetCharacterByGameItemId("ember");
    route == "Popup" ? screens.ChangeState("MANUAL_CLAIM", ember) : screens.ChangeState("COLLECTION_STATS", "ember");
    Wait(1);
    Tap("Unlock");
  }
  EXPECT_TRUE(Joins()) << Texts();
  EXPECT_TRUE(GoesOn("COLLECTION_STATS")) << Texts();
  Wait(2);
  EXPECT_TRUE(CanSee("COLLECTION_STATS") && CanRead("Ember")) << Texts();
  EXPECT_EQ(reveals, 1);
  EXPECT_TRUE(Has("ember"));
}

INSTANTIATE_TEST_SUITE_P(, WaysToUnlockTest, testing::Values("Link", "Popup", "Screen"),
                         [](const auto& way) { return std::string(way.param); });

TEST_F(UnlockTest, ARefusedUnlockCanBeClosed) {
  Server.InjectFault(Path, Fault::Refused);
  Unlock("fablorn://unlock?character=ember&goto=COLLECTION");
  ASSERT_TRUE(GoHomeOrOn("COLLECTION")) << Texts();
  EXPECT_FALSE(Has("ember") || CanRead("A new hero has joined you!"));
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(UnlockTest, ACharacterMissingInTheResponseIsRequested) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* reply = dynamic_cast<Client::TResponseWrapper*>(&record);
    if (reply) reply->ModifiedPlayerModels = Client::TListPlayerModelsResponse();
  });
  Unlock("fablorn://unlock?character=ember");
  EXPECT_TRUE(GoesOn("COLLECTION_STATS", 1000)) << Texts();
  EXPECT_TRUE(Has("ember"));
}

TEST_F(UnlockTest, AnUnlockContinuesEvenIfTheResponseIsLost) {
  LoseResponses(Server, Path);
  Unlock("fablorn://unlock?character=ember");
  EXPECT_TRUE(GoesOn("COLLECTION_STATS", 1000)) << Texts();
  EXPECT_TRUE(Has("ember"));
}

TEST_F(UnlockTest, TheContinueButtonWaitsForTheServersResponse) {
  Server.DelayResponses(Path, 60'000);
  Unlock("fablorn://unlock?character=ember");
  App->Frames(150);  // Joins() would stop the clock until the response has arrived
  ASSERT_TRUE(CanRead("A new hero has joined you!")) << Texts();
  EXPECT_FALSE(GoesOn("COLLECTION_STATS"));
  Server.DelayResponses(Path, 0);
  EXPECT_TRUE(GoesOn("COLLECTION_STATS", 600)) << Texts();
  EXPECT_TRUE(Has("ember"));
}

// The commands in a character's animations: an effect that follows a part of the figure, one that stays in place, and
// an invalid one.
TEST_F(UnlockTest, ACharactersAnimationsPlayTheirEffects) {
  Unlock("fablorn://unlock?character=ember");
  ASSERT_TRUE(App->FramesUntil([] { return !Engine::Scenes::FindAll<PrizeCharacterVfxComponent>().empty(); }));
  Wait(3);  // until the character has celebrated
  auto* effects = Engine::Scenes::FindAll<PrizeCharacterVfxComponent>().at(0);
  Engine::SceneObject& figure = effects->Owner();
  const auto clip = Engine::CreateAsset<Engine::Clip>();
  for (const char* text :
       {" collection_vfx sparkles fx_loc2", "collection_vfx burst", "sparkles", "collection_vfx none"}) {
    clip->Events.push_back({.Function = "SendCommand", .Text = text});
  }
  const auto controller = Engine::CreateAsset<Engine::AnimatorController>();
  controller->Layers = {{.Name = "Moves"}};
  controller->Layers[0].States["Still"].Clip = clip;
  figure.Find<Engine::Animator>()->SetController(controller);
  bool isLoaded = false;
  effects->LoadVfxFromAnimatorEvents([&] { isLoaded = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isLoaded; }));

  const auto playing = [&] { return figure.FindAllBelow<VfxSceneObject>(); };
  effects->SendCommand("collection_vfx none");
  effects->SendCommand("sparkles");
  EXPECT_EQ(playing().size(), 0u);
  const auto place = figure.Child("FX_loc2");
  effects->SendCommand("collection_vfx sparkles fx_loc2");
  effects->SendCommand("collection_vfx sparkles fx_loc2 FIXED");
  ASSERT_EQ(playing().size(), 2u);
  const Engine::Vector3 before = place->Position();
  place->SetPosition(before + Engine::Vector3{50, 0, 0});
  App->Frame();
  EXPECT_EQ(playing()[0]->Owner().Position(), place->Position());
  EXPECT_EQ(playing()[1]->Owner().Position(), before);
  Wait(2);
  EXPECT_EQ(playing().size(), 0u);
}

}  // namespace
}  // namespace Quib
