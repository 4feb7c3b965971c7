// The time for drawing the interface. Compare it with a frame that isn't drawn.
#include <benchmark/benchmark.h>

#include "engine/Application.h"
#include "engine/device/Bridge.h"
#include "engine/ui/Graphic.h"
#include "tests/support/TestFolder.h"

namespace {

enum class Drawing { None, Triangles, Screenshot };  // the last step that each frame includes

// 80 rows, each with an icon and 25 letters.
void FrameWithRows(benchmark::State& state, Drawing drawing) {
  const TestFolder folder;
  if (drawing != Drawing::None) setenv("PICTURES", folder.Path.c_str(), 1);
  Engine::Application app;
  unsetenv("PICTURES");
  app.Start();
  auto& canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();
  for (int i = 0; i < 80; ++i) {
    auto& row = Engine::SceneObject::Create("row", canvas.Owner());
    row.Add<Engine::UiRect>().AnchoredPosition = {float(i / 20) * 320 - 480, float(i % 20) * 36 - 340};
    Engine::SceneObject::Create("icon", row).Add<Engine::Image>().GetRect().SizeDelta = {32, 32};
    auto& label = Engine::SceneObject::Create("text", row).Add<Engine::Label>();
    label.GetRect().SizeDelta = {320, 32};
    label.Text = "Player " + std::to_string(i + 100) + " of the alliance";
  }
  app.Frames(10);
  for (auto _ : state) {
    app.Frame();
    if (drawing == Drawing::Screenshot) Engine::Bridge::Call("Screen.Save", {folder.Path + "/now.png"});
  }
}
BENCHMARK_CAPTURE(FrameWithRows, not_drawn, Drawing::None)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWithRows, triangles, Drawing::Triangles)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameWithRows, screenshot, Drawing::Screenshot)->Unit(benchmark::kMicrosecond);

}  // namespace
