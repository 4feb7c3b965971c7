// Tests the components that help to build and inspect scenes.
#include "source/Features/Debug/Unused/SceneTools.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Json.h"
#include "engine/device/Bridge.h"
#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/QuibView.h"
#include "source/Features/Debug/Unused/Prototypes.h"
#include "tests/support/TestScene.h"

using namespace Quib;

struct SceneToolsTest : testing::Test, TestScene {
  void LoadNow(const std::string& objects) {
    Load(objects);
    App->Frame();
  }
};

TEST_F(SceneToolsTest, ScreenshotsAreSavedUnderUnusedNumbers) {
  for (const auto& [tool, names] : {std::pair("ScreenshotSave", "screenshot1.png screenshot2.png screenshot3.png "),
                                    {"TakeScreenshot", "screenshot2.png screenshot3.png screenshot4.png "}}) {
    TestFolder folder;
    std::filesystem::current_path(folder.Path);
    LoadNow(std::string(R"({ "name": "Tool", ")") + tool + R"(": {} })");
    std::string saved;
    Engine::Bridge::SetResponder("Screen.Save", [&](const Engine::BridgeCall& call) {
      saved += call.Arguments[0].ToText() + " ";
      folder.Write(call.Arguments[0].ToText(), "picture");
      return Engine::Any(true);
    });
    for (int32_t i = 0; i < 3; ++i) {
      Engine::Input::PressKey("f9");
      App->Frames(2);
    }
    EXPECT_EQ(saved, names);
    App.reset();
    std::filesystem::current_path("/");
  }
}

TEST_F(SceneToolsTest, KillViewModelsKeepsOnlyVisibleParts) {
  LoadNow(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "Shop", "QuibView": {},
      "ViewConfiguration": { "_showOnStateList": ["SHOP"] }, "EmptyViewModel": {}, "Image": {}, "TimeDeactivation": {} } ] },
    { "name": "Tool", "KillViewModels": {} })");
  App->Frame();
  std::string left;
  for (auto* component : Object("Shop").Components()) left += component->GetType().Name() + " ";
  EXPECT_EQ(left.find("ViewModel"), std::string::npos) << left;
  EXPECT_EQ(left.find("TimeDeactivation"), std::string::npos) << left;
  EXPECT_TRUE(Object("Shop").Find<QuibView>() && Object("Shop").Find<Engine::Image>());
}

TEST_F(SceneToolsTest, MeshesAreListedByNameLayerAndMaterial) {
  const char* meshes = R"({ "name": "transparent", "MeshRenderer": { "SortingOrder": 2 } },
    { "name": "wall", "MeshRenderer": { "SortingOrder": 2, "SharedMaterials": [{ "type": "Material", "Name": "stone" }] } },
    { "name": "floor", "MeshRenderer": { "SortingOrder": -1 } }, { "name": "Tool", "MeshRendererSortingLayerHelper": {
      "_orderLayer": 9, "_compareText": "fl", "_compareLayer": 0, "_compareMaterial": { "type": "Material", "Name": "stone" } } })";
  for (const auto& [command, changed] : {std::pair("ListMeshRenderersBySortignLayer", "transparent wall "),
                                         {"ListTransparentRenderers", "transparent "},
                                         {"ListRenderersByText", ""},
                                         {"ListRenderersByMaterial", "wall "}}) {
    LoadNow(meshes);
    Object("Tool").Call(command);
    Object("Tool").Call("UpdateSortingLayerOrders");
    std::string now;
    for (const char* name : {"transparent", "wall", "floor"}) {
      if (Find<Engine::MeshRenderer>(name).SortingOrder == 9) now += std::string(name) + " ";
    }
    EXPECT_EQ(now, changed) << command;
    App.reset();
  }
}

TEST_F(SceneToolsTest, OnlyTheFirstMenuChoiceCounts) {
  AddScene("gacha", R"({ "name": "Wheel" })");
  AddScene("world_builder", R"({ "name": "World" })");
  LoadNow(R"({ "name": "Menu", "MainMenuView": {} })");
  auto& menu = Object("Menu");
  menu.Call("LoadGacha");
  menu.Call("LoadCityBuilder");
  App->Frames(2);
  EXPECT_TRUE(Engine::Scenes::Find("gacha"));
  EXPECT_FALSE(Engine::Scenes::Find("world_builder"));
}

TEST_F(SceneToolsTest, PrototypesShowEmptyListItems) {
  LoadNow(R"({ "name": "Images", "Image": { "Sprite": { "type": "Sprite", "Name": "star" } } },
    { "name": "Search", "SearchForImagesWithName": { "TargetImage": "star", "DebugNow": true } },
    { "name": "List", "EmptyScrollableViewModel": { "_contextsNumber": 3 } },
    { "name": "Less", "EmptyScrollableViewModel": { "_contextsNumber": -3 } })");
  App->Frame();
  EXPECT_EQ(Find<SearchForImagesWithName>("Search").ListOfImagesWithTargetName.size(), 1u);
  EXPECT_EQ(Find<EmptyScrollableViewModel>("List").NullableContexts.Value().size(), 3u);
  EXPECT_EQ(Find<EmptyScrollableViewModel>("Less").NullableContexts.Value().size(), 0u);
}

TEST(SerialInfoTest, RandomInfoCanBeWrittenAndRead) {
  const SerialInfo one, other;
  EXPECT_NE(one.vector3, other.vector3);
  EXPECT_NE(one.quaternion, other.quaternion);
  EXPECT_EQ(one.dictStr, other.dictStr);
  const std::string text = Engine::Json::Write(one);
  EXPECT_EQ(Engine::Json::Write(Engine::Json::Read<SerialInfo>(text)), text);
}
