// Ranks and evolutions of characters. Surplus pieces of characters with the highest rank become atoms of their region.
#include "app/samples/server/Inventory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;

struct TuneUpsTest : StartedGame {
  Engine::Ref<TuneUpsFacade> TuneUps;

  auto Owned() { return Server.Player().Of<Samples::Inventory>(); }
  void Begin() {
    Start();
    ASSERT_TRUE(GoHome());
    TuneUps = Locator().Resolve<TuneUpsFacade>();
  }
  std::shared_ptr<CharacterDataInfo> Character(const std::string& id) {
    return Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
};

TEST_F(TuneUpsTest, AnEvolutionUnlocksItsFeatureEvenIfTheResponseIsLost) {
  for (const auto owned = Owned(); auto& iron : owned->Items.PlayerMaterialListResponse->PlayerMaterialList)
    iron.Quantity = 6;
  Server.Refuse("/advancedTuneUps/getConfig", Client::TECustomErrorType::ERROR_RECIPE_INTERNAL);
  Begin();
  int32_t ended = 0, unlocked = 0;
  const Engine::Callback<void(const RequestCharacterEvolutionResultMessage&)> end = [&](const auto&) { ++ended; };
  const Engine::Callback<void(const FeatureUnlockedMessage&)> unlock = [&](const auto&) { ++unlocked; };
  MessageRouter::AddListener<RequestCharacterEvolutionResultMessage>(end);
  MessageRouter::AddListener<FeatureUnlockedMessage>(unlock);

  Server.InjectFault("/recipe/processUpgradeCharacterEvolutionRecipe", Samples::Fault::Broken);
  EXPECT_TRUE(Character("chief")->Evolve());  // the server executes it, but the response is lost
  ASSERT_TRUE(App->FramesUntil([&] { return ended == 1; }));
  EXPECT_TRUE(GoHome());
  WaitForResponses();
  EXPECT_EQ(Character("chief")->Evolution(), 2);
  EXPECT_EQ(unlocked, 1);
  EXPECT_FALSE(TuneUps->IsAdvTuneUpAvailable());

  EXPECT_TRUE(Character("judge")->Evolve());
  WaitForResponses();
  EXPECT_EQ(ended, 2);
  EXPECT_EQ(unlocked, 2);  // reported by the response itself
  EXPECT_FALSE(TuneUps->IsAdvTuneUpAvailable());
  TuneUps->RequestAdvTuneUpCfgFinished().Add([&] { ++ended; });
  MessageRouter::RaiseMessage(DataModelUpdated{});
  WaitForResponses();
  EXPECT_EQ(ended, 3);
  EXPECT_TRUE(TuneUps->IsAdvTuneUpAvailable());
}

// The server would treat a second call as the next evolution, and take its price.
TEST_F(TuneUpsTest, ADoubleTapEvolvesOnce) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    for (const char* item : {"iron", "atom_north"}) Samples::Give(call, item, 100);
  });
  Begin();
  const auto chief = Character("chief");
  EXPECT_TRUE(chief->Evolve());
  EXPECT_FALSE(chief->Evolve());
  WaitForResponses();
  EXPECT_EQ(chief->Evolution(), 2);

  const std::string path = "/recipe/processUpgradeCharacterEvolutionRecipe";
  Server.InjectFault(path, Samples::Fault::Broken);
  EXPECT_TRUE(chief->Evolve());
  // Further calls are refused until the game knows the result of the first one.
  App->FramesUntil([&] { return chief->Evolution() == 3 || chief->Evolve(); });
  EXPECT_EQ(chief->Evolution(), 3);
  EXPECT_EQ(Server.Count(path), 2);
}

TEST_F(TuneUpsTest, PiecesOfMaximizedCharactersBecomeAtoms) {
  for (const auto owned = Owned(); auto& character : owned->Items.PlayerCharacterListResponse->PlayerCharacterList) {
    if (character.ItemId == "chief") character.Quality = 29;
  }
  for (const auto owned = Owned();
       auto& piece : owned->Items.PlayerCharacterPieceListResponse->PlayerCharacterPieceList)
    piece.Quantity = 12;
  Begin();
  ASSERT_TRUE(App->FramesUntil([&] { return TuneUps->AdvancedTuneUpsConfig().IsReady; }));
  const TuneUpsFacade::Characters best = TuneUps->GetMaxedOutCharacters();
  ASSERT_EQ(best.size(), 1u);
  const std::string atom = TuneUps->GetAtomMaterial(best[0]->RegionData->Id())->Id();
  EXPECT_TRUE(TuneUps->IsItemAnAtom(atom));
  EXPECT_TRUE(TuneUps->GetAtomMaterialFromCacheById("wood"));
  EXPECT_FALSE(TuneUps->IsItemAnAtom("wood"));
  int32_t collected = 0;
  TuneUps->RequestCollectAtoms([&] { ++collected; }, {});
  WaitForResponses();
  EXPECT_EQ(collected, 1);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity(atom), 24);
  EXPECT_TRUE(TuneUps->GetMaxedOutCharacters().empty());

  EXPECT_TRUE(Character("judge")->UpgradeQuality());
  WaitForResponses();
  EXPECT_EQ(Character("judge")->Quality(), 2);
}

// The announcement of a new region is shown once, however often the game starts before.
TEST_F(TuneUpsTest, ANewRegionIsAnnouncedOnceItCanBeShown) {
  Begin();
  auto regions = Locator().Resolve<RegionFacade>();
  EXPECT_TRUE(regions->IsRegionUnlocked("region_north"));
  EXPECT_FALSE(regions->IsPendingUnlockAnimation("region_north"));
  EXPECT_FALSE(regions->IsRegionUnlocked("region_south"));
  std::string reported;
  const Engine::Callback<void(const EnqueuedRegionUnlockCommand&)> report = [&](const auto& message) {
    reported += message.RegionId + ";";
  };
  MessageRouter::AddListener<EnqueuedRegionUnlockCommand>(report);
  Client::TPlayerRegion south;
  south.Id = "my_south";
  south.ItemId = "region_south";
  south.Quantity = 1;
  Owned()->Items.PlayerRegionListResponse->PlayerRegionList.push_back(south);
  const auto inventory = Service<InventoryService>();
  for (int32_t time = 0; time < 2; ++time) {
    inventory->UpdatePlayerModels({});
    WaitForResponses();
  }
  EXPECT_EQ(reported, "region_south;");

  Begin();
  regions = Locator().Resolve<RegionFacade>();
  EXPECT_TRUE(regions->IsRegionUnlocked("region_south"));
  EXPECT_TRUE(regions->IsPendingUnlockAnimation("region_south"));
  regions->RemovePendingUnlockAnimation("region_south");
  Begin();
  EXPECT_FALSE(Locator().Resolve<RegionFacade>()->IsPendingUnlockAnimation("region_south"));
}

}  // namespace
}  // namespace Quib
