// The time of a frame and of copying a template. Compare the pairs: single times mostly depend on the machine.

#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Component.h"

namespace {

constexpr int _components = 10000;
constexpr int _routines = 1000;

struct Counter : Engine::Component {
  void HandleFrame() override { ++Count; }
  Engine::Routine Sleep() { co_await Engine::Seconds(1e6); }
  int64_t Count = 0;
  int32_t Limit = 3;
  std::string Title = "counter";
  Engine::Ref<Engine::SceneObject> Next;
  DESCRIBED(Counter)
};
DESCRIBE(Counter, Engine::Component, Limit, Title, Next);

struct Scene {
  Engine::Application App;
  std::vector<Counter*> Counters;
  Scene() {
    App.Start();
    for (int i = 0; i < _components; ++i) {
      Counters.push_back(&Engine::SceneObject::Create("counter").Add<Counter>());
      if (i < _routines) Counters.back()->StartRoutine(Counters.back()->Sleep());
    }
    App.Frame();
  }
};

void BareLoop(benchmark::State& state) {
  Scene scene;
  std::vector<Engine::Component*> components(scene.Counters.begin(), scene.Counters.end());
  for (auto _ : state) {
    for (Engine::Component* component : components) component->HandleFrame();
    for (int i = 0; i < _routines; ++i) components[size_t(i)]->HandleLateFrame();
  }
}
BENCHMARK(BareLoop)->Unit(benchmark::kMicrosecond);

void WholeFrame(benchmark::State& state) {
  Scene scene;
  for (auto _ : state) scene.App.Frame();
}
BENCHMARK(WholeFrame)->Unit(benchmark::kMicrosecond);

std::string Template() {
  std::string json = R"({ "type": "Template", "name": "Root", "children": [)";
  for (int i = 0; i < 199; ++i) {
    json += std::string(i ? "," : "") + R"({ "name": "Row)" + std::to_string(i) +
            R"(", "at": [1, 2, 3], "Counter": { "Limit": 7, "Title": "row", "Next": "#Root" } })";
  }
  return json + "] }";
}

void LoadTemplate(benchmark::State& state) {
  Engine::Application app;
  app.Start();
  std::string json = Template();
  for (auto _ : state) { benchmark::DoNotOptimize(Engine::Resources::Read<Engine::SceneObject>(json)); }
}
BENCHMARK(LoadTemplate)->Unit(benchmark::kMicrosecond)->Iterations(500);

void CopyTemplate(benchmark::State& state) {
  Engine::Application app;
  app.Start();
  auto original = Engine::Resources::Read<Engine::SceneObject>(Template());
  for (auto _ : state) {
    Engine::SceneObject& copy = Engine::Copy(original);
    state.PauseTiming();
    Engine::Destroy(copy);
    app.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

}  // namespace
