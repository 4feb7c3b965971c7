#include "framework/Messaging/Signal.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"

using namespace Morvent;

namespace {

// Records its name and the received value, then runs an action set by the test.
struct Listener : Engine::Object {
  Listener(std::string& calls, std::string name) : _calls(calls), _name(std::move(name)) {}
  void Receive(const int32_t& number) {
    _calls += _name + std::to_string(number) + " ";
    if (Then) Then(number);
  }
  Signal<int32_t>::Listener Handler() { return Engine::Bind<&Listener::Receive>(this); }
  std::function<void(int32_t)> Then;

 private:
  std::string& _calls;
  std::string _name;
};

struct SignalTest : testing::Test {
  std::string Calls;
  Morvent::Signal<int32_t> Signal;
  Listener A{Calls, "a"}, B{Calls, "b"}, C{Calls, "c"}, Once{Calls, "o"};

  SignalTest() { Engine::Log::Clear(); }
  std::string Dispatch(int32_t number) {
    Calls.clear();
    Signal.Dispatch(number);
    return Calls;
  }
  static std::vector<std::string> Lines() {
    std::vector<std::string> lines;
    for (const Engine::LogLine& line : Engine::Log::Lines()) lines.push_back(line.Text);
    return lines;
  }
};

TEST_F(SignalTest, RegularListenersAreCalledInOrderBeforeOneTimeOnes) {
  Signal.AddOnce(Once.Handler());
  for (Listener* listener : {&B, &A, &B}) Signal.AddListener(listener->Handler());
  Signal.AddOnce(A.Handler());
  Signal.RemoveListener(Once.Handler());  // doesn't remove listeners added by AddOnce
  EXPECT_EQ(Dispatch(1), "b1 a1 o1 a1 ");
  EXPECT_EQ(Dispatch(2), "b2 a2 ");
  Signal.RemoveListener(B.Handler());
  EXPECT_EQ(Dispatch(3), "a3 ");
  Signal.RemoveAllListeners();
  EXPECT_EQ(Dispatch(4), "");
  EXPECT_TRUE(Lines().empty());
}

TEST_F(SignalTest, AListenerRemovedDuringADispatchIsNotCalled) {
  for (Listener* listener : {&A, &B, &C}) Signal.AddListener(listener->Handler());
  A.Then = [&](int32_t number) {
    Signal.RemoveListener(A.Handler());
    Signal.RemoveListener(C.Handler());
    if (number == 1) Signal.Dispatch(2);  // the nested dispatch skips both, too
  };
  EXPECT_EQ(Dispatch(1), "a1 b2 b1 ");
  EXPECT_EQ(Dispatch(3), "b3 ");
  B.Then = [&](int32_t) {
    Signal.RemoveAllListeners();
    Signal.AddListener(C.Handler());
  };
  Signal.AddListener(A.Handler());
  EXPECT_EQ(Dispatch(4), "b4 c4 ");
  EXPECT_EQ(Dispatch(5), "c5 ");
}

TEST_F(SignalTest, AListenerAddedDuringADispatchIsCalled) {
  Signal.AddListener(A.Handler());
  A.Then = [&](int32_t) {
    Signal.AddListener(B.Handler());
    Signal.AddOnce(Once.Handler());
  };
  Once.Then = [&](int32_t) { Signal.AddListener(C.Handler()); };
  EXPECT_EQ(Dispatch(1), "a1 b1 o1 ");
  EXPECT_EQ(Lines(), std::vector<std::string>(3,
                                              "[AddUnique] Trying to add a listener while calling back to handlers! "
                                              "This can have unintended consequences..."));
  A.Then = nullptr;
  EXPECT_EQ(Dispatch(2), "a2 b2 c2 ");
}

TEST_F(SignalTest, ANestedDispatchUsesUpOneTimeListeners) {
  Signal.AddOnce(Engine::Bind(&A, [&, text = std::string("kept")](const int32_t& number) {
    if (number == 1) Signal.Dispatch(2);
    // The first call continues, although this listener was removed in the nested dispatch.
    Calls += text + std::to_string(number) + " ";
  }));
  Signal.AddOnce(Once.Handler());
  EXPECT_EQ(Dispatch(1), "kept2 o2 kept1 ");
  EXPECT_EQ(Dispatch(3), "");
}

TEST_F(SignalTest, AnErrorIsLoggedAndOtherListenersAreStillCalled) {
  for (Listener* listener : {&A, &B}) Signal.AddListener(listener->Handler());
  A.Then = [](int32_t) { throw Engine::ArgumentError("No such ship"); };
  EXPECT_EQ(Dispatch(7), "a7 b7 ");
  EXPECT_EQ(Lines(),
            std::vector<std::string>{"[Signal] Error calling Listener.Receive(7): ArgumentError: No such ship"});
  Signal.RemoveListener(A.Handler());  // no dispatch is running, so the listener is removed immediately
  EXPECT_EQ(Dispatch(8), "b8 ");

  struct Screen : Engine::Object {
    void Close() { throw Engine::Error("Stuck"); }
    void Move(const std::string&, const Screen*) { throw Engine::Error("Stuck"); }
    void Show(const std::string&, const Engine::Any&) { throw Engine::Error("Stuck"); }
  } screen;
  Engine::Log::Clear();
  Morvent::Signal<> closed;
  closed.AddListener(Engine::Bind<&Screen::Close>(&screen));
  closed.Dispatch();
  Morvent::Signal<std::string, Engine::Any> shown;
  shown.AddListener(Engine::Bind<&Screen::Show>(&screen));
  shown.Dispatch("{0}", 2.5);
  EXPECT_EQ(Lines(), (std::vector<std::string>{"Error calling Screen.Close: Error: Stuck",
                                               "Error calling Screen.Show({0}, 2.5): Error: Stuck"}));
  EXPECT_EQ(shown.GetTypes(), (std::vector<std::type_index>{typeid(std::string), typeid(Engine::Any)}));
}

TEST_F(SignalTest, AListenerOfADestroyedObjectIsNotCalled) {
  alignas(Listener) std::byte place[sizeof(Listener)];
  auto* old = new (place) Listener(Calls, "old");
  Signal.AddListener(old->Handler());
  Signal.AddListener(A.Handler());
  A.Then = [&](int32_t number) {
    if (number != 1) return;
    old->~Listener();
    Signal.AddListener((new (place) Listener(Calls, "new"))->Handler());  // at the same address
  };
  EXPECT_EQ(Dispatch(1), "old1 a1 new1 ");
  EXPECT_EQ(Dispatch(2), "a2 new2 ");
  reinterpret_cast<Listener*>(place)->~Listener();
  EXPECT_EQ(Dispatch(3), "a3 ");
  Signal.RemoveListener(A.Handler());
  EXPECT_FALSE(Signal.HasListeners());
}

}  // namespace
