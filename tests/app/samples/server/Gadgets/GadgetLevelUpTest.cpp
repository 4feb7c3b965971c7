// Upgrading a gadget by taps.
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/Characters/MaterialDataInfo.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Features/Gadgets/LevelUp/GadgetLevelUpViewModel.h"
#include "source/Features/Gadgets/LevelUp/MaterialRequirementItemViewModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/LoggedFaults.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Battle::EStatBoostType;
using Morvent::UIManager;
using Samples::Fault;

struct GadgetLevelUpTest : StartedGame {
  void Start(int32_t gold, int32_t iron) {
    {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      for (auto& item : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) item.Quantity = gold;
      for (auto& item : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) item.Quantity = iron;
    }
    StartedGame::Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  }
  static GadgetService::Gadget OwnGadget(const std::string& id) { return The<GadgetService>()->GetPlayerGadget(id); }
  static void Open(const std::string& id) {
    UIManager::Instance().ChangeState("GADGETS_LEVEL_UP_POPUP", OwnGadget(id));
    Wait();
  }
  static GadgetLevelUpViewModel& Popup() { return *Engine::Scenes::FindAll<GadgetLevelUpViewModel>().at(0); }
  // Waits until no request or animation is running. Closes error messages.
  void UntilResting() {
    WaitForResponses();
    EXPECT_TRUE(App->FramesUntil([frame = 0]() mutable {
      if (++frame % 20 == 0 && CanRead("OK")) Touch("OK");
      return !Popup().IsLevelingUp && !CanRead("OK") && !Shows("BLOCKER");
    }));
    Wait();
  }
  static int32_t Owned(const char* item) { return The<InventoryFacade>()->GetItemQuantity(item); }
};

