// A view model assigns a text property that one label shows, compared with a virtual call that copies the text there.
// Goal: at most 5 times as long.

#include <benchmark/benchmark.h>

#include <thread>

#include "engine/Application.h"
#include "engine/ui/Graphic.h"
#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace {

struct TitleViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::string> Title;
  DESCRIBED(TitleViewModel)
};
DESCRIBE(TitleViewModel, Quib::ViewModel, Title);

struct TitleBinding : Quib::Binding {
  void SetValue(const Engine::Any& value) override {
    if (const auto* text = value.As<std::string>()) Shown->Text = *text;
  }
  void Show(const std::string& property) {
    _bindingProperty = property;
    CheckAndSetupBinding();
  }
  Engine::Label* Shown = nullptr;
};

struct Screen {
  virtual ~Screen() = default;
  virtual void SetTitle(const std::string& title) = 0;
};
struct PlainScreen : Screen {
  void SetTitle(const std::string& title) override { Shown->Text = title; }
  Engine::Label* Shown = nullptr;
};

// Starts a thread, as the game does. From then on shared pointers use atomic operations.
void StartThreads() {
  std::thread([] {}).join();
}

const std::array<std::string, 2> _titles{"Season offers", "Season offers: 3 days and 4 hours left"};

void TextThroughBinding(benchmark::State& state) {
  Engine::Application app;
  app.Start();
  StartThreads();
  auto& object = Engine::SceneObject::Create("title");
  auto& viewModel = object.Add<TitleViewModel>();
  auto& binding = object.Add<TitleBinding>();
  binding.Shown = &object.Add<Engine::Label>();
  binding.Show("Title");
  size_t i = 0;
  for (auto _ : state) viewModel.Title = _titles[++i % 2];
  if (binding.Shown->Text != _titles[i % 2]) state.SkipWithError("The text missed a value.");
}
BENCHMARK(TextThroughBinding);

void TextThroughVirtualCall(benchmark::State& state) {
  Engine::Application app;
  app.Start();
  StartThreads();
  auto screen = std::make_unique<PlainScreen>();
  screen->Shown = &Engine::SceneObject::Create("title").Add<Engine::Label>();
  Screen* hidden = screen.get();
  size_t i = 0;
  for (auto _ : state) {
    benchmark::DoNotOptimize(hidden);
    hidden->SetTitle(_titles[++i % 2]);
  }
  if (screen->Shown->Text != _titles[i % 2]) state.SkipWithError("The text missed a value.");
}
BENCHMARK(TextThroughVirtualCall);

}  // namespace
