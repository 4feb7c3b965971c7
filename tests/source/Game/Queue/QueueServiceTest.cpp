#include "source/Game/Queue/QueueService.h"

#include <gtest/gtest.h>

#include "engine/assets/Resources.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/PopupManagerService.h"
#include "tests/support/TestScene.h"

namespace Quib {

using Morvent::UIManager;

struct Popup : BaseQueueCommand {
  static inline std::string Shown;
  std::string Name;
  bool IsWanted = true;
  Popup(std::string name, int32_t priority) : BaseQueueCommand({}, false, true), Name(std::move(name)) {
    Priority = priority;
  }
  bool IsValid() override { return IsWanted && BaseQueueCommand::IsValid(); }
  bool ContainsContext(const Engine::Any& context) const override {
    return context.IsNone() || context.ToText() == Name;
  }
  void Execute() override {
    Shown += Name + " ";
    BaseQueueCommand::Execute();
  }
};

struct QueueServiceTest : testing::Test, TestScene {
  QueueService* Queue = nullptr;
  QueueServiceTest() {
    Popup::Shown.clear();
    Folder.Write("BuiltIn/popup_manager_config.asset",
                 R"({ "type": "PopupManagerConfigSO", "QueueCommandTypes": ["Offer"] })");
    Load("");
    for (const char* state : {"HOME", "SHOP", "LOGIN_CALENDAR"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().ChangeState("HOME");
    Queue = Glidan::ServiceFactory::Instance().Resolve<QueueService>().Get();
  }
  template <class T = Popup>
  T& Add(const std::string& name, int32_t priority = 5) {
    auto popup = std::make_shared<T>(name, priority);
    Queue->Enqueue(popup);
    return *popup;
  }
  void ExpectShown(const std::string& names) {
    App->Frames(5);
    EXPECT_EQ(std::exchange(Popup::Shown, ""), names);
  }
  void Visit(const std::string& state) {
    UIManager::Instance().ChangeState(state);
    App->Frames(3);
  }
};

TEST_F(QueueServiceTest, CommandsRunSinglyByPriorityThenByArrival) {
  Add("late", 9), Add("first", 4), Add("later", 9), Add("second", 4);
  Visit("SHOP");
  ExpectShown("");  // paused until the game is loaded
  Queue->Resume();
  ExpectShown("first ");
  Visit("HOME");
  ExpectShown("second ");
  Visit("SHOP");
  ExpectShown("late ");
  Visit("HOME");
  ExpectShown("later ");
}

TEST_F(QueueServiceTest, AWaitingCommandDoesNotBlockOthers) {
  Queue->Resume();
  Visit("SHOP");
  Add("home", 1).AddConstraint(AtHomeScreenStateConstraint::Instance());
  ExpectShown("");
  Popup& outdated = Add("outdated", 2);
  outdated.AddConstraint(std::make_shared<AtOneOfTheseUiStatesConstraint>(std::vector<std::string>{"home"}));
  Add("here", 3).AddConstraint(std::make_shared<NotAtOneOfTheseUiStatesConstraint>(std::vector<std::string>{"HOME"}));
  ExpectShown("here ");
  EXPECT_TRUE(Queue->QueueContainsCommand<Popup>("home"));
  EXPECT_FALSE(Queue->QueueContainsCommand<Popup>("here"));
  outdated.IsWanted = false;
  Visit("HOME");
  ExpectShown("home ");
  EXPECT_TRUE(Queue->IsEmpty());
}

TEST_F(QueueServiceTest, TriggersCanBeIgnored) {
  Add("a"), Add("b"), Add("c");
  Queue->TryExecute();  // directly, though it is paused
  EXPECT_EQ(std::exchange(Popup::Shown, ""), "a ");
  Queue->IgnoreNextTrigger();
  Queue->Resume();
  ExpectShown("");
  Queue->Active = false;
  Queue->TryExecute();
  ExpectShown("");
  Queue->Dispose();
  EXPECT_TRUE(Queue->Active);
  Queue->TryExecute();
  ExpectShown("");
}

struct Offer : Popup {
  using Popup::Popup;
};

TEST_F(QueueServiceTest, OffersAreLimitedAtHomeAndPerSession) {
  auto config = PopupManagerConfigSO::Instance();
  Queue->Resume();
  Add<Offer>("too early");
  ExpectShown("");
  config->PopupManagerConfigData = {.MaxPopupsThisSession = 3, .MaxPopupsHome = 2};
  config->ConfigIsReady = true;
  for (const char* name : {"2", "3", "4", "5"}) Add<Offer>(name);
  Add("uncounted", 9);
  for (int32_t i = 0; i < 5; ++i) Queue->TryExecute();
  EXPECT_EQ(std::exchange(Popup::Shown, ""), "too early 2 uncounted ");
  config->PopupCountHome = 0;  // as after the player has left the home screen
  for (int32_t i = 0; i < 5; ++i) Queue->TryExecute();
  EXPECT_EQ(std::exchange(Popup::Shown, ""), "3 ");
}

}  // namespace Quib
