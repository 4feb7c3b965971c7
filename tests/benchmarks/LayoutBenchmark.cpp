#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/ui/Graphic.h"

namespace {

enum class List { Plain, Unchanged, OneChanges, AllChange };

// A frame with 1,000 labels: without a layout, then in a fitted column in which no label, one label or all labels
// change.
void FrameWithLabels(benchmark::State& state, List list) {
  Engine::Application app;
  app.Start();
  auto& canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();
  auto& content = Engine::SceneObject::Create("content", canvas.Owner());
  if (list != List::Plain) {
    auto& column = content.Add<Engine::LineGroup>();
    column.IsVertical = column.ControlsWidth = column.ControlsHeight = true;
    content.Add<Engine::SizeFitter>().FitsHeight = true;
  }
  std::vector<Engine::Label*> labels;
  for (int i = 0; i < 1000; ++i) {
    labels.push_back(&Engine::SceneObject::Create("row", content).Add<Engine::Label>());
    labels.back()->Text = "Player " + std::to_string(i) + " of the alliance";
  }
  app.Frames(2);
  int round = 0;
  for (auto _ : state) {
    ++round;
    if (list == List::OneChanges) labels[500]->Text = round % 2 ? "One line" : "Two\nlines";
    if (list == List::AllChange) {
      for (Engine::Label* label : labels) label->Text = round % 2 ? "One line" : "Two\nlines";
    }
    app.Frame();
  }
}
BENCHMARK_CAPTURE(FrameWithLabels, no_layout, List::Plain)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWithLabels, nothing_changes, List::Unchanged)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWithLabels, one_changes, List::OneChanges)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWithLabels, all_change, List::AllChange)->Unit(benchmark::kMicrosecond);

}  // namespace
