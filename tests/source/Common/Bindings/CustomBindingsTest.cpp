// Sliders, bars, stars, the selected child of a list, and the wedges of a gacha wheel.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/ui/ScrollView.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Animation/AnimationEventDispatcher.h"
#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/Wheel/GachaMask.h"
#include "source/Game/Catalogue/Models/GachaWedge.h"
#include "tests/support/TestScene.h"

namespace {

using WedgeList = std::vector<std::shared_ptr<Quib::GachaWedge>>;

struct ControlViewModel : Quib::ViewModel {
  Quib::PropertyBinding<float> Share;
  Quib::PropertyBinding<Quib::SliderMinMaxValue> Range;
  Quib::PropertyBinding<int32_t> Count;
  Quib::PropertyBinding<bool> IsOn;
  Quib::PropertyBinding<Engine::Ref<Engine::ToggleGroup>> Group;
  Quib::PropertyBinding<std::string> Name;
  Quib::PropertyBinding<WedgeList> Wedges;
  void OnMoved(float value) { Moves.push_back(value); }
  void OnReached() { ++Reached; }
  std::vector<float> Moves;
  int32_t Reached = 0;
  DESCRIBED(ControlViewModel)
};
DESCRIBE(ControlViewModel, Quib::ViewModel, Share, Range, Count, IsOn, Group, Name, Wedges, OnMoved, OnReached);

struct CustomBindingsTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "Canvas": {}, "ControlViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  static ControlViewModel& Screen() { return Find<ControlViewModel>("Screen"); }
};

TEST_F(CustomBindingsTest, ASliderAndItsValueAgreeInAnyRange) {
  LoadWith(R"({ "name": "Slider", "Slider": { "Min": 10, "Max": 20, "Value": 10 },
                "SliderBinding": { "_bindingProperty": "Share", "_onChangeValue": "OnMoved" } })");
  auto& slider = Find<Engine::Slider>("Slider");
  slider.SetValue(13);
  EXPECT_FLOAT_EQ(Screen().Share, 0.3f);
  EXPECT_EQ(slider.Value(), 13);
  // The command gets the slider's value, not the share that the property holds.
  EXPECT_EQ(Screen().Moves, std::vector{13.0f});
  Screen().Share = 1.7f;
  EXPECT_EQ(slider.Value(), 20);
  EXPECT_EQ(Screen().Share, 1.0f);
  Screen().Share = 0.5f;
  EXPECT_EQ(slider.Value(), 15);
}

TEST_F(CustomBindingsTest, AViewModelCanSetTheRange) {
  LoadWith(R"({ "name": "Slider", "Image": {}, "CustomUiSlider": { "Value": 0.5 }, "SliderBinding": {
      "_bindingProperty": "Range", "_isSliderMinMaxValue": true, "_onChangeValue": "OnMoved", "_onPointerUp": "OnReached",
      "_activeOnPointerDownObjects": ["#Held"], "_activeOnPointerUpObjects": ["#Free"] } },
    { "name": "Held", "active": false }, { "name": "Free" }, { "name": "Events", "EventSystem": {} })");
  auto& slider = Find<Engine::Slider>("Slider");
  Screen().Moves.clear();
  Screen().Range = Quib::SliderMinMaxValue{5, 25, 15};
  EXPECT_EQ(slider.Value(), 15);
  EXPECT_EQ(Screen().Moves, std::vector{15.0f});  // only the last value is reported, none while the range changes
  slider.SetValue(100);
  EXPECT_EQ(Screen().Range, (Quib::SliderMinMaxValue{5, 25, 25}));

  const auto shown = [] { return std::pair(Object("Held").IsActive(), Object("Free").IsActive()); };
  Engine::Input::Press({float(Engine::Device().ScreenWidth) / 2, float(Engine::Device().ScreenHeight) / 2});
  App->Frame();
  EXPECT_EQ(shown(), std::pair(true, false));
  Engine::Input::Release();
  App->Frame();
  EXPECT_EQ(shown(), std::pair(false, true));
  EXPECT_EQ(Screen().Reached, 1);
  EXPECT_EQ(Problems(), "");
}

