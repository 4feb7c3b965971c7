// Small parts that many screens use.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/ui/ScrollView.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Components/ManualFeedbackToggle.h"
#include "source/Common/Components/Unused/FirstCanvasBlockerDropdown.h"
#include "source/Common/ViewModels/ItemsArrayViewModel.h"
#include "source/Common/ViewModels/SimpleTextViewModel.h"
#include "source/Common/ViewModels/ToggleItemViewModel.h"
#include "source/Common/ViewModels/Unused/ScrollItemVisibilityViewModel.h"
#include "source/Common/ViewModels/Unused/TextViewModels.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

struct CommonPartsTest : testing::Test, TestScene {
  void LoadOnCanvas(const std::string& objects) {
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [)" + objects +
         "] }");
    App->Frame();
  }
  static std::string On(std::initializer_list<const char*> toggles) {
    std::string on;
    for (const char* toggle : toggles) on += Find<Engine::Toggle>(toggle).IsOn() ? toggle : "";
    return on;
  }
};

// ---- Toggles

TEST_F(CommonPartsTest, OneOfSeveralTogglesIsOn) {
  LoadOnCanvas(
      R"({ "name": "Two", "ClickBasedToggleSelector": { "_togglesList": ["#A", "#B"], "_defaultToggleSelection": "#A" } },
    { "name": "Three", "ClickBasedToggleSelector": { "_togglesList": ["#C", "#D", "#E"] } },
    { "name": "A", "Toggle": {} }, { "name": "B", "Toggle": { "IsOn": true } },
    { "name": "C", "Toggle": { "IsOn": true } }, { "name": "D", "Toggle": {} }, { "name": "E", "Toggle": {} })");
  const auto set = [](const char* toggle, bool isOn) {
    Find<Engine::Toggle>(toggle).SetIsOn(isOn);
    return On({"A", "B", "C", "D", "E"});
  };
  EXPECT_EQ(On({"A", "B"}), "A");
  EXPECT_EQ(set("B", true), "BC");
  EXPECT_EQ(set("B", false), "AC");
  EXPECT_EQ(set("D", true), "AD");
  EXPECT_EQ(set("E", true), "AE");
  EXPECT_EQ(set("E", false), "A");

  int32_t received = 0;
  Find<Engine::Toggle>("A").Changed.Add([&received](bool) { ++received; });
  Object("Two").SetActive(false);
  EXPECT_EQ(set("B", true), "AB");
  EXPECT_EQ(set("A", false), "B");
  EXPECT_EQ(received, 1);  // the toggle's other listeners are still called
}

TEST_F(CommonPartsTest, TheCurrentStatesToggleIsOn) {
  LoadOnCanvas(R"({ "name": "Tabs", "UIStateBasedToggleSelector": { "_refreshOnStateChange": true, "_togglesList": [
      { "State": "SHOP", "Toggle": "#Shop" }, { "State": "MAP", "Toggle": "#Map" } ] } },
    { "name": "Shop", "Toggle": {} }, { "name": "Map", "Toggle": {} })");
  UIManager& manager = UIManager::Instance();
  manager.RegisterState(0, "MAP");
  manager.RegisterState(0, "HOME");
  manager.RegisterState(1, "SHOP");
  const auto enter = [&manager](const char* state) {
    manager.ChangeState(state);
    return On({"Shop", "Map"});
  };
  EXPECT_EQ(enter("MAP"), "Map");
  EXPECT_EQ(enter("SHOP"), "Shop");  // both states are shown, on two layers; the last one entered counts
  manager.DisableLayer(1);
  EXPECT_EQ(enter("HOME"), "Map");
  Object("Tabs").SetActive(false);
  EXPECT_EQ(enter("SHOP"), "Map");
  Object("Tabs").SetActive(true);
  EXPECT_EQ(On({"Shop", "Map"}), "Shop");
}

struct CellViewModel : Quib::ToggleItemViewModel {
  int32_t Number = 0;
  void SetData(const Engine::Any& data) override { Number = int32_t(data.ToInt()); }
  DESCRIBED(CellViewModel)
};
DESCRIBE(CellViewModel, Quib::ToggleItemViewModel);

