#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scenes.h"
#include "framework/Messaging/DebugMessenger.h"
#include "framework/Messaging/Unused/MessageDispatcher.h"
#include "framework/Messaging/Unused/MessageDispatcherOnCollision.h"
#include "framework/Messaging/Unused/SetAnimatorParameterOnMessage.h"

using namespace Morvent;

namespace {

std::string _calls;
struct Receiver : Engine::Object {
  void ReceiveText(const std::string& text) { _calls += text + " "; }
  void ReceiveNumber(const std::string& text, int32_t number) { _calls += text + std::to_string(number) + " "; }
};

struct MessageComponentsTest : testing::Test {
  Engine::Application App;
  Receiver Listener;

  MessageComponentsTest() {
    App.Start();
    _calls.clear();
    MessageRouter::AddListener<std::string>(Engine::Bind<&Receiver::ReceiveText>(&Listener));
    MessageRouter::AddListener<std::string, int32_t>("hit", Engine::Bind<&Receiver::ReceiveNumber>(&Listener));
  }
  static Engine::SceneObject& Make(const std::string& json) {
    return Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(json));
  }
  static std::string Received() { return std::exchange(_calls, ""); }
};

TEST_F(MessageComponentsTest, MessagesAreDispatchedByName) {
  auto& object = Make(R"({ "type": "Template", "name": "Door", "StringMessageDispatcher": {
    "MessageNames": ["Open", "close", "OPEN"],
    "MessagesToSend": [{ "MessageToSend": "one" }, { "MessageToSend": "two" }, { "MessageToSend": "three" }] } })");
  object.Call("DispatchByName", "open");
  EXPECT_EQ(Received(), "one three ");
  object.Call("DispatchByName", "shut");
  EXPECT_EQ(Received(), "");
  object.Call("DispatchMessage", "open");
  EXPECT_EQ(Received(), "open ");

  object.Find<StringMessageDispatcher>()->MessagesToSend.pop_back();
  Engine::Log::Clear();
  object.Call("DispatchByName", "open");
  EXPECT_EQ(Received(), "one ");
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_EQ(Engine::Log::Lines()[0].Text,
            "The dispatcher of Door has 3 names for 2 messages. The extra names raise nothing.");
}

TEST_F(MessageComponentsTest, ACollisionDispatchesItsMessageIfEnabled) {
  auto& object = Make(R"({ "type": "Template", "name": "Rock", "BoxCollider": {},
    "StringMessageDispatcherOnCollision": {
      "MessageOnCollisionEnter": { "MessageToSend": "begin" },
      "MessageOnCollisionExit": { "MessageToSend": "end", "DispatchMessage": true },
      "MessageOnTriggerEnter": { "MessageToSend": "enter", "DispatchMessage": true },
      "MessageOnTriggerExit": { "MessageToSend": "leave", "DispatchMessage": true } },
    "StringMessageDispatcherOnCollisionWithIntParam": {
      "MessageOnCollisionEnter": { "MessageToSend": "hit", "Param": 3, "DispatchMessage": true } } })");
  auto& other = *object.Find<Engine::BoxCollider>();
  for (auto [kind, received] : {std::pair(Engine::Contact::CollisionBegin, "hit3 "),
                                {Engine::Contact::CollisionEnd, "end "},
                                {Engine::Contact::TriggerEnter, "enter "},
                                {Engine::Contact::TriggerLeave, "leave "}}) {
    for (auto* handler : object.FindAll<Engine::ContactHandler>()) handler->HandleContact(kind, other);
    EXPECT_EQ(Received(), received);
  }
}