TEST_F(CustomBindingsTest, ATapOnATabSwitchesItOnAndTheOthersOfItsGroupOff) {
  const std::string tab =
      R"("Toggle": { "SwitchesItself": false }, "ToggleGroupBinding": { "_bindingProperty": "Group" },
      "ToggleCommandBinding": { "_methodName": "OnReached", "_toggle": )";
  LoadWith(R"({ "name": "Events", "EventSystem": {} }, { "name": "Tabs", "ToggleGroup": {} },
      { "name": "A", "Image": {}, )" +
           tab + R"("#A" } }, { "name": "B", "UiRect": { "AnchoredPosition": [200, 0] }, "Image": {}, )" + tab +
           R"("#B" } })");
  Screen().Group = Object("Tabs").Find<Engine::ToggleGroup>();
  const auto open = [] { return std::pair(Find<Engine::Toggle>("A").IsOn(), Find<Engine::Toggle>("B").IsOn()); };
  for (const auto& [tapped, isA] : {std::pair("A", true), std::pair("B", false), std::pair("B", false)}) {
    Tap(tapped);
    App->Frames(50);
    EXPECT_EQ(open(), std::pair(isA, !isA));
  }
  EXPECT_EQ(Screen().Reached, 3);
  EXPECT_EQ(Problems(), "");
}

TEST_F(CustomBindingsTest, ABarGrowsToItsValueAndReportsIt) {
  LoadWith(R"({ "name": "Bar", "UiRect": {}, "CharProgressBarBindingV2": {
      "_bindingProperty": "Share", "_speed": 2, "_targetHitCommandBinding": "OnReached" } })");
  const auto width = [] { return Find<Engine::UiRect>("Bar").AnchorMax.X; };
  App->Frames(10);
  EXPECT_FLOAT_EQ(width(), 0.08f);  // never looks empty
  Screen().Reached = 0;
  Screen().Share = 1.5f;
  App->Frames(10);
  EXPECT_FLOAT_EQ(width(), 0.48f);
  Screen().Share = 0.5f;  // starts from 1, the value to which the bar was growing
  App->Frame();
  EXPECT_FLOAT_EQ(width(), 0.5f);
  EXPECT_EQ(Screen().Reached, 1);
  Screen().Share = 1;
  App->Frame();
  Object("Bar").SetActive(false);
  EXPECT_EQ(width(), 1);
  EXPECT_EQ(Find<Engine::UiRect>("Bar").OffsetMax().X, 0);
  EXPECT_EQ(Screen().Reached, 1);
}

TEST_F(CustomBindingsTest, StarsAndColorsFollowTheirValues) {
  LoadWith(R"({ "name": "Stars", "StarImageBinding": { "_bindingProperty": "Count",
                  "_activeSprite": { "type": "Sprite", "Name": "full" }, "_deactiveSprite": { "type": "Sprite", "Name": "empty" } },
                "children": [ { "name": "1", "Image": {} }, { "name": "2", "Image": {} }, { "name": "3", "Image": {} } ] },
              { "name": "Lamp", "Image": {}, "ImageColorSwapper": { "_bindingProperty": "IsOn", "_image": "#Lamp",
                  "_activated": "#00FF00", "_deactivated": "#FF0000" } })");
  const auto stars = [] {
    std::string all;
    for (const char* star : {"1", "2", "3"}) all += Find<Engine::Image>(star).Sprite->Name + " ";
    return all;
  };
  EXPECT_EQ(stars(), "empty empty empty ");
  Screen().Count = 2;
  EXPECT_EQ(stars(), "full full empty ");
  Screen().Count = 9;
  EXPECT_EQ(stars(), "full full full ");
  EXPECT_EQ(Find<Engine::Image>("Lamp").Color, (Engine::Color{1, 0, 0, 1}));
  Screen().IsOn = true;
  EXPECT_EQ(Find<Engine::Image>("Lamp").Color, (Engine::Color{0, 1, 0, 1}));
}

TEST_F(CustomBindingsTest, TheSelectedChildIsCentred) {
  LoadWith(R"({ "name": "List", "UiRect": { "SizeDelta": [300, 100] },
      "ScrollView": { "Content": "#Content", "IsVertical": false, "Movement": "Free" },
      "ScrollRectSelectorBinding": { "_bindingProperty": "Count", "_contentPanel": "#Content", "_notificationCommandBinding": "OnReached" },
      "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 0.5], "AnchorMax": [0, 0.5], "Pivot": [0, 0.5], "SizeDelta": [1000, 100] },
        "LineGroup": {}, "children": [ { "name": "0", "UiRect": {}, "ControlViewModel": {} }, { "name": "1", "UiRect": {}, "ControlViewModel": {} },
          { "name": "2", "UiRect": {} }, { "name": "3", "UiRect": {}, "ControlViewModel": {} } ] } ] })");
  const auto distance = [](const char* child) {
    return std::round(Object("List").ToLocal(Object(child).Position()).X);
  };
  for (int32_t wanted : {3, 2, 0}) {
    Screen().Count = wanted;
    EXPECT_EQ(distance(std::to_string(wanted).c_str()), 0);
  }
  Screen().Count = -1;
  Screen().Count = 4;
  EXPECT_EQ(distance("0"), 0);
  EXPECT_EQ(Find<ControlViewModel>("3").Reached, 1);
  EXPECT_EQ(Find<ControlViewModel>("1").Reached, 0);
  EXPECT_EQ(Problems(), "");
}

// ---- The gacha wheel

