#include "framework/Messaging/MessageRouter.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"

using namespace Morvent;

namespace MessageRouterTestWorld {

struct Damage {
  int32_t Amount = 0;
  bool operator==(const Damage&) const = default;
};
struct HeavyDamage : Damage {};
ENUM(Click, None, Open, Close);

std::string _calls;
struct Screen : Engine::Object {
  explicit Screen(std::string name = "") : Name(std::move(name)) {}
  void ReceiveDamage(const Damage& message) {
    _calls += Name + "damage" + std::to_string(message.Amount) + " ";
    if (Then) std::exchange(Then, nullptr)();
  }
  void ReceiveCopy(Damage message) { message.Amount = -1; }
  void ReceiveValue(const Damage&) { _calls += Name + "value "; }
  void ReceiveAny(const Engine::Any& message) { _calls += Name + "any:" + Engine::TypeName(message.Kind()) + " "; }
  void ReceiveText(const std::string& text) {
    _calls += Name + text + " ";
    if (Then) std::exchange(Then, nullptr)();
  }
  void ReceiveClick(const Click& click) { _calls += Name + Engine::EnumName(click) + " "; }
  void ReceiveNumber(const std::string& text, int32_t number) { _calls += Name + text + std::to_string(number) + " "; }
  void ReceiveObject(const std::string& text, const Engine::Any&) { _calls += Name + text + "? "; }

  std::string Name;
  std::function<void()> Then;
};

struct MessageRouterTest : testing::Test {
  Engine::Application App;
  Screen A{"a."}, B{"b."}, C{"c."};

  template <class... T>
  static std::string Raise(const T&... message) {
    _calls.clear();
    MessageRouter::RaiseMessage(message...);
    return _calls;
  }
  static std::string RaiseText(const std::string& text) { return Raise(text); }
};

TEST_F(MessageRouterTest, ListenersAreCalledByTypeThenByValueThenGlobally) {
  MessageRouter::AddGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&A));
  MessageRouter::AddListener<Damage>(Damage{2}, Engine::Bind<&Screen::ReceiveValue>(&A));
  MessageRouter::AddListener<Damage>(Engine::Bind<&Screen::ReceiveCopy>(&A));
  for (Screen* screen : {&B, &A, &B}) {
    MessageRouter::AddListener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(screen));
  }
  EXPECT_EQ(Raise(Damage{2}), "b.damage2 a.damage2 a.value a.any:Damage ");
  B.Then = [] { MessageRouter::RaiseMessage(Damage{2}); };
  EXPECT_EQ(Raise(Damage{1}), "b.damage1 b.damage2 a.damage2 a.value a.any:Damage a.damage1 a.any:Damage ");
  EXPECT_EQ(Raise(HeavyDamage{{2}}), "a.any:HeavyDamage ");
  EXPECT_EQ(Raise<Damage>(HeavyDamage{{3}}), "b.damage3 a.damage3 a.any:Damage ");

  MessageRouter::RemoveListener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(&B));
  EXPECT_EQ(Raise(Damage{1}), "a.damage1 a.any:Damage ");
  MessageRouter::RemoveAllListeners<Damage>();
  MessageRouter::RemoveGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&A));
  EXPECT_EQ(Raise(Damage{2}), "a.value ");
}

TEST_F(MessageRouterTest, OnlyListenersForAValueReceiveIt) {
  for (Screen* screen : {&A, &B, &A}) {
    MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(screen));
  }
  MessageRouter::AddListener<std::string>("close", Engine::Bind<&Screen::ReceiveText>(&A));
  MessageRouter::AddListener(Click::Open, Engine::Bind<&Screen::ReceiveClick>(&A));
  EXPECT_EQ(RaiseText("open"), "a.open b.open ");
  EXPECT_EQ(RaiseText("Open"), "");
  EXPECT_EQ(RaiseText("close"), "a.close ");
  EXPECT_EQ(Raise(Click::Open), "a.Open ");
  EXPECT_EQ(Raise(Click::Close), "");

  MessageRouter::RemoveListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(&A));
  MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(&A));
  EXPECT_EQ(RaiseText("open"), "b.open a.open ");
  B.Then = [&] { MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(&C)); };
  EXPECT_EQ(RaiseText("open"), "b.open a.open c.open ");
  B.Then = [] { MessageRouter::RemoveAllListeners<std::string>("open"); };
  EXPECT_EQ(RaiseText("open"), "b.open ");
  EXPECT_EQ(RaiseText("open"), "");
  EXPECT_EQ(RaiseText("close"), "a.close ");
}