TEST_F(MessageComponentsTest, AMessageSetsAnAnimatorsParameter) {
  auto& object = Make(R"({ "type": "Template", "name": "Panel",
    "Animator": { "Controller": { "Parameters": { "open": false, "page": 0, "size": 0.0, "flash": "trigger" },
                                  "Layers": [{ "Name": "Base", "States": { "off": {} } }] } },
    "SetAnimatorBoolOnStringMessage": { "Message": "Open", "ParameterToSet": "open", "ValueToSet": true },
    "SetAnimatorIntOnStringMessage": [
      { "Message": "page", "ParameterToSet": "page", "ValueToSet": 9, "GetValueFromMessage": true } ],
    "SetAnimatorFloatOnStringMessage": { "Message": "Open", "ParameterToSet": "size", "ValueToSet": 1.5 },
    "SetAnimatorTriggerOnStringMessage": { "Message": "flash", "ParameterToSet": "flash" } })");
  auto animator = object.Find<Engine::Animator>();
  auto values = [&] {
    std::string text;
    for (const char* name : {"open", "page", "size", "flash"}) {
      text += Engine::Any(animator->Get(name)).ToText() + " ";
    }
    return text;
  };
  MessageRouter::RaiseMessage<std::string>("open");
  EXPECT_EQ(values(), "0 0 0 0 ");
  MessageRouter::RaiseMessage<std::string>("Open");
  MessageRouter::RaiseMessage<std::string>("page", 5);
  MessageRouter::RaiseMessage<std::string>("flash", 5);  // the component listens to the message without a parameter
  EXPECT_EQ(values(), "1 5 1.5 0 ");
  animator->SetBool("open", false);
  MessageRouter::RaiseMessage<std::string>("Open", false);
  MessageRouter::RaiseMessage<std::string>("page");
  MessageRouter::RaiseMessage<std::string>("flash", Engine::Any(5));
  EXPECT_EQ(values(), "1 0 1.5 1 ");

  for (bool isActive : {false, true}) {
    object.SetActive(isActive);
    animator->SetBool("open", false);
    MessageRouter::RaiseMessage<std::string>("Open");
    EXPECT_EQ(animator->Get("open"), isActive ? 1 : 0);
  }
}

struct Tower : Engine::Component {
  DESCRIBED(Tower)
};
DESCRIBE(Tower, Engine::Component);

TEST_F(MessageComponentsTest, TheMessengerLogsMessagesWithTheirSender) {
  auto& tower = Engine::SceneObject::Create("tower").Add<Tower>();
  Engine::Log::Clear();
  DebugMessenger::LogWarningFormat(&tower, "{0}, {1}, {2}", "a", 2.5);
  DebugMessenger::LogErrorFormat<Tower>(nullptr, "{0} {7}", 1);  // invalid format
  DebugMessenger::LogPlainFormat("{0} of {1}", {1, 2}, tower);
  DebugMessenger::Log("{0}", tower);
  std::string lines;
  for (const Engine::LogLine& line : Engine::Log::Lines()) {
    lines += Engine::EnumName(line.Level) + (line.Context == Engine::Ref<Engine::Object>(tower) ? "+ " : " ") +
             line.Text + "\n";
  }
  EXPECT_EQ(lines, "Warning+ [Tower] a, 2.5, 0\nError [Tower] {0} {7}\nInfo+ 1 of 2\nInfo+ {0}\n");
}

TEST_F(MessageComponentsTest, EachDebugIdHasItsOwnSwitch) {
  EXPECT_FALSE(DebugMessenger::CheckDebugActivation("sound"));
  // There is no messenger yet that could store the switch.
  EXPECT_FALSE(DebugMessenger::CheckDebugActivation("sound"));
  auto& object = Make(R"({ "type": "Template", "name": "Debug", "DebugMessenger": { "DebugSettings": [
    { "DebugId": "Tower", "Active": false }, { "DebugId": "Tower", "Active": true } ] } })");
  EXPECT_FALSE(DebugMessenger::CheckDebugActivation<Tower>());
  EXPECT_FALSE(DebugMessenger::CheckDebugActivation("sound"));
  EXPECT_TRUE(DebugMessenger::CheckDebugActivation("sound"));
  EXPECT_EQ(object.Find<DebugMessenger>()->DebugSettings.size(), 3u);
  Engine::Destroy(object);
  EXPECT_FALSE(DebugMessenger::CheckDebugActivation("sound"));
}

}  // namespace
