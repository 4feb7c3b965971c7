#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct PromotionMessage {
  std::string League;
};

struct QueueCommandsTest : testing::Test, TestScene {
  Engine::Ref<QueueService> Queue;
  std::string Told;  // messages and states, in their order
  QueueCommandsTest() {
    Load("");
    auto& screens = UIManager::Instance();
    for (const char* state : {"HOME", "SHOP", "ALLIANCE_SEARCH", "TEAMS"}) screens.RegisterState(0, state);
    for (const char* state : {"HELP", "PROMOTION", "KICKED"}) screens.RegisterState(1, state);
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.Resolve<QuibStateManager>()->RequestStateChange(GameState::Home);
    locator.Resolve<BackButtonFacade>();
    screens.ChangeState("HOME");
    Queue = locator.Resolve<QueueService>();
    Queue->Resume();
    Morvent::MessageRouter::AddListener<PromotionMessage>(
        [this](const PromotionMessage& message) { Told += message.League + " "; });
    screens.OnAfterViewStateChange.Add([this](const auto&, const std::string& next, int32_t, const auto&) {
      if (next != "NONE") Told += next + " ";
    });
  }
  std::string ToldAfter(const std::string& state) {
    UIManager::Instance().ChangeState(state);
    App->Frames(5);
    return std::exchange(Told, "");
  }
  template <class T, class... A>
  void Add(A&&... arguments) {
    Queue->Enqueue(std::make_shared<T>(std::forward<A>(arguments)...));
  }
};

TEST_F(QueueCommandsTest, EachCommandRunsWhereItInterruptsNothing) {
  UIManager::Instance().ChangeState("HELP");
  App->Frames(5);
  Told.clear();
  const auto priority = EQueuePriority::UIState_LeaguePromotion;
  Add<ChangeStateMessageQueueCommand<PromotionMessage>>("PROMOTION", PromotionMessage{"gold"}, priority);
  Add<ChangeStateHomeOrAllianceCommand>("KICKED", EQueuePriority::UIState_AllianceKickFeedback);
  App->Frames(5);
  EXPECT_EQ(Told, "");
  Add<ChangeStateMessageAnywhereQueueCommand<PromotionMessage>>("PROMOTION", PromotionMessage{"silver"}, priority);
  App->Frames(5);
  EXPECT_EQ(std::exchange(Told, ""), "silver PROMOTION ");
  const Engine::Any context =
      UIManagerUtils::GetContextForState("PROMOTION");  // in case the popup has missed the message
  EXPECT_EQ(context.Get<PromotionMessage>().League, "silver");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(ToldAfter("SHOP"), "SHOP ");
  EXPECT_EQ(ToldAfter("ALLIANCE_SEARCH"), "ALLIANCE_SEARCH KICKED ");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(ToldAfter("HOME"), "HOME gold PROMOTION ");
}

TEST_F(QueueCommandsTest, ABattleReturnsToTheScreenBeforeTeamSelection) {
  auto back = Glidan::ServiceFactory::Instance().Resolve<BackButtonFacade>();
  for (const char* state : {"SHOP", "TEAMS"}) UIManager::Instance().ChangeState(state);
  back->SaveBeforeTeamSelectionState();
  App->Frames(5);
  Told.clear();
  Add<GoToBeforeTeamSelectionCommand>();
  App->Frames(5);
  EXPECT_TRUE(Queue->IsEmpty());
  EXPECT_EQ(ToldAfter("HOME"), "HOME ");
  Add<GoToBeforeTeamSelectionCommand>();
  App->Frames(5);
  EXPECT_EQ(Told, "TEAMS ");
}

TEST_F(QueueCommandsTest, ReturningHomeFromABattleDoesNotBlockTheQueue) {
  Glidan::ServiceFactory::Instance().Resolve<BackButtonFacade>()->SaveBeforeTeamSelectionState();
  App->Frames(5);
  Told.clear();
  Add<GoToBeforeTeamSelectionCommand>();
  Add<ChangeStateFromHomeScreenCommand>("PROMOTION", EQueuePriority::UIState_LeaguePromotion);
  App->Frames(5);
  EXPECT_EQ(Told, "PROMOTION ");
}

struct Broken : BaseQueueCommand {
  Broken() : BaseQueueCommand(EQueuePriority::Action_ExecuteAtCityBuilder, false, true) {}
  bool CanExecute() override { throw Engine::Error("Nobody knows."); }
};

TEST_F(QueueCommandsTest, AFailedCommandDoesNotBlockTheQueue) {
  Add<Broken>();
  Add<CallbackQueueCommand>([this] { Told += "done "; }, EQueuePriority::Action_UnlockDailyChallengeAnim);
  App->Frames(5);
  EXPECT_EQ(Told, "done ");
}

}  // namespace
}  // namespace Quib
