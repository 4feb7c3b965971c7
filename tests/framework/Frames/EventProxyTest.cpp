#include "framework/Frames/EventProxy.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "framework/Framework.h"

namespace {

using Morvent::EventProxy;

Engine::Routine Routine(EventProxy::Command command) {
  command();
  co_return;
}

struct EventProxyTest : testing::Test {
  EventProxyTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
  }
  // Returns a call that appends its letter to the log.
  EventProxy::Command Tell(char letter) {
    return [this, letter] { Story += letter; };
  }
  static void OnThread(std::function<void()> work) { std::thread(std::move(work)).join(); }

  std::optional<Engine::Application> App;
  std::string Story;
};

TEST_F(EventProxyTest, PostedCallsRunInOrderBeforeTheUpdate) {
  EventProxy::OnUpdate.AddListener(Tell('u'));
  EventProxy::OnLateUpdate.AddListener(Tell('l'));
  OnThread([&] {
    EventProxy::InvokeAtEndOfFrame(Tell('e'));
    EventProxy::InvokeInMainThread([&] {
      Story += 'a';
      EventProxy::InvokeInMainThread(Tell('d'), true);
      OnThread([&] { EventProxy::InvokeNextFrame(Tell('f')); });  // the queue isn't locked while its calls run
    });
    EXPECT_FALSE(EventProxy::InvokeNextFrame(Tell('b')).IsRunning());
    EventProxy::StartCoroutine([&]() -> Engine::Routine { return Routine(Tell('r')); });
    EventProxy::InvokeLater(Engine::EndOfFrame(), Tell('w'));  // the wait begins in the next update
    EventProxy::InvokeInMainThread(Tell('c'));
  });
  EXPECT_EQ(Story, "");
  App->Frame();
  EXPECT_EQ(Story, "abcdfruelw");
  App->Frame();
  EXPECT_EQ(Story, "abcdfruelwul");
}

TEST_F(EventProxyTest, DelayedCallsHeedTheirClock) {
  EventProxy::InvokeInMainThread(Tell('0'));
  EXPECT_EQ(Story, "0");
  EventProxy::InvokeLater(Engine::Seconds(0.5), Tell('s'));
  EventProxy::InvokeLater(Engine::RealSeconds(0.5), Tell('r'));
  auto stopped = EventProxy::InvokeNextFrame(Tell('x'));
  EventProxy::InvokeNextFrame(Tell('n'));
  EventProxy::InvokeAtEndOfFrame(Tell('e'));
  EventProxy::StopCoroutine(stopped);
  Engine::Time::SetScale(0);
  App->Frames(2, 0.25f);
  EXPECT_EQ(Story, "0ner");
  Engine::Time::SetScale(1);
  App->Frames(2, 0.25f);
  EXPECT_EQ(Story, "0ners");
  EXPECT_FALSE(EventProxy::WaitForRealSeconds(0).IsRunning());
  auto wait = EventProxy::WaitForRealSeconds(0.4f);
  App->Frame(0.25f);
  EXPECT_TRUE(wait.IsRunning());
  App->Frame(0.25f);
  EXPECT_FALSE(wait.IsRunning());
}

TEST_F(EventProxyTest, ADelayedCallEndsWithItsOwner) {
  auto& owner = Engine::SceneObject::Create("owner").Add<Engine::Component>();
  EventProxy::InvokeNextFrame(Tell('x'), owner);
  OnThread([&] { EventProxy::InvokeLater(Engine::Seconds(0.01), Tell('y'), owner); });
  Engine::Destroy(owner);
  EventProxy::InvokeNextFrame(Tell('z'), owner);
  EventProxy::InvokeNextFrame(Tell('a'));
  App->Frames(3);
  EXPECT_EQ(Story, "a");
  EventProxy::InvokeNextFrame(Tell('b'));
  EventProxy::StopAllCoroutines();
  App->Frames(2);
  EXPECT_EQ(Story, "a");
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(EventProxyTest, AFailingCallHoldsUpTheOthersForOneFrame) {
  EventProxy::OnUpdate.AddListener(Tell('u'));
  EventProxy::InvokeInMainThread([] { throw Engine::Error("posted"); }, true);
  EventProxy::InvokeInMainThread(Tell('a'), true);
  App->Frame();
  EXPECT_EQ(Story, "");
  App->Frame();
  EXPECT_EQ(Story, "au");
}

TEST_F(EventProxyTest, ARoutineIsStartedOnTheMainThreadOnly) {
  OnThread([&] {
    try {
      EventProxy::StartCoroutine(Routine(Tell('x')));
      ADD_FAILURE();
    } catch (const Engine::Error& error) {
      EXPECT_STREQ(error.what(), "StartCoroutine with IEnumerator argument can only be called from the main thread");
    }
  });
  App->Frame();
  EXPECT_EQ(Story, "");
}

TEST_F(EventProxyTest, TheApplicationTellsOfFocusPauseAndItsEnd) {
  EventProxy::OnApplicationHasFocus.AddListener(Tell('f'));
  EventProxy::OnApplicationLostFocus.AddListener(Tell('l'));
  EventProxy::OnApplicationPaused.AddListener(Tell('p'));
  EventProxy::OnApplicationResumed.AddListener(Tell('r'));
  Engine::Application::SetFocus(false);
  Engine::Application::SetPause(true);
  Engine::Application::SetPause(false);
  Engine::Application::SetFocus(true);
  EXPECT_EQ(Story, "lprf");
  EventProxy::InvokeInMainThread(Tell('x'), true);
  App.reset();
  EXPECT_FALSE(EventProxy::InstanceExists());
  App.emplace();
  App->Start();
  EXPECT_TRUE(EventProxy::InstanceExists());
  Engine::Application::SetFocus(false);
  App->Frame();
  EXPECT_EQ(Story, "lprf");
}

}  // namespace