TEST_F(CommonPartsTest, ACellIsOnlySelectedByCode) {
  LoadOnCanvas(R"({ "name": "Group", "ToggleGroup": {} },
    { "name": "A", "Image": {}, "ManualFeedbackToggle": { "Group": "#Group" }, "CellViewModel": {} },
    { "name": "B", "CellViewModel": { "_toggle": "#Mark" }, "children": [ { "name": "Mark", "ManualFeedbackToggle": { "Group": "#Group" } } ] })");
  auto& a = Find<CellViewModel>("A");
  auto& b = Find<CellViewModel>("B");
  Tap("A");
  EXPECT_FALSE(a.IsSelected() || a.IsAnyTogglesOn());
  a.OnSelect();
  EXPECT_TRUE(a.IsSelected() && b.IsAnyTogglesOn());
  b.OnSelect();
  EXPECT_TRUE(b.IsSelected());
  EXPECT_FALSE(a.IsSelected());
  b.SetInteractable(false);
  EXPECT_FALSE(Find<Engine::Toggle>("Mark").Interactable);
}

// ---- Data

struct PodiumViewModel : Quib::ItemsArrayViewModel<CellViewModel, int32_t> {
  DESCRIBED(PodiumViewModel)
};
DESCRIBE(PodiumViewModel, Quib::ViewModel, _viewModels);

TEST_F(CommonPartsTest, AListFillsTheExistingPlaces) {
  LoadOnCanvas(R"({ "name": "Podium", "PodiumViewModel": { "_viewModels": ["#1", "#2", "#3"] } },
    { "name": "1", "CellViewModel": {} }, { "name": "2", "CellViewModel": {} }, { "name": "3", "CellViewModel": {} })");
  const auto show = [](const Engine::Any& data) {
    Find<PodiumViewModel>("Podium").SetData(data);
    std::string numbers;
    for (const char* place : {"1", "2", "3"}) numbers += std::to_string(Find<CellViewModel>(place).Number) + " ";
    return numbers;
  };
  EXPECT_EQ(show(std::vector<int32_t>{7, 8, 9, 10}), "7 8 9 ");
  EXPECT_EQ(show(std::vector<int32_t>{5}), "5 8 9 ");
  EXPECT_EQ(show(std::vector<int32_t>{}), "5 8 9 ");
  EXPECT_EQ(show("five"), "5 8 9 ");
}

TEST_F(CommonPartsTest, TextsAndNumbersAreShownWithTheirElement) {
  LoadOnCanvas(R"({ "name": "Text", "SimpleTextViewModel": {} }, { "name": "Number", "NumberTextViewModel": {} },
    { "name": "Amount", "NumberTextViewModel": { "Format": "N0" } },
    { "name": "Authored", "SimpleTextViewModel": { "_text": "Soon" } })");
  const auto show = [](const char* element, const Engine::Any& data) {
    auto& viewModel = Find<Quib::SimpleTextViewModel>(element);
    viewModel.SetData(data);
    viewModel.OnShow();
    return viewModel.Text.Value();
  };
  Find<Quib::SimpleTextViewModel>("Authored").OnShow();
  EXPECT_EQ(Find<Quib::SimpleTextViewModel>("Authored").Text.Value(), "Soon");
  EXPECT_EQ(show("Text", "Hello"), "Hello");
  EXPECT_EQ(show("Text", 5), "");
  EXPECT_EQ(show("Number", 5), "05.00");
  EXPECT_EQ(show("Number", 123.456f), "123.46");
  EXPECT_EQ(show("Amount", 1234567), "1,234,567");
}

// ---- Visibility

TEST_F(CommonPartsTest, AnElementKnowsWhetherItIsInView) {
  LoadOnCanvas(
      R"({ "name": "List", "UiRect": { "SizeDelta": [300, 100] }, "ScrollView": { "Content": "#Content" }, "children": [
      { "name": "Content", "UiRect": { "SizeDelta": [2000, 100] }, "children": [ { "name": "Row", "UiRect": {}, "ScrollItemVisibilityViewModel": {} } ] } ] })");
  auto& visible = Find<Quib::ScrollItemVisibilityViewModel>("Row").IsScrollItemVisible;
  int32_t changes = 0;
  visible.OnPropertyChanged.Add([&changes](const Engine::Any&) { ++changes; });
  const auto moveTo = [&](float x) {
    Find<Engine::UiRect>("Row").AnchoredPosition.X = x - Find<Engine::UiRect>("Content").AnchoredPosition.X;
    App->Frames(2);
    return visible.Value();
  };
  EXPECT_TRUE(moveTo(100));
  EXPECT_TRUE(moveTo(149));
  changes = 0;
  EXPECT_FALSE(moveTo(151));
  EXPECT_FALSE(moveTo(500));
  EXPECT_TRUE(moveTo(-149));
  EXPECT_EQ(changes, 2);
}

