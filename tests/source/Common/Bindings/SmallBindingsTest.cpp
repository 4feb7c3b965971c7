// The gacha wheel and other unusual bindings.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/ChangeStateComponent.h"
#include "source/Common/Bindings/QuibScrollRect.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gacha/Wheel/RouletteBehaviorBinding.h"
#include "tests/support/TestScene.h"

namespace {

using Spin = Quib::GachaFacade::ESpinStatus;

struct WheelViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::shared_ptr<Quib::RouletteBehavior>> Wheel;
  Quib::PropertyBinding<float> Progress;
  Quib::PropertyBinding<bool> IsOpen;
  void OnSpinEnd() { ++Spins; }
  void Order(Spin status, int32_t result = 0, std::vector<Quib::EGachaBehavior> endings = {}) {
    Wheel = std::make_shared<Quib::RouletteBehavior>(status, result, std::move(endings));
  }
  int32_t Spins = 0;
  DESCRIBED(WheelViewModel)
};
DESCRIBE(WheelViewModel, Quib::ViewModel, Wheel, Progress, IsOpen, OnSpinEnd);

struct WheelTest : testing::Test, TestScene {
  WheelTest() {
    // Each ending is a state. After its clip, the wheel goes to "prize_shake".
    std::string any, states;
    for (const char* trigger : {"spin_start", "spin_end_01", "spin_end_02", "spin_end_03", "spin_end_04",
                                "spin_end_jackpot", "skip_animation"}) {
      const std::string name = trigger;
      _triggers += (_triggers.empty() ? "" : ", ") + ("\"" + name + R"(": "trigger")");
      any += (any.empty() ? "" : ", ") + (R"({ "To": ")" + name + R"(", "If": [")" + name + "\"] }");
      const bool isEnding = name.starts_with("spin_end");
      states += ", \"" + name + R"(": { "Clip": { "Length": 0.1 }, "Next": [)" +
                (isEnding ? R"({ "To": "prize_shake", "At": 1 })" : "") + "] }";
    }
    Load(R"({ "name": "Wheel", "WheelViewModel": {},
      "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { )" +
         _triggers + R"( }, "Layers": [ { "Name": "Base", "Any": [)" + any +
         R"(], "States": { "Normal": {}, "prize_shake": {})" + states + R"( } } ] } },
      "RouletteBehaviorBinding": { "_bindingProperty": "Wheel", "OnSpinEndMethodBinding": "OnSpinEnd", "TargetObject": "#Disc" },
      "children": [ { "name": "Disc" } ] })");
    App->Frame();
  }
  float Angle() const { return std::round(Object("Disc").LocalAngles().Z); }
  bool Shows(const char* state) const { return Find<Engine::Animator>("Wheel").State().IsNamed(state); }
  bool RunsUntil(const char* state) {
    return App->FramesUntil([&] { return Shows(state); }, 100);
  }

  std::string _triggers;
  WheelViewModel& ViewModel() { return Find<WheelViewModel>("Wheel"); }
  bool IsRunning() { return Find<Quib::RouletteBehaviorBinding>("Wheel").Running(); }
};

TEST_F(WheelTest, AWheelStopsAtItsResultAndNotifiesTheViewModel) {
  ViewModel().Order(Spin::Ready, 5);  // is ignored: the wheel doesn't spin
  App->Frames(3);
  EXPECT_EQ(Angle(), 0);
  ViewModel().Order(Spin::Spinning);
  App->Frames(10);
  ViewModel().Order(Spin::Spinning);
  EXPECT_TRUE(Shows("spin_start"));
  Engine::Random::Script({0.6});
  ViewModel().Order(Spin::Ready, 9, {Quib::EGachaBehavior::Jackpot, Quib::EGachaBehavior::SpinNormalBounce});
  App->Frames(20);
  EXPECT_TRUE(Shows("spin_start"));  // the wheel spins for 0.7 seconds at least
  ASSERT_TRUE(RunsUntil("spin_end_04"));
  EXPECT_EQ(Angle(), 36);
  EXPECT_EQ(ViewModel().Spins, 0);
  ASSERT_TRUE(RunsUntil("prize_shake"));
  App->Frames(4);
  EXPECT_EQ(ViewModel().Spins, 1);
  EXPECT_FALSE(IsRunning());
}

