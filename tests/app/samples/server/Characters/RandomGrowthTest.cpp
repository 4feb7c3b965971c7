// Random taps on a character's screens, while some responses fail. At the end the screens must match the server.
#include <random>

#include "app/samples/server/Inventory.h"
#include "protocol/player_characters.h"
#include "source/Features/Characters/Stage/CharacterStage.h"
#include "source/Features/Characters/Stage/CharacterStarSlotViewModel.h"
#include "source/Features/Characters/Stage/CharacterStatsFooterViewModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Characters/CharacterScreen.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Samples::Fault;

struct RandomGrowthTest : CharacterScreen {
  static constexpr const char* Upgrades[] = {
      "/recipe/processConsumePotionRecipeWithMultiplier", "/recipe/processUpgradeCharacterQualityRecipe",
      "/recipe/processUpgradeCharacterEvolutionRecipe", "/recipe/processUnlockCharacterRecipe"};
  static constexpr const char* Ids[] = {"chief", "judge", "mend", "wall", "ember", "frost"};

  static std::string Report(const std::string& id, int32_t level, int32_t quality, int32_t evolution) {
    return id + " " + std::to_string(level) + " " + std::to_string(quality) + " " + std::to_string(evolution);
  }
  std::string ServersWord(const std::string& id) {
    std::string word = Report(id, 1, 0, 1);
    for (const auto& character :
         Server.Player().Of<Samples::Inventory>()->Items.PlayerCharacterListResponse->PlayerCharacterList) {
      if (character.ItemId == id) word = Report(id, character.Level, character.Quality, character.Evolution);
    }
    return word;
  }
  void ExpectTheTruth(const std::string& id, const std::string& story) {
    Open(id);
    const auto stage = Engine::Scenes::FindAll<CharacterStage>().at(0);
    EXPECT_TRUE(App->FramesUntil([&] { return !stage->IsPlaying; })) << story;
    const auto footer = Engine::Scenes::FindAll<CharacterStatsFooterViewModel>().at(0);
    EXPECT_EQ(Report(id, footer->Level, footer->Quality, stage->Shown().Evolution), ServersWord(id)) << story;
    const auto stars = Engine::Scenes::FindAll<CharacterStarSlotViewModel>();
    EXPECT_EQ(std::ranges::count_if(stars, [](const auto* star) { return star->HasStar || star->HasPromotionStar; }),
              CharacterOf(id)->Stars().Stars)
        << story;
  }
};

TEST_F(RandomGrowthTest, AfterRandomTapsTheScreensMatchTheServer) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    for (const char* goods : {"gold", "potion_small", "iron", "wood", "piece_chief", "piece_judge", "piece_mend"}) {
      Samples::Give(call, goods, std::string(goods) == "gold" ? 20'000 : 60);
    }
  });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  EngineRequestExecutor::TransferTimeoutSeconds = 1;  // a lost response is given up soon
  std::mt19937 random(27);
  const auto any = [&](size_t count) { return random() % count; };
  static const std::vector<std::string> buttons{
      "Level up", "Level up", "Plus",    "Minus",  "Small potion", "Cancel",   "Rank up",    "Rank up", "Evolve",
      "Evolve",   "Unlock",   "Promote", "Skills", "Stats",        "Favorite", "NoFavorite", "Info",    "Back"};
  std::string story;
  for (int32_t tap = 0; tap < (getenv("LONG_RUNS") ? 10'000 : 600); ++tap) {
    if (!CanSee("COLLECTION_STATS") && !CanSee("CHARACTER_EVOLUTION") && any(4) == 0) {
      ASSERT_TRUE(GoHome()) << story;
      story = Ids[any(std::size(Ids))];
      Open(story);
    }
    if (any(15) == 0) Server.InjectFault(Upgrades[any(std::size(Upgrades))], Fault(any(6)));
    story += TapAnything(random, buttons);
    App->Frames(int32_t(any(60)));
    for (const char* button : {"OK", "Retry", "Continue"}) {  // the last one is for a new character
      if (CanTap(button)) Tap(button);
    }
  }
  Server.ClearFaults();
  WaitForResponses();
  ASSERT_TRUE(GoHome()) << story;
  for (const char* id : Ids) ExpectTheTruth(id, story);
  int32_t upgrades = 0;
  for (const char* path : Upgrades) upgrades += Server.Count(path);
  EXPECT_GT(upgrades, 0);  // the taps have caused upgrades
}

}  // namespace
}  // namespace Quib
