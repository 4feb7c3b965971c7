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
  std::string Reported;  // messages and states, in their order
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
        [this](const PromotionMessage& message) { Reported += message.League + " "; });
    screens.OnAfterViewStateChange.Add([this](const auto&, const std::string& next, int32_t, const auto&) {
      if (next != "NONE") Reported += next + " ";
    });
  }
  std::string ReportedAfter(const std::string& state) {
    UIManager::Instance().ChangeState(state);
    App->Frames(5);
    return std::exchange(Reported, "");
  }
  template <class T, class... A>
  void Add(A&&... arguments) {
    Queue->Enqueue(std::make_shared<T>(std::forward<A>(arguments)...));
  }
};

TEST_F(QueueCommandsTest, EachCommandRunsWhereItInterruptsNothing) {
  UIManager::Instance().ChangeState("HELP");
  App->Frames(5);
  Reported.clear();
  const auto priority = EQueuePriority::UIState_LeaguePromotion;
  Add<ChangeStateMessageQueueCommand<PromotionMessage>>("PROMOTION", PromotionMessage{"gold"}, priority);
  Add<ChangeStateHomeOrAllianceCommand>("KICKED", EQueuePriority::UIState_AllianceKickFeedback);
  App->Frames(5);
  EXPECT_EQ(Reported, "");
  Add<ChangeStateMessageAnywhereQueueCommand<PromotionMessage>>("PROMOTION", PromotionMessage{"silver"}, priority);
  App->Frames(5);
  EXPECT_EQ(std::exchange(Reported, ""), "silver PROMOTION ");
  const Engine::Any context =
      UIManagerUtils::GetContextForState("PROMOTION");  // in case the popup has missed the message
  EXPECT_EQ(context.Get<PromotionMessage>().League, "silver");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(ReportedAfter("SHOP"), "SHOP ");
  EXPECT_EQ(ReportedAfter("ALLIANCE_SEARCH"), "ALLIANCE_SEARCH KICKED ");
  UIManager::Instance().DisableLayer(1);
  EXPECT_EQ(ReportedAfter("HOME"), "HOME gold PROMOTION ");
}

TEST_F(QueueCommandsTest, ABattleReturnsToTheScreenBeforeTeamSelection) {
  auto back = Glidan::ServiceFactory::Instance().Resolve<BackButtonFacade>();
  for (const char* state : {"SHOP", "TEAMS"}) UIManager::Instance().ChangeState(state);
  back->SaveBeforeTeamSelectionState();
  App->Frames(5);
  Reported.clear();
  Add<GoToBeforeTeamSelectionCommand>();
  App->Frames(5);
  EXPECT_TRUE(Queue->IsEmpty());
  EXPECT_EQ(ReportedAfter("HOME"), "HOME ");
  Add<GoToBeforeTeamSelectionCommand>();
  App->Frames(5);
  EXPECT_EQ(Reported, "TEAMS ");
}

TEST_F(QueueCommandsTest, ReturningHomeFromABattleDoesNotBlockTheQueue) {
  Glidan::ServiceFactory::Instance().Resolve<BackButtonFacade>()->SaveBeforeTeamSelectionState();
  App->Frames(5);
  Reported.clear();
  Add<GoToBeforeTeamSelectionCommand>();
  Add<ChangeStateFromHomeScreenCommand>("PROMOTION", EQueuePriority::UIState_LeaguePromotion);
  App->Frames(5);
  EXPECT_EQ(Reported, "PROMOTION ");
}

struct Broken : BaseQueueCommand {
  Broken() : BaseQueueCommand(EQueuePriority::Action_ExecuteAtCityBuilder, false, true) {}
  bool CanExecute() override { throw Engine::Error("Nobody knows."); }
};

TEST_F(QueueCommandsTest, AFailedCommandDoesNotBlockTheQueue) {
  Add<Broken>();
  Add<CallbackQueueCommand>([this] { Reported += "done "; }, EQueuePriority::Action_UnlockDailyChallengeAnim);
  App->Frames(5);
  EXPECT_EQ(Reported, "done ");
}

}  // namespace
}  // namespace Quib