TEST_F(WheelTest, AWheelWaitsForAResultAndCanSkipOrReset) {
  ViewModel().Order(Spin::Spinning);
  App->Frames(100);
  EXPECT_TRUE(Shows("spin_start"));
  ViewModel().Order(Spin::SpinFail, 0);
  ASSERT_TRUE(RunsUntil("spin_end_03"));
  Morvent::MessageRouter::RaiseMessage(Quib::GachaResetMessage());
  App->Frames(20);
  EXPECT_EQ(ViewModel().Spins, 0);

  ViewModel().Order(Spin::Skip, 2);
  App->Frames(3);
  EXPECT_EQ(std::fmod(Angle() + 360, 360), 288);
  EXPECT_TRUE(Shows("skip_animation"));
  EXPECT_EQ(ViewModel().Spins, 1);
  ViewModel().Wheel = std::make_shared<Quib::RouletteBehavior>(Spin::Skip, 1, std::vector<Quib::EGachaBehavior>(), 3);
  App->Frames(3);
  EXPECT_EQ(std::fmod(Angle() + 360, 360), 240);
  EXPECT_EQ(Problems(), "");
}

struct SmallBindingsTest : testing::Test, TestScene {};

TEST_F(SmallBindingsTest, ABarNeverLooksEmptyAndAButtonCanBeDisabled) {
  Load(R"({ "name": "Canvas", "Canvas": {}, "WheelViewModel": {}, "children": [
      { "name": "Bar", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1] }, "CharProgressBarBinding": { "_bindingProperty": "Progress" } },
      { "name": "Door", "UiRect": {}, "ChangeStateComponent": {}, "ChangeStateInteractiveBinding": { "_bindingProperty": "IsOpen", "Inverse": true } } ] })");
  App->Frame();
  auto& viewModel = Find<WheelViewModel>("Canvas");
  for (const auto& [given, shown] : {std::pair(-1.0f, 0.08f), {0.5f, 0.5f}, {1.5f, 1.0f}}) {
    viewModel.Progress = given;
    EXPECT_EQ(Find<Engine::UiRect>("Bar").AnchorMax.X, shown);
    EXPECT_EQ(Find<Engine::UiRect>("Bar").OffsetMax().X, 0);
  }
  EXPECT_TRUE(Find<Morvent::ChangeStateComponent>("Door").IsEnabled());
  viewModel.IsOpen = true;
  EXPECT_FALSE(Find<Morvent::ChangeStateComponent>("Door").IsEnabled());
}

TEST_F(SmallBindingsTest, AScrollViewReportsDrags) {
  Load(
      R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "List", "UiRect": {}, "QuibScrollRect": { "Content": "#Rows" }, "children": [
      { "name": "Rows", "UiRect": { "SizeDelta": [100, 1000] } } ] } ] })");
  App->Frame();
  auto& list = Find<Quib::QuibScrollRect>("List");
  std::string seen;
  const auto note = [&](const char* text) {
    return [&, text] { seen += text + std::string(list.IsDragging() ? "+ " : "- "); };
  };
  list.OnBeginDragEngineEvent.Add(note("data"));
  list.OnBeginDragCallback.Add(note("code"));
  list.OnEndDragCallback.Add(note("code"));
  Engine::PointerEvent first{.Position = {640, 360}}, second{.Position = {640, 360}, .Pointer = 1};
  list.HandleBeginDrag(first);
  list.HandleBeginDrag(second);
  list.HandleEndDrag(first);
  list.HandleEndDrag(second);
  EXPECT_EQ(seen, "code+ data+ code- ");
}

}  // namespace
