/*
 * Drives an FSM by direct changes and by transitions with requirements, then checks the current
 * state or the trace in _steps. States append "+name" when entered and "-name" when left, so the
 * trace shows the order of the calls.
 */
#include "source/Common/FSM/FSM.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "source/Common/FSM/StateDecorator.h"

using namespace Quib;

namespace {
// Shared by all tests here, so the fixture's constructor clears it.
std::string _steps;

struct NamedState : IState {
  explicit NamedState(std::string name) : Name(std::move(name)) {}
  void Enter() override { _steps += "+" + Name; }
  void Exit() override { _steps += "-" + Name; }
  std::string Name;
};

// Calls the base first, which runs the wrapped state, and then adds its own mark. Leaving
// therefore runs from the inside outwards too, not in reverse.
struct Loud : StateDecorator {
  Loud(std::string name, std::shared_ptr<IState> state) : StateDecorator(std::move(state)), Name(std::move(name)) {}
  void Enter() override {
    StateDecorator::Enter();
    _steps += "+" + Name;
  }
  void Exit() override {
    StateDecorator::Exit();
    _steps += "-" + Name;
  }
  std::string Name;
};

struct Switch : IRequirement {
  bool IsMet() override { return IsOn; }
  bool IsOn = false;
};
// Adds nothing to Switch but a class of its own, which is what requirements are told apart by.
struct BigSwitch : Switch {};

struct FSMTest : testing::Test {
  FSMTest() { _steps.clear(); }
  std::shared_ptr<IState> A = std::make_shared<NamedState>("a"), B = std::make_shared<NamedState>("b"),
                          C = std::make_shared<NamedState>("c");
  FSM Machine;
  std::shared_ptr<FSMTransition> Add(const std::shared_ptr<IState>& from, const std::shared_ptr<IState>& to,
                                     const std::vector<std::shared_ptr<IRequirement>>& requirements = {}) {
    auto transition = std::make_shared<FSMTransition>(from, to, requirements);
    Machine.AddTransition(transition);
    return transition;
  }
};
}  // namespace

TEST_F(FSMTest, TheOldStateIsLeftBeforeTheNewIsEntered) {
  Machine.ChangeStateTo(A);
  // Changing to the current state does nothing, so the trace has a single "+a".
  Machine.ChangeStateTo(A);
  Machine.ChangeStateTo(B);
  EXPECT_EQ(_steps, "+a-a+b");
  // The null state is refused before anything changes: B stays current.
  EXPECT_THROW(Machine.ChangeStateTo(nullptr), Engine::MissingArgumentError);
  EXPECT_EQ(Machine.CurrentState, B);
}

TEST_F(FSMTest, TheFirstPossibleTransitionIsTaken) {
  auto toB = std::make_shared<Switch>();
  Add(A, B, {toB});
  // Has no requirement, so it is always possible, but it comes after the transition to B and is
  // taken only while toB is off.
  Add(A, C);
  Add(C, A);
  // Without a current state, Update does nothing.
  Machine.Update();
  EXPECT_EQ(Machine.CurrentState, nullptr);

  Machine.ChangeStateTo(A);
  Machine.Update();
  EXPECT_EQ(Machine.CurrentState, C);
  // Each Update takes one step: C to A here, then A to B once toB is on.
  Machine.Update();
  toB->IsOn = true;
  Machine.Update();
  EXPECT_EQ(Machine.CurrentState, B);
  Add(B, A);  // takes effect only when B is entered again
  Machine.Update();
  EXPECT_EQ(Machine.CurrentState, B);
}

// A state may switch to another state while it is being entered. The machine must then use the transitions of the last
// one.
TEST_F(FSMTest, AStateCanChangeTheStateWhileBeingEntered) {
  struct Forwarding : IState {
    explicit Forwarding(FSM& machine, std::shared_ptr<IState> next) : Machine(machine), Next(std::move(next)) {}
    void Enter() override { Machine.ChangeStateTo(Next); }
    void Exit() override {}
    FSM& Machine;
    std::shared_ptr<IState> Next;
  };
  Add(B, C);
  // The change to B runs inside the change to Forwarding and ends first. If the outer call then
  // set its own transitions, B to C would be lost.
  Machine.ChangeStateTo(std::make_shared<Forwarding>(Machine, B));
  Machine.Update();
  EXPECT_EQ(Machine.CurrentState, C);
}

TEST_F(FSMTest, ATransitionHasOneRequirementPerClass) {
  auto big = std::make_shared<BigSwitch>();
  auto transition = Add(A, B, {big});
  EXPECT_EQ(transition->GetRequirement<BigSwitch>(), big);
  // The lookup goes by exact class, so a BigSwitch isn't found as a Switch, and a Switch can still
  // be added beside it.
  EXPECT_EQ(transition->GetRequirement<Switch>(), nullptr);
  EXPECT_THROW(transition->AddRequirement(std::make_shared<BigSwitch>()), Engine::DuplicateKeyError);
  transition->AddRequirement(std::make_shared<Switch>());
  EXPECT_FALSE(transition->IsReadyToTransit());
}

TEST_F(FSMTest, DecoratorsRunFromTheInnermostOutwards) {
  Machine.ChangeStateTo(std::make_shared<Loud>("outer", std::make_shared<Loud>("inner", A)));
  // A decorator without a wrapped state is allowed and leaves only its own mark.
  Machine.ChangeStateTo(std::make_shared<Loud>("alone", nullptr));
  EXPECT_EQ(_steps, "+a+inner+outer-a-inner-outer+alone");
}
