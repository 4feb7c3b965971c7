/*
 * Checks when BindingStateDecorator writes its property around the state that it wraps. Two
 * decorators are nested, and one shared text records each step.
 */
#include "source/Common/FSM/BindingStateDecorator.h"

#include <gtest/gtest.h>

#include "source/Common/ViewModels/PropertyBinding.h"

using namespace Quib;

TEST(BindingStateDecoratorTest, ValuesAreWrittenAfterEnteringOrLeavingTheState) {
  std::string steps;
  struct Visible : IState {
    explicit Visible(std::string& steps) : Steps(steps) {}
    void Enter() override { Steps += "+state "; }
    void Exit() override { Steps += "-state "; }
    std::string& Steps;
  };
  PropertyBinding<bool> isOpen;
  PropertyBinding<int32_t> count;
  isOpen.OnPropertyChanged.Add([&steps](const Engine::Any& value) { steps += value.ToText() + " "; });
  count.OnPropertyChanged.Add([&steps](const Engine::Any& value) { steps += value.ToText() + " "; });
  int32_t requestCount = 0;
  const auto open =
      std::make_shared<BindingStateDecorator<bool>>(isOpen, true, false, std::make_shared<Visible>(steps));
  BindingStateDecorator<int32_t> state(count, 7, [&requestCount] { return ++requestCount; }, open);
  for (int i = 0; i < 2; ++i) {
    state.Enter();
    state.Exit();
  }
  // The wrapped state comes first both ways, then the inner property, then the outer. The exit
  // function runs anew at each exit, giving 1 and then 2.
  EXPECT_EQ(steps, "+state True 7 -state False 1 +state True 7 -state False 2 ");
  // With nullptr for a value, Enter resets count from 2 to 0.
  BindingStateDecorator<int32_t>(count, nullptr).Enter();
  EXPECT_EQ(count, 0);
}