struct ColorNotes : Quib::GachaMask {
  void GenerateMask(const std::vector<int32_t>& colorIndices) override { Colors = colorIndices; }
  std::vector<int32_t> Colors;
  DESCRIBED(ColorNotes)
};
DESCRIBE(ColorNotes, Quib::GachaMask);

struct WedgeNotes : Quib::ViewModel {
  void SetData(const Engine::Any& data) override { Type = data.Get<Quib::GachaWedge>().Type; }
  void OnShow() override { ++Shown; }
  void OnHide() override { --Shown; }
  Quib::EGachaWedgeType Type = Quib::EGachaWedgeType::Common;
  static inline int32_t Shown = 0;
  DESCRIBED(WedgeNotes)
};
DESCRIBE(WedgeNotes, Quib::ViewModel);

struct Drops : Quib::GachaFacade {
  Drops() : GachaFacade(nullptr) {}
  std::shared_ptr<Quib::GachaDrop> GetNextPendingDropFeedback() const override { return Next; }
  std::shared_ptr<Quib::GachaDrop> Next;
};

struct GachaWheelTest : CustomBindingsTest {
  GachaWheelTest() {
    for (const char* name : {"Common", "Jackpot"}) {
      Folder.Write(name + std::string(".template"),
                   R"({ "type": "Template", "name": ")" + std::string(name) +
                       R"(", "Image": {}, "WedgeNotes": {}, "Animator": { "Controller": {
          "type": "AnimatorController", "Parameters": { "prize": "trigger" }, "Layers": [ { "Name": "Base", "States": {
          "idle": { "Next": [ { "To": "won", "If": ["prize"] } ] }, "won": {} } } ] } } })");
    }
    LoadWith(R"({ "name": "Wheel", "AnimationEventDispatcher": {}, "ColorNotes": {}, "RouletteOptionsBinding": {
        "_bindingProperty": "Wedges", "CommonTemplate": "Common.template", "JackpotTemplate": "Jackpot.template" },
        "children": [ { "name": "Layout", "LineGroup": {} } ] })");
  }
  static void ShowWedges(const std::string& wedges) {  // J a jackpot
    WedgeList list;
    for (char wedge : wedges) {
      list.push_back(std::make_shared<Quib::GachaWedge>());
      if (wedge == 'J') list.back()->Type = Quib::EGachaWedgeType::Jackpot;
    }
    Screen().Wedges = list;
  }
  static std::vector<Engine::SceneObject*> Wedges() { return Object("Layout").Children(); }
};

TEST_F(GachaWheelTest, EachWedgeHasItsTurnAndColor) {
  ShowWedges("cccJccc");
  ASSERT_EQ(Wedges().size(), 8u);
  EXPECT_EQ(Find<ColorNotes>("Wheel").Colors, (std::vector<int32_t>{1, 0, 1, 2, 1, 0, 1}));
  const Engine::Quaternion fourth = Engine::Quaternion::FromAxisAngle({0, 1, 0}, 180) *
                                    Engine::Quaternion::FromAxisAngle({0, 0, 1}, 90 - 3 * 360 / 7.0f);
  EXPECT_NEAR(std::abs((Wedges()[3]->LocalRotation().Inverse() * fourth).W), 1, 1e-5);
  EXPECT_EQ(Wedges()[3]->Find<WedgeNotes>()->Type, Quib::EGachaWedgeType::Jackpot);
  EXPECT_EQ(WedgeNotes::Shown, 7);
  EXPECT_EQ(Wedges()[7]->Name, "ExtraWedgeForAlignment");
  EXPECT_FALSE(Wedges()[7]->Find<Engine::Image>()->IsEnabled());

  ShowWedges("cccc");
  EXPECT_EQ(Wedges().size(), 5u);
  Engine::DestroyNow(Object("Wheel"));
  EXPECT_EQ(Problems(), "");
}

TEST_F(GachaWheelTest, TheWinningWedgeCelebrates) {
  ShowWedges("cJ");
  auto drops = Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::GachaFacade>(Engine::MakeOwned<Drops>());
  const auto won = [this](int32_t wedge, const char* event) {
    Find<Quib::AnimationEventDispatcher>("Wheel").AnimationEvent(event);
    App->Frames(2);
    return Wedges()[size_t(wedge)]->Find<Engine::Animator>()->State().IsNamed("won");
  };
  EXPECT_FALSE(won(1, "Jackpot"));  // the facade has no drop yet
  drops->Next = std::make_shared<Quib::GachaDrop>();
  drops->Next->Index = 9;
  EXPECT_FALSE(won(1, "Jackpot"));
  drops->Next->Index = 1;
  EXPECT_FALSE(won(1, "Other"));
  EXPECT_TRUE(won(1, "Jackpot"));
  EXPECT_FALSE(won(0, "Other"));
  EXPECT_EQ(Problems(), "");
}

}  // namespace