TEST_F(MessageRouterTest, AnErrorStopsOnlyTheDeliveryByValue) {
  MessageRouter::AddGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&A));
  for (Screen* screen : {&A, &B}) {
    MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(screen));
  }
  A.Then = [] { throw Engine::Error("Stuck"); };
  EXPECT_EQ(RaiseText("open"), "a.open a.any:" + Engine::TypeName<std::string>() + " ");
  EXPECT_EQ(Engine::Log::Lines().back().Text, "[Signal] Error calling Screen.ReceiveText(open): Error: Stuck");
  EXPECT_TRUE(RaiseText("open").starts_with("a.open b.open "));
}

TEST_F(MessageRouterTest, MessagesWithAParameterHaveTheirOwnListeners) {
  MessageRouter::AddGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&A));
  MessageRouter::AddListener<std::string>(Engine::Bind<&Screen::ReceiveText>(&A));
  MessageRouter::AddListener<std::string, int32_t>("hit", Engine::Bind<&Screen::ReceiveNumber>(&A));
  MessageRouter::AddListener<std::string, int32_t>("hit", Engine::Bind<&Screen::ReceiveNumber>(&A));
  MessageRouter::AddListener<std::string, Engine::Any>("hit", Engine::Bind<&Screen::ReceiveObject>(&A));
  const std::string hit = "hit";
  EXPECT_EQ(Raise(hit, 3), "a.hit3 ");
  EXPECT_EQ(Raise(hit, Engine::Any(3)), "a.hit? ");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(Raise(hit, Click::Open), "");
  EXPECT_EQ(Raise(std::string("miss"), 3), "");
  MessageRouter::Reset();
  EXPECT_EQ(Raise(hit, 3), "a.hit3 ");
  MessageRouter::RemoveListener<std::string, int32_t>("hit", Engine::Bind<&Screen::ReceiveNumber>(&A));
  MessageRouter::RemoveAllListeners<std::string, Engine::Any>("hit");
  EXPECT_EQ(Raise(hit, 3) + Raise(hit, Engine::Any(3)), "");

  EXPECT_EQ(std::ranges::count_if(Engine::Log::Lines(),
                                  [](const Engine::LogLine& line) {
                                    return line.Text.starts_with("static std::") &&
                                           line.Text.ends_with(",MessageRouterTestWorld::Click");
                                  }),
            1);  // a new pair of types is announced once
}

TEST_F(MessageRouterTest, SentMessageTypesAreKnownBeforeAnyIsSent) {
  struct OnlyReceived {};
  EXPECT_TRUE(MessageRouter::IsSent("HeavyDamage"));
  MessageRouter::AddListener<OnlyReceived>([](const OnlyReceived&) {});
  EXPECT_FALSE(MessageRouter::IsSent("OnlyReceived") || MessageRouter::IsSent("heavydamage") ||
               MessageRouter::IsSent(""));
}

TEST_F(MessageRouterTest, AResetRemovesAllButGlobalListeners) {
  MessageRouter::AddGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&C));
  auto listen = [&] {
    for (Screen* screen : {&A, &B}) {
      MessageRouter::AddListener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(screen));
      MessageRouter::AddListener(Damage{1}, Engine::Bind<&Screen::ReceiveValue>(screen));
    }
  };
  listen();
  _calls.clear();
  MessageRouter::Reset();
  EXPECT_EQ(_calls, "c.any:ResetMessage ");
  EXPECT_EQ(Raise(Damage{1}), "c.any:Damage ");
  listen();
  // A listener resets the router: the remaining listeners of the same message are skipped.
  A.Then = MessageRouter::Reset;
  EXPECT_EQ(Raise(Damage{1}), "a.damage1 c.any:ResetMessage c.any:Damage ");
  EXPECT_EQ(Raise(Damage{1}), "c.any:Damage ");
}

template <size_t I>
struct New {};

