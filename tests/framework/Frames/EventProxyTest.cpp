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
  // Returns a call that appends its letter to `Story`.
  EventProxy::Command MakeCall(char letter) {
    return [this, letter] { Story += letter; };
  }
  static void OnThread(std::function<void()> work) { std::thread(std::move(work)).join(); }

  std::optional<Engine::Application> App;
  std::string Story;
};

TEST_F(EventProxyTest, PostedCallsRunInOrderBeforeTheUpdate) {
  EventProxy::OnUpdate.AddListener(MakeCall('u'));
  EventProxy::OnLateUpdate.AddListener(MakeCall('l'));
  OnThread([&] {
    EventProxy::InvokeAtEndOfFrame(MakeCall('e'));
    EventProxy::InvokeInMainThread([&] {
      Story += 'a';
      EventProxy::InvokeInMainThread(MakeCall('d'), true);
      OnThread([&] { EventProxy::InvokeNextFrame(MakeCall('f')); });  // the queue isn't locked while its calls run
    });
    EXPECT_FALSE(EventProxy::InvokeNextFrame(MakeCall('b')).IsRunning());
    EventProxy::StartCoroutine([&]() -> Engine::Routine { return Routine(MakeCall('r')); });
    EventProxy::InvokeLater(Engine::EndOfFrame(), MakeCall('w'));  // the wait begins in the next update
    EventProxy::InvokeInMainThread(MakeCall('c'));
  });
  EXPECT_EQ(Story, "");
  App->Frame();
  EXPECT_EQ(Story, "abcdfruelw");
  App->Frame();
  EXPECT_EQ(Story, "abcdfruelwul");
}

TEST_F(EventProxyTest, DelayedCallsFollowTheirClock) {
  EventProxy::InvokeInMainThread(MakeCall('0'));
  EXPECT_EQ(Story, "0");
  EventProxy::InvokeLater(Engine::Seconds(0.5), MakeCall('s'));
  EventProxy::InvokeLater(Engine::RealSeconds(0.5), MakeCall('r'));
  auto stopped = EventProxy::InvokeNextFrame(MakeCall('x'));
  EventProxy::InvokeNextFrame(MakeCall('n'));
  EventProxy::InvokeAtEndOfFrame(MakeCall('e'));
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
  EventProxy::InvokeNextFrame(MakeCall('x'), owner);
  OnThread([&] { EventProxy::InvokeLater(Engine::Seconds(0.01), MakeCall('y'), owner); });
  Engine::Destroy(owner);
  EventProxy::InvokeNextFrame(MakeCall('z'), owner);
  EventProxy::InvokeNextFrame(MakeCall('a'));
  App->Frames(3);
  EXPECT_EQ(Story, "a");
  EventProxy::InvokeNextFrame(MakeCall('b'));
  EventProxy::StopAllCoroutines();
  App->Frames(2);
  EXPECT_EQ(Story, "a");
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(EventProxyTest, AFailingCallDelaysTheOthersByOneFrame) {
  EventProxy::OnUpdate.AddListener(MakeCall('u'));
  EventProxy::InvokeInMainThread([] { throw Engine::Error("posted"); }, true);
  EventProxy::InvokeInMainThread(MakeCall('a'), true);
  App->Frame();
  EXPECT_EQ(Story, "");
  App->Frame();
  EXPECT_EQ(Story, "au");
}

TEST_F(EventProxyTest, RoutinesStartOnlyOnTheMainThread) {
  OnThread([&] {
    try {
      EventProxy::StartCoroutine(Routine(MakeCall('x')));
      ADD_FAILURE();
    } catch (const Engine::Error& error) {
      EXPECT_STREQ(error.what(), "StartCoroutine with IEnumerator argument can only be called from the main thread");
    }
  });
  App->Frame();
  EXPECT_EQ(Story, "");
}

TEST_F(EventProxyTest, FocusPauseAndTheEndAreReported) {
  EventProxy::OnApplicationHasFocus.AddListener(MakeCall('f'));
  EventProxy::OnApplicationLostFocus.AddListener(MakeCall('l'));
  EventProxy::OnApplicationPaused.AddListener(MakeCall('p'));
  EventProxy::OnApplicationResumed.AddListener(MakeCall('r'));
  Engine::Application::SetFocus(false);
  Engine::Application::SetPause(true);
  Engine::Application::SetPause(false);
  Engine::Application::SetFocus(true);
  EXPECT_EQ(Story, "lprf");
  EventProxy::InvokeInMainThread(MakeCall('x'), true);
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
