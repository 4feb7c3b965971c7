// A frame in which a list scrolls. The three must take equally long, whatever the list's length.

#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"

namespace {

struct RowViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    Owner().Find<Engine::Label>()->Text = data.ToText();
    ++Shown;
  }
  static inline int64_t Shown = 0;
  DESCRIBED(RowViewModel)
};
DESCRIBE(RowViewModel, Quib::ViewModel);

struct NumbersViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<int32_t>> Numbers;
  DESCRIBED(NumbersViewModel)
};
DESCRIBE(NumbersViewModel, Quib::ViewModel, Numbers);

constexpr const char* _list = R"({ "type": "Template", "name": "List", "UiRect": { "SizeDelta": [600, 700] },
  "NumbersViewModel": {}, "ScrollView": { "Content": "#Content" },
  "RecyclerListBinding": { "_bindingProperty": "Numbers", "_scrollRect": "#List", "_elementTemplate": "#Row",
    "_layoutType": "Vertical", "_scrollDirection": "Vertical" },
  "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1] },
    "children": [ { "name": "Row", "RowViewModel": {}, "Label": {}, "UiRect": { "SizeDelta": [600, 70] } } ] } ] })";

void FrameWhileScrolling(benchmark::State& state) {
  Engine::Application app;
  app.Start();
  auto& canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();
  auto& list = Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(_list), canvas.Owner());
  std::vector<int32_t> numbers(size_t(state.range(0)));
  for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = int32_t(i);
  list.Find<NumbersViewModel>()->Numbers = std::move(numbers);
  app.Frames(2);
  auto& view = *list.Find<Engine::ScrollView>();
  float speed = 3500;  // one row per frame
  RowViewModel::Shown = 0;
  for (auto _ : state) {
    if (view.Place().Y <= 0.01f) speed = -3500;
    if (view.Place().Y >= 0.99f) speed = 3500;
    view.Velocity.Y = speed;
    app.Frame();
  }
  state.counters["rows"] = benchmark::Counter(double(RowViewModel::Shown), benchmark::Counter::kAvgIterations);
  state.counters["views"] = double(list.FindAllBelow<RowViewModel>(true).size());
}
BENCHMARK(FrameWhileScrolling)->Arg(100)->Arg(10000)->Arg(1000000)->Unit(benchmark::kMicrosecond);

}  // namespace
