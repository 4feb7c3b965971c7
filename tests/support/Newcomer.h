#pragma once

#include "app/samples/server/Tutorial.h"
#include "app/samples/server/TutorialHand.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "tests/support/PlayedModes.h"

namespace Quib {

// A new player, who follows the tutorial up to a step, or to its end:
//   ASSERT_TRUE(PlayTo("first_battle 1")) << Story;
//   ASSERT_TRUE(PlayTo("none")) << Story;
struct Newcomer : PlayedModes {
  Engine::Ref<TutorialFacade> Tutorial;
  std::string Story;              // the steps of the tutorial so far
  int32_t Width = 0, Height = 0;  // 0: the size of the device's screen

  void SetUp() override {
    UnseenBattle::Decide = {};
    UnseenBattle::Begins.Clear();
    Server.RunAsPlayer(&Samples::BecomeNewcomer);
    Begin();
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
  }
  void Begin() {
    Start();
    if (Width > 0) Engine::Device().ScreenWidth = Width;
    if (Height > 0) Engine::Device().ScreenHeight = Height;
    Arrive();
  }
  void Restart() {  // for example after an error
    Reset();
    App->FramesUntil([] { return !Shows("INTRO") && !Shows("HOME"); });
    Arrive();
  }
  virtual void Arrive() {
    ASSERT_TRUE(App->FramesUntil(
        [frame = 0]() mutable {
          static constexpr const char* buttons[] = {"Agree", "Accept", "Retry", "OK"};
          const char* button = buttons[++frame / 5 % std::size(buttons)];
          if (frame % 5 == 0 && CanTap(button)) Touch(button);
          return Shows("INTRO") || Shows("HOME");
        },
        5000));
    Tutorial = Locator().Resolve<TutorialFacade>();
  }

  static std::string Place() { return Samples::TutorialHand::Place(); }

  // ---- Playing

  bool PlayTo(const std::string& place, int32_t frames = 8000) {
    const auto isThere = [&, hand = Samples::TutorialHand()]() mutable {
      hand.PlayFrame();
      if (!Story.ends_with(Place() + " ")) Story += Place() + " ";
      return Place() == place;
    };
    return App->FramesUntil(isThere, frames);
  }
  bool LeaveBattle() {  // taps the battle's own button
    return App->FramesUntil([frame = 0]() mutable {
      if (++frame % 5 == 0 && CanTap("Continue")) Touch("Continue");
      return State() == GameState::Home;
    });
  }

  // ---- The player's items

  static std::string Goods() {
    const auto amount = [](const char* item) { return std::to_string(Has(item)); };
    return amount("gold") + " gold " + amount("gems") + " gems " + amount("potion_small") + " potions";
  }
  std::string GoodsAtServer() {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    const auto amount = [](const auto& list, const char* item) {
      const auto found = std::ranges::find_if(list, [item](const auto& one) { return one.ItemId == item; });
      return std::to_string(found == list.end() ? 0 : int32_t(found->Quantity));
    };
    const auto& currencies = owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList;
    const auto& potions = owned->Items.PlayerPotionListResponse->PlayerPotionList;
    return amount(currencies, "gold") + " gold " + amount(currencies, "gems") + " gems " +
           amount(potions, "potion_small") + " potions";
  }
  int32_t Level(const std::string& character) {  // the value at the server
    const auto owned = Server.Player().Of<Samples::Inventory>();
    for (const auto& one : owned->Items.PlayerCharacterListResponse->PlayerCharacterList) {
      if (one.ItemId == character) return one.Level;
    }
    return 0;
  }
  bool HasServerCompletedTutorial() {  // whether the server has recorded the end of the tutorial
    const auto owned = Server.Player().Of<Samples::Inventory>();
    return !owned->Items.PlayerTutorialConfigListResponse->PlayerTutorialConfigList.at(0).CompletedGroupTags.empty();
  }
  static void ForgetTutorial() {  // simulates a device that doesn't know the tutorial's progress
    for (const auto key :
         {EPersistentDataKey::TutorialCompletedStepsIds, EPersistentDataKey::TutorialOnRailsRecoveryStepKey,
          EPersistentDataKey::FtueMarkedAsCompletedInBackend}) {
      PlayerPrefsPersistenceService::DeleteSavedData(key);
    }
    PlayerPrefsPersistenceService::Save();
  }
};

}  // namespace Quib
