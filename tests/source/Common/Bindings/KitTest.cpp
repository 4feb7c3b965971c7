// The templates that all screens copy.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

struct OptionsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<bool> IsMusicOn;
  Quib::PropertyBinding<Quib::SliderMinMaxValue> Level;
  bool IsRefusing = false;
  void OnMusicClicked() { IsMusicOn = IsMusicOn != !IsRefusing; }
  DESCRIBED(OptionsViewModel)
};
DESCRIBE(OptionsViewModel, Quib::ViewModel, IsMusicOn, Level, OnMusicClicked);

struct KitTest : testing::Test, TestScene {
  KitTest() {
    std::filesystem::copy("Assets/project.asset", Folder.Path, std::filesystem::copy_options::overwrite_existing);
    std::filesystem::copy("Assets/UI", Folder.Path + "/UI", std::filesystem::copy_options::recursive);
    Load(R"({ "name": "Events", "EventSystem": {} },
      { "name": "Screen", "Canvas": { "ReferenceSize": [1280, 720], "Match": -1 }, "OptionsViewModel": {},
        "children": [
        { "copy": "Assets/UI/Kit/screen.template", "name": "Whole" },
        { "copy": "Assets/UI/Kit/switch.template", "name": "Switch", "UiRect": { "AnchoredPosition": [-200, 0] },
          "ToggleBinding": { "_bindingProperty": "IsMusicOn" }, "ClickBinding": { "_methodName": "OnMusicClicked" } },
        { "copy": "Assets/UI/Kit/checkbox.template", "name": "Checkbox", "UiRect": { "AnchoredPosition": [-100, 0] },
          "ToggleBinding": { "_bindingProperty": "IsMusicOn", "_invert": true } },
        { "copy": "Assets/UI/Kit/slider.template", "name": "Slider", "UiRect": { "AnchoredPosition": [200, 0] },
          "CustomUiSlider": { "IsWhole": true },
          "SliderBinding": { "_bindingProperty": "Level", "_isSliderMinMaxValue": true } } ] })");
    App->Frame();
  }
  ~KitTest() override { EXPECT_EQ(Problems(), ""); }
  static OptionsViewModel& Screen() { return Find<OptionsViewModel>("Screen"); }
  static std::string Shown() {  // by the switch and by the checkbox
    const bool isOn = Object("On").IsActive();
    EXPECT_EQ(Object("Off").IsActive(), !isOn);
    return std::string(isOn ? "on" : "off") + (Object("Check").IsActive() ? ", checked" : "");
  }
};

TEST_F(KitTest, ASwitchShowsTheScreensDecision) {
  EXPECT_EQ(Shown(), "off, checked");
  Tap("Switch");
  EXPECT_TRUE(Screen().IsMusicOn);
  EXPECT_EQ(Shown(), "on");
  Screen().IsRefusing = true;
  Tap("Switch");
  EXPECT_EQ(Shown(), "on");
  Screen().IsMusicOn = false;
  EXPECT_EQ(Shown(), "off, checked");
}

TEST_F(KitTest, AScreenFitsEachDisplay) {
  for (const auto& [width, height] : {std::pair(1280, 720), std::pair(1600, 720), std::pair(960, 720)}) {
    Engine::Device().ScreenWidth = width;
    Engine::Device().ScreenHeight = height;
    App->Frame();
    const auto corners = [](const char* name) {
      const auto at = Find<Engine::UiRect>(name).WorldCorners();
      return Engine::Rect{at[0].X, at[0].Y, at[2].X - at[0].X, at[2].Y - at[0].Y};
    };
    const Engine::Rect content = corners("Content");
    EXPECT_GE(content.X, 0);
    EXPECT_GE(content.Y, 0);
    EXPECT_NEAR(std::max(content.Width / float(width), content.Height / float(height)), 1, 1e-4f);
    EXPECT_NEAR(content.Width / content.Height, 16 / 9.0f, 1e-4f);
    EXPECT_EQ(corners("Whole"), (Engine::Rect{0, 0, float(width), float(height)}));
    EXPECT_GT(corners("Back").X, 0);
    EXPECT_LT(corners("Back").Y + corners("Back").Height, float(height));
  }
}

TEST_F(KitTest, AHandleIsDraggedThroughTheRange) {
  Screen().Level = Quib::SliderMinMaxValue{24, 30, 27};
  const auto handle = [] { return Engine::EventSystem::MiddleOf(Find<Engine::UiRect>("Handle")); };
  const Engine::Vector2 middle = handle();
  Engine::Input::Press(middle);
  App->Frame();
  EXPECT_EQ(Screen().Level.Value().SliderValue, 27);
  for (int32_t x = 0; x <= 140; x += 20) {
    Engine::Input::Move(middle + Engine::Vector2{float(x), 300});  // wherever the finger goes meanwhile
    App->Frame();
  }
  EXPECT_EQ(Screen().Level.Value().SliderValue, 29);
  EXPECT_NEAR(handle().X - middle.X, 136, 0.5f);
  Engine::Input::Release();
  App->Frame();
  Screen().Level = Quib::SliderMinMaxValue{24, 30, 24};
  EXPECT_NEAR(handle().X - middle.X, -204, 0.5f);
}

}  // namespace