TEST_F(MessageRouterTest, MessagesSentByRemovedListenersDoNotBreakAReset) {
  const auto say = []<size_t... I>(std::index_sequence<I...>) { (MessageRouter::RaiseMessage(New<I>()), ...); };
  auto last = std::make_shared<Engine::Finally>([=] { say(std::make_index_sequence<100>()); });
  MessageRouter::AddListener<Damage>(Engine::Bind(&A, [last = std::move(last)](const Damage&) {}));
  MessageRouter::Reset();
  EXPECT_EQ(Raise(Damage{1}), "");
}

TEST_F(MessageRouterTest, AResetDuringADeliveryByValueLetsItFinish) {
  for (Screen* screen : {&A, &B}) {
    MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(screen));
  }
  A.Then = MessageRouter::Reset;
  EXPECT_EQ(RaiseText("open"), "a.open b.open ");
  EXPECT_EQ(RaiseText("open"), "");
}

TEST_F(MessageRouterTest, AListenerDestroyedDuringADeliveryDoesNotAffectOthers) {
  auto gone = std::make_unique<Screen>("gone.");
  for (Screen* screen : {gone.get(), &A, &B}) {
    MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(screen));
  }
  A.Then = [&] {
    gone.reset();
    MessageRouter::RaiseMessage(std::string("open"));
    MessageRouter::AddListener<std::string>("open", Engine::Bind<&Screen::ReceiveText>(&C));
  };
  EXPECT_EQ(RaiseText("open"), "gone.open a.open a.open b.open b.open c.open ");
}

TEST_F(MessageRouterTest, TheEditorCountsListeners) {
  EXPECT_EQ(MessageRouter::GetCurrentListeners(), nullptr);
  DebugListenersEditorStrategy strategy;
  auto items = [&] {
    std::string text;
    for (const DebugListenerItem& item : *strategy.GetItems()) {
      text += item.MessageType + "/" + item.ClassName + "." + item.Method + ":" + std::to_string(item.Count) + " ";
    }
    return text;
  };
  const auto ofA = MakeHandler(MessageRouter::Listener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(&A)));
  const auto ofB = MakeHandler(MessageRouter::Listener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(&B)));
  strategy.AddListener(*ofA, typeid(Damage));
  strategy.AddListener(*ofA, "OnBeforeViewStateChange");
  strategy.AddListener(*ofB, typeid(Damage));
  EXPECT_EQ(items(), "Damage/Screen.ReceiveDamage:2 OnBeforeViewStateChange/Screen.ReceiveDamage:1 ");
  strategy.RemoveListener(*ofA, typeid(Damage));
  strategy.RemoveListener(*ofA, "OnBeforeViewStateChange");
  strategy.RemoveListener(*ofA, "OnAfterViewStateChange");
  EXPECT_EQ(items(), "Damage/Screen.ReceiveDamage:1 ");
  strategy.RemoveListener(*ofB, typeid(Damage));
  EXPECT_EQ(items(), "");
}

TEST(MessageRouterInEditorTest, TheNextApplicationStartsWithoutListeners) {
  Screen screen;
  {
    Engine::Application app;
    Engine::Device().IsEditor = true;
    for (int i = 0; i < 2; ++i) MessageRouter::AddListener<Damage>(Engine::Bind<&Screen::ReceiveDamage>(&screen));
    MessageRouter::AddGlobalListener(Engine::Bind<&Screen::ReceiveAny>(&screen));
    MessageRouter::AddListener<std::string, int32_t>("hit", Engine::Bind<&Screen::ReceiveNumber>(&screen));
    ASSERT_EQ(MessageRouter::GetCurrentListeners()->size(), 1u);
    // The second subscription is counted, although the signal has ignored it as a duplicate.
    EXPECT_EQ(MessageRouter::GetCurrentListeners()->front().Count, 2);
    MessageRouter::AddListener<Click>(Engine::Bind<&Screen::ReceiveClick>(&screen));
    MessageRouter::RemoveAllListeners<Click>();
    EXPECT_TRUE(MessageRouter::GetCurrentListeners()->empty());
  }
  Engine::Application app;
  _calls.clear();
  MessageRouter::RaiseMessage(Damage{1});
  MessageRouter::RaiseMessage(std::string("hit"), 3);
  EXPECT_EQ(_calls, "");
  EXPECT_EQ(MessageRouter::GetCurrentListeners(), nullptr);
}

}  // namespace MessageRouterTestWorld