TEST_F(GadgetLevelUpTest, TheSliderStartsAtTheAffordableLevelAndShowsItsGains) {
  Start(100'000, 60);
  Open("my_gadget_2");
  EXPECT_EQ(Popup().SliderValue, 5);  // 8 + 12 + 16 + 20 of 60
  EXPECT_TRUE(CanRead("+12.0% Defence") && CanRead("+16.0 to 19.2% Defence") && CanRead("60/56") &&
              CanRead("Level up"));
  EXPECT_FALSE(CanRead("These may improve, too"));
  const std::pair<int32_t, std::string> unlocked[] = {{2, "0011"}, {3, "0001"}, {5, "0001"}, {6, "0000"}, {9, "0000"}};
  for (const auto& [level, locked] : unlocked) {
    Popup().OnLevelupSliderChanged(float(level));
    std::string reported;
    for (const auto& line : Popup().NextSubStats.Value())
      reported += line.IsLocked && !line.WillUnlockOnLevelUp ? "1" : "0";
    EXPECT_EQ(reported, locked) << level;
    EXPECT_EQ(Popup().ShowNextRandomUpgradeRibbon, level == 9);
    EXPECT_EQ(Popup().ShowLevelUpButton, level < 6);
  }
  Wait();
  EXPECT_TRUE(CanRead("60/176") && CanRead("Recycle gadgets"));  // there is enough gold, but not enough iron
  for (const auto& [place, level] : {std::pair(3.5f, 4), {4.5f, 4}, {5.5f, 6}}) {
    Popup().OnLevelupSliderChanged(place);
    EXPECT_EQ(Popup().SliderValue, level);
  }
  Tap("Recycle gadgets");
  Wait();
  EXPECT_TRUE(CanSee("GADGETS_RECYCLE"));
}

TEST_F(GadgetLevelUpTest, AfterAnyResponseTheScreenMatchesTheItems) {
  Start(100'000, 10'000);
  const char* path = "/gadgets/updatePlayerGadgets";
  int32_t level = 1;
  for (const std::optional<Fault> fault : {std::optional<Fault>(), {Fault::Refused}, {Fault::Fails}, {Fault::Broken}}) {
    Open("my_gadget_epic");
    const int32_t iron = Owned("iron");
    Popup().OnLevelupSliderChanged(float(level + 2));
    if (fault) Server.InjectFault(path, *fault);
    Tap("Level up");
    UntilResting();
    EXPECT_EQ(Popup().ShowResult, !fault);
    if (!fault) EXPECT_TRUE(CanRead("was 18.0%")) << Texts();
    if (!fault) Tap("Continue");
    const auto isReported = [&] {
      const auto owned = Server.Player().Of<Samples::PlayerGadgets>();
      for (const auto& gadget : owned->All) {
        if (gadget.PlayerGadgetId == "my_gadget_epic") level = gadget.Level;
      }
      return Popup().GadgetLevel == level;
    };
    EXPECT_TRUE(App->FramesUntil(isReported, 1500));
    EXPECT_EQ(Owned("iron") == iron, fault == Fault::Refused || fault == Fault::Fails);
    Wait();
    EXPECT_TRUE(CanRead("Level " + std::to_string(level)) && CanTap("Level up") && Popup().ShowSlider) << Texts();
    PressBackKey();
    Wait();
    EXPECT_TRUE(IsHome());
  }
  EXPECT_GT(level, 3);
}

TEST_F(GadgetLevelUpTest, AResultThatArrivesAfterALinkIsNotShown) {
  Start(100'000, 10'000);
  Open("my_gadget_epic");
  Server.DelayResponses("/gadgets/updatePlayerGadgets", 300);
  Tap("Level up");
  DeepLinkManager::Instance().OpenInternalLink("fablorn://goals");
  Wait();
  ASSERT_TRUE(CanSee("DAILY_GOALS")) << Texts();
  Engine::Log::Clear();
  WaitForResponses();
  Wait();
  EXPECT_EQ(LoggedFaults(), "");
  EXPECT_GT(OwnGadget("my_gadget_epic")->Level, 1);
}

TEST_F(GadgetLevelUpTest, AtTheHighestLevelThereIsNoUpgrade) {
  Start(100'000, 10'000);
  Open("my_gadget_1");
  Tap("Level up");
  UntilResting();
  EXPECT_TRUE(CanRead("Level 6"));
  Tap("Continue");
  Wait();
  EXPECT_TRUE(CanRead("Max level") && !CanTap("Level up") && !CanTap("Continue"));
  Open("my_gadget_3");
  Popup().OnLevelupSliderChanged(5);
  Tap("Level up");
  UntilResting();
  Tap("Continue");
  Wait();
  EXPECT_FALSE(Popup().ShowSlider);  // there is only one level left
  EXPECT_TRUE(CanRead("Level 6") && CanTap("Level up"));
}

TEST_F(GadgetLevelUpTest, TheRatingOfAGainDependsOnTheNumberOfLevels) {
  Start(0, 0);
  const auto rarity =
      The<GadgetService>()->GetGadgetRarityById(GadgetsConstants::RARITY_COMMON_ID);  // it gains 50 to 90 a level
  using enum ELevelUpRollRate;
  const std::tuple<int32_t, int64_t, ELevelUpRollRate> rises[] = {
      {1, 49, NoLabel},  {1, 50, NoLabel}, {1, 74, Great},    {1, 80, Amazing},  {1, 90, Perfect},  {1, 91, NoLabel},
      {5, 250, NoLabel}, {5, 360, Great},  {5, 400, Amazing}, {5, 420, Perfect}, {5, 450, Perfect}, {5, 451, NoLabel}};
  for (const auto& [levels, rise, rate] : rises) {
    EXPECT_EQ(GadgetLevelUpViewModel::EvaluateRollRate(*rarity, EStatBoostType::Attack, levels, rise), rate)
        << levels << " " << rise;
  }
  // Speed is never a primary stat.
  EXPECT_EQ(GadgetLevelUpViewModel::EvaluateRollRate(*rarity, EStatBoostType::Speed, 1, 60), NoLabel);
}

TEST_F(GadgetLevelUpTest, ForGoldOnlyThePriceIsShown) {
  Start(300, 12'345);
  MaterialRequirementItemViewModel& cell = Engine::SceneObject::Create("Cell").Add<MaterialRequirementItemViewModel>();
  const std::tuple<const char*, int32_t, const char*, bool> amounts[] = {{"gold", 500, "500", false},
                                                                         {"gold", 0, "300/0", true},
                                                                         {"gems", 0, "0", true},
                                                                         {"iron", 20'000, "12.3k/20k", false}};
  for (const auto& [item, amount, text, isEnough] : amounts) {
    cell.SetData(std::make_shared<MaterialDataInfo>(item, amount, The<InventoryFacade>(), *The<GameItemFacade>()));
    EXPECT_EQ(cell.MaterialAmount, text);
    EXPECT_EQ(cell.MaterialAvailable, isEnough) << item << amount;
  }
}

}  // namespace
}  // namespace Quib
