// The developers' way to open any screen: the key "[", then a button.
#include "app/samples/server/Inventory.h"
#include "engine/core/Log.h"
#include "engine/ui/Pointer.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct StatesTest : StartedGame {};

TEST_F(StatesTest, AKeyAndATapOpenAnyScreen) {
  Start();
  ASSERT_TRUE(GoHome());
  Engine::Input::PressKey("[");
  Wait();
  Tap("COLLECTION_STATS");
  Wait();
  Engine::Input::PressKey("[");
  Wait();
  EXPECT_TRUE(CanSee("COLLECTION_STATS"));
}

// A screen that is opened by its button gets no context, and must be able to handle that.
TEST_F(StatesTest, EachScreenOpensWithoutAContext) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto states = Morvent::UIManager::Instance().PossibleStateMap;
  for (const auto& [state, layer] : states) {
    if (layer < 0 || layer == Morvent::UIManager::DebugLayerIndex || state == "INTRO") continue;  // it ends by itself
    SCOPED_TRACE(state);
    Engine::Log::Clear();
    Morvent::UIManager::Instance().ChangeState(state);
    Wait();
    for (const auto& line : Engine::Log::Lines()) EXPECT_NE(line.Level, Engine::Severity::Exception) << line.Text;
    if (layer > 0) {
      Morvent::UIManager::Instance().DisableLayer(layer);
    } else {
      ASSERT_TRUE(GoHome());
    }
  }
}

TEST_F(StatesTest, ChangesAtTheServerReachTheGame) {
  Start();
  ASSERT_TRUE(GoHome());
  const auto inventory = The<InventoryFacade>();
  const int32_t gold = inventory->GetItemQuantity("gold");
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gold", 500); });
  inventory->UpdatePlayerModels({});
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(inventory->GetItemQuantity("gold"), gold + 500);
}

}  // namespace
}  // namespace Quib
