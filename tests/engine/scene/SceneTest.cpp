#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "tests/engine/scene/FramedWorld.h"

namespace {

std::string _calls;

// Records each handler call with the object's name.
struct Probe : Engine::Component {
  void HandleCreation() override { Note("c"); }
  void HandleEnable() override { Note("e"); }
  void HandleSceneStart() override { Note("s"); }
  void HandleFrame() override { Note("f"); }
  void HandleDisable() override { Note("d"); }
  void HandleDestruction() override { Note("x"); }
  void Note(const std::string& what) { _calls += Owner().Name + what + " "; }

  std::string Text = "-";
  Engine::Ref<Engine::SceneObject> Target;
  Engine::Ref<Probe> Friend;
  std::vector<std::pair<std::string, Engine::Ref<Engine::SceneObject>>> ByName;
  std::optional<Engine::Ref<Probe>> Chosen;
  int32_t RunTime = 0;
  DESCRIBED(Probe)
};
DESCRIBE(Probe, Engine::Component, Text, Target, Friend, ByName, Chosen, Note);

// Deactivates its child during its creation.
struct Switch : Engine::Component {
  void HandleCreation() override {
    for (auto* child : Owner().Children()) child->SetActive(false);
  }
  DESCRIBED(Switch)
};
DESCRIBE(Switch, Engine::Component);

// Moves its children to another parent during its creation.
struct Mover : Engine::Component {
  static inline Engine::Ref<Engine::SceneObject> To;
  void HandleCreation() override {
    for (auto* child : Owner().Children()) child->SetParent(To);
  }
  DESCRIBED(Mover)
};
DESCRIBE(Mover, Engine::Component);

struct SceneTest : testing::Test, FramedWorld {
  SceneTest() {
    Engine::FrameClock::Start(true);
    Engine::Log::Clear();
    Engine::World::Start();
    _calls.clear();
  }
  ~SceneTest() override { Engine::World::End(); }
  std::string Taken() { return std::exchange(_calls, ""); }
  Engine::SceneObject& Make(const std::string& name, Engine::Ref<Engine::SceneObject> parent = {}) {
    auto& object = Engine::SceneObject::Create(name, parent);
    object.Add<Probe>();
    return object;
  }
};

TEST_F(SceneTest, HandlersOfATreeAreCalledInOrder) {
  auto& a = Make("a");
  a.SetActive(false);
  Make("b", a);
  EXPECT_EQ(Taken(), "ac ae ad ");  // b has never been active
  Frame();
  EXPECT_EQ(Taken(), "");
  a.SetActive(true);
  EXPECT_EQ(Taken(), "ae bc be ");
  Frame();
  EXPECT_EQ(Taken(), "as bs af bf ");
  Engine::Destroy(a);
  EXPECT_EQ(Taken(), "");
  Frame();
  EXPECT_EQ(Taken(), "ad bd ax bx ");
}

TEST_F(SceneTest, AChildDeactivatedByItsParentsCreationGetsNoCalls) {
  auto& a = Engine::SceneObject::Create("a");
  a.SetActive(false);
  Make("b", a);
  a.Add<Switch>();
  a.SetActive(true);
  Frame();
  EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, AChildMovedByItsParentsCreationIsCreatedInItsNewPlace) {
  Mover::To = Engine::SceneObject::Create("to");
  auto& a = Engine::SceneObject::Create("a");
  a.SetActive(false);
  Make("b", a);
  a.Add<Mover>();
  a.SetActive(true);
  Frame();
  EXPECT_EQ(Taken(), "bc be bs bf ");
}

TEST_F(SceneTest, AnObjectThatMovesDuringItsCreationIsEnabledAfterwards) {
  struct Leaving : Probe {
    void HandleCreation() override {
      Owner().SetParent({});
      Engine::KeepAcrossScenes(Owner());
      Owner().SetActive(false);
      Owner().SetActive(true);
      SetEnabled(false);
      SetEnabled(true);
      Probe::HandleCreation();
    }
  };
  auto& a = Engine::SceneObject::Create("a");
  a.SetActive(false);
  auto& b = Engine::SceneObject::Create("b", a);
  b.Add<Leaving>();
  Make("c", b);
  a.SetActive(true);
  Frame();
  EXPECT_EQ(Taken(), "bc be cc ce bs cs bf cf ");
  Engine::SceneObject::Create("d").Add<Leaving>();
  EXPECT_EQ(Taken(), "dc de ");
}

TEST_F(SceneTest, AChildMovedOutOfADestroyedObjectSurvives) {
  auto& off = Engine::SceneObject::Create("off");
  off.SetActive(false);
  auto& a = Make("a");
  auto& b = Make("b", a);
  Frame();
  Taken();
  Engine::Destroy(a);
  b.SetParent(off);
  EXPECT_EQ(Taken(), "bd ");
  Frame();
  EXPECT_EQ(Taken(), "ad ax ");
  off.SetActive(true);
  Frame();
  EXPECT_EQ(Taken(), "be bf ");
}

TEST_F(SceneTest, AnObjectMovedIntoADestroyedOneIsDestroyedToo) {
  auto& a = Make("a");
  auto& b = Make("b");
  Engine::Destroy(a);
  Engine::Ref<Engine::SceneObject> late = Engine::SceneObject::Create("late", a);
  b.SetParent(a);
  EXPECT_FALSE(late);
  EXPECT_FALSE(b.Find<Probe>());
  Taken();
  Frame();
  EXPECT_EQ(Taken(), "ad bd ax bx ");
  EXPECT_FALSE(Engine::World::Active()->Roots().size());
}

TEST_F(SceneTest, AnUnloadedSceneDestroysTheObjectsStillInIt) {
  auto& scene = Engine::World::Add("harbour");
  Engine::World::SetLoaded(scene);
  Engine::World::SetActive(&scene);
  auto& a = Make("a");
  auto& b = Make("b", a);
  auto& c = Make("c", a);
  Frame();
  Taken();
  Engine::World::Remove(scene);
  b.SetParent(nullptr);  // to the top of the same scene
  c.SetParent(nullptr);
  Engine::KeepAcrossScenes(c);
  Frame();
  EXPECT_EQ(Taken(), "cf ad ax bd bx ");
  Frame();
  EXPECT_EQ(Taken(), "cf ");
}

TEST_F(SceneTest, APartOfATemplateCannotBecomeARoot) {
  auto root = Engine::World::CopyOf(Make("a"));
  auto& part = Engine::SceneObject::Create("part", *root);
  EXPECT_THROW(part.SetParent(nullptr), Engine::InvalidOperationError);
  EXPECT_EQ(root->Child("part"), Engine::Ref(part));
}

TEST_F(SceneTest, ADestroyedObjectIsUsableUntilTheFrameEnds) {
  auto& a = Make("a");
  auto& kept = Make("kept", a);
  Engine::Ref<Probe> probe = a.Find<Probe>();
  Frame();
  Engine::Destroy(a);
  Engine::Destroy(a);
  EXPECT_FALSE(probe);
  EXPECT_FALSE(a.Find<Probe>());
  probe->Text = "still there";
  kept.SetParent(nullptr);  // a child that was moved before the end survives
  Taken();
  Frame();
  EXPECT_EQ(Taken(), "keptf ad ax ");
  EXPECT_THROW(probe->Note(""), Engine::MissingError);
  EXPECT_TRUE(kept.Find<Probe>());
}

TEST_F(SceneTest, DestroyNowCallsTheHandlersImmediately) {
  auto& a = Make("a");
  Taken();
  Engine::DestroyNow(a);
  EXPECT_EQ(Taken(), "ad ax ");
  Frame();
  EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, ACopyHasOnlyDescribedFieldsAndRefersToItsOwnParts) {
  auto& outside = Make("outside");
  auto& a = Make("a");
  auto& b = Make("b", a);
  Probe& probe = *a.Find<Probe>();
  probe.Text = "gold";
  probe.RunTime = 5;
  probe.Target = b;
  probe.Friend = outside.Find<Probe>();
  probe.ByName = {{"b", b}};
  probe.Chosen = &probe;
  b.Find<Probe>()->Friend = &probe;
  b.SetLocalPosition({1, 2, 3});
  Taken();

  Probe& copy = Engine::Copy(probe);
  EXPECT_EQ(Taken(), "ac ae bc be ");
  EXPECT_EQ(copy.Text, "gold");
  EXPECT_EQ(copy.RunTime, 0);
  EXPECT_EQ(copy.Target, copy.Owner().Child("b"));
  EXPECT_EQ(copy.Friend, outside.Find<Probe>());
  EXPECT_EQ(copy.Target->Find<Probe>()->Friend, &copy);
  EXPECT_EQ(copy.ByName[0].second, copy.Target);
  EXPECT_EQ(copy.Chosen, Engine::Ref(copy));
  EXPECT_EQ(copy.Target->LocalPosition(), (Engine::Vector3{1, 2, 3}));
}

TEST_F(SceneTest, PositionsFollowTheTree) {
  auto& a = Make("a");
  auto& b = Make("b", a);
  a.SetPosition({1, 0, 0});
  a.SetAngles({0, 90, 0});
  a.SetLocalScale({2, 2, 2});
  b.SetLocalPosition({0, 0, 1});  // two along the parent's forward, which is x
  EXPECT_NEAR(b.Position().X, 3, 1e-5);
  EXPECT_NEAR(b.Position().Z, 0, 1e-5);
  b.SetParent(nullptr);
  EXPECT_NEAR(b.LocalPosition().X, 3, 1e-5);
  EXPECT_NEAR(b.Angles().Y, 90, 1e-3);
  b.SetParent(a, false);
  EXPECT_NEAR(b.LocalPosition().X, 3, 1e-5);
  EXPECT_THROW(a.SetParent(b), Engine::InvalidOperationError);
}

TEST_F(SceneTest, AFailingHandlerDoesNotStopTheOthers) {
  struct Failing : Engine::Component {
    void HandleFrame() override { throw Engine::ArgumentError("no"); }
  };
  Make("a");
  Engine::SceneObject::Create("f").Add<Failing>();
  Make("b");
  Frame();
  Taken();
  Frame();
  EXPECT_EQ(Taken(), "af bf ");
  ASSERT_EQ(Engine::Log::Lines().size(), 2u);
  EXPECT_EQ(Engine::Log::Lines()[0].Text, "Failing.HandleFrame failed: ArgumentError: no");
}

TEST_F(SceneTest, AnOperationIsCalledOnEveryComponentThatHasIt) {
  auto& a = Make("a");
  Taken();
  EXPECT_TRUE(a.Call("Note", "!"));
  EXPECT_EQ(Taken(), "a! ");
  EXPECT_FALSE(a.Call("NoSuch"));
  EXPECT_EQ(Engine::Log::Lines().back().Text, "Nothing on a has the operation NoSuch.");
}

TEST_F(SceneTest, RoutinesEndWhenTheirObjectIsDeactivated) {
  struct Counter : Engine::Component {
    int32_t Count = 0;
    Engine::Routine Run() {
      while (true) {
        co_await Engine::NextFrame();
        ++Count;
      }
    }
  };
  auto& a = Engine::SceneObject::Create("a");
  auto& counter = a.Add<Counter>();
  auto handle = counter.StartRoutine(counter.Run());
  Frame();
  counter.SetEnabled(false);  // routines continue
  Frame();
  EXPECT_EQ(counter.Count, 2);
  a.SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_FALSE(counter.StartRoutine(counter.Run()).IsRunning());
  Frame();
  EXPECT_EQ(counter.Count, 2);
}

TEST_F(SceneTest, ARoutineThatDeactivatesItsObjectEndsWithThatStep) {
  struct Closing : Engine::Component {
    Engine::Routine Close() {
      Owner().SetActive(false);
      co_await Engine::NextFrame();
      _calls += "never ";
    }
  };
  auto& closing = Engine::SceneObject::Create("a").Add<Closing>();
  EXPECT_FALSE(closing.StartRoutine(closing.Close()).IsRunning());
  Frame();
  EXPECT_EQ(Taken(), "");
}

TEST_F(SceneTest, ACallThatSchedulesItselfAgainRunsOncePerFrame) {
  struct Ticking : Engine::Component {
    int32_t Count = 0;
    void Tick() {
      if (++Count < 1000) CallLater(0, Engine::Bind<&Ticking::Tick>(this));
    }
  };
  auto& ticking = Engine::SceneObject::Create("a").Add<Ticking>();
  ticking.Tick();
  Frame();
  Frame();
  EXPECT_EQ(ticking.Count, 3);
}

TEST_F(SceneTest, KeptObjectsSurviveTheirScene) {
  auto& a = Make("a");
  auto& b = Make("b");
  Engine::Ref<Engine::SceneObject> gone = b;
  Engine::KeepAcrossScenes(a);
  EXPECT_EQ(a.GetScene()->Name, "Kept");
  Engine::World::Remove(*b.GetScene());
  Frame();
  EXPECT_FALSE(gone);
  EXPECT_TRUE(a.IsActiveInScene());
}

}  // namespace
