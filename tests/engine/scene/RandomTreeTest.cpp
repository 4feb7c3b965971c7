#include <gtest/gtest.h>

#include <random>

#include "engine/core/Log.h"
#include "tests/engine/scene/FramedWorld.h"

namespace {

// Checks the rules for all handlers while they make random changes.
struct RandomTreeTest : testing::Test, FramedWorld {
  struct Member : Engine::Component {
    enum class State { New, Created, Live, Gone } Now = State::New;
    bool HasStarted = false;
    Engine::RoutineHandle Routine;

    void HandleCreation() override {
      Expect(Now == State::New, "created twice");
      Test->Disturb();
      Now = State::Created;
    }
    void HandleEnable() override {
      Expect(Now == State::Created && IsActiveAndEnabled(), "enabled out of turn");
      Now = State::Live;
      Routine = StartRoutine(Run());
      Test->Disturb();
    }
    void HandleSceneStart() override {
      Expect(Now == State::Live && !std::exchange(HasStarted, true), "started out of turn");
      Test->Disturb();
    }
    void HandleFrame() override { Step("frame"); }
    void HandleLateFrame() override { Step("late frame"); }
    void HandleDisable() override {
      Expect(Now == State::Live, "disabled out of turn");
      Now = State::Created;
      Test->Disturb();
    }
    void HandleDestruction() override {
      Expect(Now == State::Created, "destroyed out of turn");
      Now = State::Gone;
      Test->Disturb();
    }
    Engine::Routine Run() {
      while (true) {
        co_await Engine::Until([] {
          Test->Disturb();
          return Test->Draw(2) == 0;
        });
        Test->Disturb();
        co_await Engine::NextFrame();
        Expect(GetLife()->IsAlive() && Owner().IsActiveInScene(), "a routine went on");
        Engine::Ref<Engine::SceneObject> other = Test->Any();
        if (Engine::Ref<Member> friendly = other ? other->Find<Member>() : nullptr) co_await friendly->Nap(3);
        if (Test->Draw(3) == 0) co_await StartRoutine(Nap(1));
      }
    }
    Engine::Routine Nap(uint32_t depth) {  // ends with its own object, even if another routine waits for it
      const std::string kept(50, 'x');
      for (uint32_t i = Test->Draw(3); i > 0; --i) {
        co_await (Test->Draw(2) ? Engine::NextFrame() : Engine::EndOfFrame());
        Expect(GetLife()->IsAlive() && kept.size() == 50, "a nap went on");
        Test->Disturb();
      }
      Engine::Ref<Engine::SceneObject> other = Test->Any();
      Engine::Ref<Member> next = other && depth > 0 ? other->Find<Member>() : nullptr;
      if (next) co_await next->Nap(depth - 1);
    }
    void Step(const char* what) {
      Expect(Now == State::Live && HasStarted && IsActiveAndEnabled(), what);
      Test->Disturb();
    }
    void Expect(bool holds, const char* what) const {
      if (!holds) ADD_FAILURE() << Owner().Name << ": " << what << ", seed " << Test->Seed;
    }
    static inline RandomTreeTest* Test = nullptr;
    DESCRIBED(Member)
  };

  uint32_t Seed = 0, Seeds = 300;
  std::mt19937 Numbers;
  int32_t Depth = 0;
  std::vector<Engine::Ref<Engine::SceneObject>> Objects;

  uint32_t Draw(uint32_t count) { return uint32_t(Numbers() % count); }
  Engine::Ref<Engine::SceneObject> Any() { return Objects.empty() ? nullptr : Objects[Draw(uint32_t(Objects.size()))]; }

  void Disturb() {
    if (Draw(6) != 0 || Depth > 3) return;
    ++Depth;
    Change();
    --Depth;
  }

  void Change() {
    Engine::Ref<Engine::SceneObject> object = Any();
    Engine::Ref<Engine::SceneObject> other = Draw(3) ? Any() : nullptr;
    if (!other) other = nullptr;
    if (!object || (Objects.size() < 100 && Draw(2) == 0)) {
      auto& made = Engine::SceneObject::Create(std::to_string(Objects.size()), other);
      made.Add<Member>();
      Objects.push_back(made);
      return;
    }
    Engine::Ref<Member> member = object->Find<Member>();
    switch (Draw(10)) {
      case 0:
        if (Objects.size() < 200)
          Objects.push_back(Engine::Copy(object, other && other->IsBelow(*object) ? nullptr : other));
        break;
      case 1:
        Engine::Destroy(object);
        break;
      case 2:
        Engine::DestroyNow(object);
        break;
      case 3:
      case 4:
        if (!other || !other->IsBelow(*object)) object->SetParent(other);
        break;
      case 5:
      case 6:
        object->SetActive(!object->IsActive());
        break;
      case 7:
        if (member) member->SetEnabled(!member->IsEnabled());
        break;
      case 8:
        if (Draw(2)) {
          Engine::Destroy(member);
        } else {
          object->Add<Member>();
        }
        break;
      case 9:
        if (Draw(4)) {
          Engine::KeepAcrossScenes(*object);
        } else {
          ChangeScene();
        }
        break;
    }
  }

  static void ChangeScene() {
    Engine::Ref<Engine::Scene> last = Engine::World::Active();
    if (!last) return;  // the application is ending
    auto& next = Engine::World::Add("next");
    Engine::World::SetLoaded(next);
    Engine::World::SetActive(&next);
    Engine::World::Remove(*last);
  }

  // Between two frames, the state of every component must match the tree.
  void CheckAll() {
    for (Engine::Scene* scene : Engine::World::Scenes()) {
      for (Engine::SceneObject* root : scene->Roots()) {
        for (Member* member : root->FindAllBelow<Member>(true)) {
          member->Expect((member->Now == Member::State::Live) == member->IsActiveAndEnabled(), "wrong between frames");
          member->Expect(!member->Routine.IsRunning() || member->Owner().IsActiveInScene(), "a routine was left");
        }
      }
    }
  }
};
DESCRIBE(RandomTreeTest::Member, Engine::Component);

TEST_F(RandomTreeTest, HandlersRunInTheRightOrderDuringRandomChanges) {
  Member::Test = this;
  for (Seed = 0; Seed < Seeds && !HasFailure(); ++Seed) {
    Numbers.seed(Seed);
    Engine::FrameClock::Start(true);
    Engine::Log::Clear();
    Engine::World::Start();
    for (int32_t frame = 0; frame < 30; ++frame) {
      for (int32_t i = 0; i < 5; ++i) Change();
      Frame();
      std::erase(Objects, nullptr);
      CheckAll();
    }
    Engine::Routines::StopAll();
    Engine::World::End();
    Engine::Routines::EndFrame();
    Objects.clear();
  }
}

}  // namespace
