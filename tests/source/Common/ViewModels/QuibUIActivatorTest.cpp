#include "source/Common/ViewModels/QuibUIActivator.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"

namespace {

std::string _reported;
struct Part : Engine::Component, Quib::IQuibUIActivatorObserver {
  bool HasActivatedOnce() const override { return IsActivated; }
  void SetUIActive(bool active) override {
    IsActivated |= active;
    _reported += Owner().Name + (active ? "+ " : "- ");
    if (Owner().Name == "broken") throw Engine::Error("broken");
  }
  bool IsActivated = false;
};

struct QuibUIActivatorTest : testing::Test {
  QuibUIActivatorTest() {
    App.Start();
    _reported.clear();
  }
  static Engine::SceneObject& Make(const std::string& name, Engine::Ref<Engine::SceneObject> parent = {}) {
    auto& object = Engine::SceneObject::Create(name, parent);
    object.Add<Part>();
    return object;
  }
  static std::string Reported() { return std::exchange(_reported, {}); }
  Engine::Application App;
};

TEST_F(QuibUIActivatorTest, AScreenActivatesItsOwnPartsOnce) {
  auto& screen = Make("screen");
  screen.Add<Quib::QuibUIActivator>();
  auto& hidden = Make("hidden", screen);
  hidden.SetActive(false);
  Make("broken", hidden);
  auto& inner = Make("inner", screen);
  auto& row = Make("row", inner);
  inner.Add<Quib::QuibUIActivator>();
  App.Frame();
  EXPECT_EQ(Reported(), "screen+ hidden+ broken+ inner+ row+ ");
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);

  Engine::Destroy(row);  // before its screen
  App.Frame();
  Engine::Destroy(screen);
  App.Frame();
  std::string reported = Reported();
  EXPECT_NE(reported.find("screen- hidden- broken- inner- "), std::string::npos) << reported;
  EXPECT_EQ(reported.find("row"), std::string::npos) << reported;
}

TEST_F(QuibUIActivatorTest, AnUnstartedScreenDeactivatesNothing) {
  auto& screen = Make("screen");
  screen.Add<Quib::QuibUIActivator>();
  Engine::DestroyNow(screen);
  EXPECT_EQ(Reported(), "");
}

}  // namespace