TEST_F(CommonPartsTest, ADropDownClosesAtATapAnywhere) {
  LoadOnCanvas(R"({ "name": "Inner", "UiRect": { "SizeDelta": [10, 10] }, "Canvas": {}, "children": [
      { "name": "Choice", "Image": {}, "FirstCanvasBlockerDropdown": { "Options": ["a", "b"] } } ] })");
  Tap("Choice");
  EXPECT_EQ(Object("Blocker").Parent(), Engine::Ref(Object("Canvas")));
  Engine::Input::Press({1, 1});
  Engine::Input::Release();
  App->Frames(2);
  EXPECT_FALSE(Find<Quib::FirstCanvasBlockerDropdown>("Choice").IsShown());
  EXPECT_EQ(Problems(), "");
}

struct Tutorial : Quib::TutorialFacade {
  bool IsTutorialCompleted() const override { return IsCompleted; }
  static inline bool IsCompleted = false;
};

TEST_F(CommonPartsTest, PartsAreDrawnOnTopAfterTheTutorial) {
  Folder.Write("shared.asset", R"({ "type": "Material", "Values": { "_ZTestMode": 4 } })");
  const std::string objects = R"(
    { "name": "Mesh", "MeshRenderer": { "SharedMaterials": ["shared.asset"] }, "DisableMaterialZTest": {} },
    { "name": "Picture", "Image": { "Material": "shared.asset" }, "DisableMaterialZTest": { "_componentType": "Graphic" } },
    { "name": "Text", "Label": { "SharedFontMaterial": "shared.asset" }, "DisableMaterialZTest": { "_componentType": "Text" } },
    { "name": "Always", "Image": { "Material": "shared.asset" }, "DisableMaterialZTest": { "_componentType": "Graphic", "_enableWhenTutorial": true } },
    { "name": "Other", "Image": { "Material": "shared.asset" } })";
  for (bool isCompleted : {false, true}) {
    Load(objects);
    Tutorial::IsCompleted = isCompleted;
    Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::TutorialFacade>(Engine::MakeOwned<Tutorial>());
    App->Frame();
    const auto mode = [](const Engine::Ref<Engine::Material>& material) {
      return material->Get<int32_t>("_ZTestMode");
    };
    const int32_t expected = isCompleted ? 0 : 4;
    EXPECT_EQ(mode(Find<Engine::Renderer>("Mesh").SharedMaterials[0]), expected);
    EXPECT_EQ(mode(Find<Engine::Image>("Picture").Material), expected);
    EXPECT_EQ(mode(Find<Engine::Label>("Text").SharedFontMaterial), expected);
    EXPECT_EQ(mode(Find<Engine::Image>("Always").Material), 0);
    EXPECT_EQ(mode(Find<Engine::Image>("Other").Material), 4);
    EXPECT_EQ(Problems(), "");
    App.reset();
  }
}

TEST_F(CommonPartsTest, AnimatorsAndLayoutsSurviveBeingDisabled) {
  LoadOnCanvas(R"({ "name": "Lamp", "Animator": {}, "KeepAnimatorControllerStates": {} },
    { "name": "Row", "LineGroup": {}, "ManualLayoutRebuildComponent": {}, "children": [ { "name": "First", "UiRect": {} } ] })");
  EXPECT_TRUE(Find<Engine::Animator>("Lamp").KeepsStateWhileInactive);
  auto& first = Find<Engine::UiRect>("First");
  App->Frames(3);
  const Engine::Vector2 position = first.AnchoredPosition;
  Object("Row").SetActive(false);
  Morvent::EventProxy::InvokeNextFrame([] { Object("Row").SetActive(true); });
  App->Frame();
  first.AnchoredPosition = {77, 77};
  App->Frame();
  EXPECT_EQ(first.AnchoredPosition, position);
}

}  // namespace
