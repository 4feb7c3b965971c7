#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "tests/support/TestFolder.h"

namespace {

struct Prize : Engine::DataAsset {
  int32_t Gems = 1;
  Engine::Color Color;
  Engine::Ref<Prize> Next;
  Engine::Ref<Engine::SceneObject> Box;
  DESCRIBED(Prize)
};
DESCRIBE(Prize, Engine::DataAsset, Gems, Color, Next, Box);

std::string _calls;
struct Chest : Engine::Component {
  void HandleCreation() override {
    _calls += Owner().Name + "(" + (Content ? std::to_string(Content->Gems) : "-") + ") ";
  }
  void HandleSceneStart() override { _calls += "start "; }
  Engine::Ref<Prize> Content;
  Engine::Ref<Engine::SceneObject> Key;
  Engine::Ref<Chest> Other;
  float _fadeTime = 1;
  DESCRIBED(Chest)
};
DESCRIBE(Chest, Engine::Component, Content, Key, Other, _fadeTime);

struct Fragile : Engine::Component {
  int32_t Size() const { return 0; }
  void SetSize(int32_t) { throw std::out_of_range("too small"); }
  void HandleLoaded() { throw std::out_of_range("not whole"); }
  DESCRIBED(Fragile)
};
DESCRIBE(Fragile, Engine::Component);
PROPERTIES(Fragile, Size);

struct AssetsTest : testing::Test {
  TestFolder Folder;
  std::unique_ptr<Engine::Application> App;

  void Start() {
    _calls.clear();
    App = std::make_unique<Engine::Application>(Engine::ApplicationSettings{.Assets = Folder.Path});
    App->Start();
  }
  static std::vector<std::string> Problems() {
    std::vector<std::string> problems;
    for (const Engine::LogLine& line : Engine::Log::Lines()) problems.push_back(line.Text);
    return problems;
  }
};

TEST_F(AssetsTest, ASceneLoadsWithItsReferences) {
  Folder.Write("project.asset",
               R"({ "type": "Project", "Layers": ["Default", "UI", "Ground"], "Colors": { "Silver": "#FF0000" },
      "FirstScene": "harbour" })");
  Folder.Write("prizes/Gold.asset",
               R"({ "type": "Prize", "Gems": 7, "Color": "Silver", "Next": "Assets/prizes/gold.asset" })");
  Folder.Write(
      "row.template",
      R"({ "type": "Template", "name": "Row", "Chest": { "_fadeTime": 3 }, "children": [{ "name": "Lid" }] })");
  Folder.Write("harbour.scene", R"({ "type": "Scene", "objects": [
    { "name": "Ship", "at": [0, 1, 5], "layer": "UI",
      "Chest": { "Content": "assets/Prizes/gold.asset", "Key": "#Key", "Other": "#Row" },
      "children": [{ "name": "Key", "active": false, "Chest": { "Content": { "Gems": 2 } } }] },
    { "name": "First", "copy": "Assets/row.template", "Chest": { "Other": "#Ship:Chest" } },
    { "name": "Row", "Chest": [{}, {}], "Camera": { "LayerMask": ["Default", "Ground"] } } ] })");
  Start();
  Engine::SceneLoad load = Engine::Scenes::Load("");
  EXPECT_EQ(Engine::Scenes::All().size(), 2u);
  App->Frame();
  EXPECT_EQ(Problems(), std::vector<std::string>());
  EXPECT_TRUE(load.IsDone());
  EXPECT_EQ(_calls, "Ship(7) First(-) Row(-) Row(-) start start start start ");
  EXPECT_EQ(Engine::Scenes::All().size(), 1u);  // the initial unnamed scene has been removed

  auto ship = Engine::Scenes::FindObject("Ship");
  auto chest = ship->Find<Chest>();
  EXPECT_EQ(ship->Layer, 1);
  EXPECT_EQ(ship->Position(), (Engine::Vector3{0, 1, 5}));
  EXPECT_EQ(chest->Key, ship->Child("Key"));
  EXPECT_EQ(chest->Content->Next, chest->Content);  // a circular reference
  // The project's colour named silver, not the common one.
  EXPECT_EQ(chest->Content->Color, (Engine::Color{1, 0, 0, 1}));
  EXPECT_EQ(chest->Other->Owner().Name, "Row");
  auto first = Engine::Scenes::FindObject("First");
  EXPECT_EQ(first->Find<Chest>()->_fadeTime, 3);
  EXPECT_EQ(first->Find<Chest>()->Other, chest);
  EXPECT_TRUE(first->Child("Lid"));
  EXPECT_EQ(Engine::Scenes::FindObject("Row")->Find<Engine::Camera>()->LayerMask, 0b101);
}

TEST_F(AssetsTest, ACopiedTemplateCanBeOverriddenByNameAtAnyDepth) {
  Folder.Write("row.template", R"({ "type": "Template", "name": "Row", "children": [
    { "name": "Box", "children": [{ "name": "Lid", "Chest": { "_fadeTime": 3 } }] } ] })");
  Folder.Write("long_row.template", R"({ "type": "Template", "copy": "Assets/row.template", "children": [
    { "name": "Box", "children": [{ "name": "Lid", "Chest": { "_fadeTime": 5 } }, { "name": "Key" }] } ] })");
  Folder.Write("list.scene", R"({ "type": "Scene", "objects": [{ "copy": "Assets/long_row.template", "children": [
    { "name": "Box", "children": [{ "name": "Key", "at": [1, 0, 0] }, { "name": "New" }, { "name": "New" }] } ] }] })");
  Start();
  Engine::Scenes::Load("list");
  App->Frame();
  auto box = Engine::Scenes::FindObject("Row")->Child("Box");
  std::string names;
  for (const Engine::SceneObject* child : box->Children()) names += child->Name + " ";
  EXPECT_EQ(names, "Lid Key New New ");
  EXPECT_EQ(box->Child("Lid")->Find<Chest>()->_fadeTime, 5);
  EXPECT_EQ(box->Child("Key")->LocalPosition().X, 1);
}

TEST_F(AssetsTest, EachMistakeInASceneIsLoggedOnceAndTheRestLoads) {
  Folder.Write("bad.scene", R"({ "type": "Scene", "objects": [
    { "name": "A", "Chest": { "_fadeTime": "long", "Colour": 1, "Key": "#B", "Content": "Assets/none.asset" }, "Chets": {} },
    { "name": "C", "Chest": { "Content": "Assets/bad.scene" } },
    { "name": "D", "Chest": { "Content": { "Color": "Treasure" } } } ], "object": [] })");
  Folder.Write("broken.scene", R"({ "type": "Scene", "objects": [ )");
  Folder.Write("headless.scene", R"("objects": [] })");
  Start();
  Engine::Scenes::Load("bad");
  auto broken = Engine::Scenes::Load("broken", Engine::SceneMode::Additive);
  auto unknown = Engine::Scenes::Load("unknown", Engine::SceneMode::Additive);
  Engine::Scenes::Load("headless", Engine::SceneMode::Additive);
  App->Frame();
  EXPECT_TRUE(Engine::Scenes::FindObject("C")->Find<Chest>());
  EXPECT_TRUE(broken.IsDone() && !broken.Result());
  EXPECT_TRUE(unknown.IsDone() && !unknown.Result());
  auto problems = Problems();
  ASSERT_EQ(problems.size(), 11u);
  EXPECT_EQ(problems[0], "Assets/bad.scene: a scene's object is unknown");
  EXPECT_EQ(problems[1], "Assets/bad.scene: A has an unknown component, Chets");
  EXPECT_EQ(problems[2], "Assets/bad.scene: A.Chest._fadeTime: 'long' isn't a valid float.");
  EXPECT_EQ(problems[3], "Assets/bad.scene: A.Chest.Colour is unknown");
  EXPECT_EQ(problems[4], "Assets/bad.scene: A.Chest.Key: no object is called B");
  EXPECT_EQ(problems[5], "Assets/bad.scene: A.Chest.Content: Assets/none.asset was not found");
  EXPECT_EQ(problems[6], "Assets/bad.scene: C.Chest.Content: Assets/bad.scene isn't of the type Prize");
  EXPECT_EQ(problems[7], "Assets/bad.scene: D.Chest.Content.Color: 'Treasure' isn't a valid Color.");
  EXPECT_TRUE(problems[8].starts_with("The scene broken can't be loaded: Assets/broken.scene: ")) << problems[8];
  EXPECT_EQ(problems[9], "The scene unknown can't be loaded: there is no such file.");
  EXPECT_EQ(problems[10], "The scene headless can't be loaded: Assets/headless.scene isn't a scene file.");
}

TEST_F(AssetsTest, ASceneLoadsInSpiteOfFailingListenersAndComponents) {
  Folder.Write("a.scene",
               R"({ "type": "Scene", "objects": [{ "name": "A", "Fragile": { "Size": 1 } }, { "name": "B" }] })");
  Start();
  Engine::Scenes::Unloaded().Add([](Engine::Scene&) { throw Engine::ArgumentError("u"); });
  Engine::Scenes::Loaded().Add([](Engine::Scene&, Engine::SceneMode) { throw Engine::ArgumentError("l"); });
  auto load = Engine::Scenes::Load("a");
  App->Frame();
  EXPECT_TRUE(load.IsDone() && load.Result());
  EXPECT_TRUE(Engine::Scenes::FindObject("B"));
  EXPECT_EQ(Problems(), (std::vector<std::string>{"Assets/a.scene: A.Fragile.Size: too small",
                                                  "Assets/a.scene: A.Fragile: not whole",
                                                  "A listener of unloaded scenes failed: ArgumentError: u",
                                                  "A listener of loaded scenes failed: ArgumentError: l"}));
}

TEST_F(AssetsTest, ADelayedSceneLoadDoesNotBlockOthers) {
  Folder.Write("a.scene", R"({ "type": "Scene", "objects": [{ "name": "A", "Chest": {} }] })");
  Folder.Write("b.scene", R"({ "type": "Scene", "objects": [{ "name": "B", "Chest": {} }] })");
  Start();
  auto held = Engine::Scenes::Load("a", Engine::SceneMode::Additive, false);
  auto other = Engine::Scenes::Load("b", Engine::SceneMode::Additive);
  App->Frames(3);
  EXPECT_EQ(_calls, "B(-) start ");
  EXPECT_FALSE(held.IsDone());
  EXPECT_FALSE(Engine::Scenes::Find("a")->IsLoaded());
  held.SetActivation(true);
  App->Frame();
  EXPECT_TRUE(held.Result()->IsLoaded());
  Engine::Scenes::Unload("b");
  App->Frame();
  EXPECT_FALSE(other.Result());
  EXPECT_FALSE(Engine::Scenes::FindObject("B"));
}

TEST_F(AssetsTest, ASceneCanBeLoadedAgainWhileItUnloads) {
  Folder.Write("a.scene", R"({ "type": "Scene", "objects": [{ "name": "A" }] })");
  Start();
  const auto first = Engine::Scenes::Load("a", Engine::SceneMode::Additive);
  App->Frame();
  Engine::Scenes::Unload("a");
  EXPECT_FALSE(Engine::Scenes::Find("a"));
  const auto second = Engine::Scenes::Load("a", Engine::SceneMode::Additive);
  App->Frame();
  EXPECT_FALSE(first.Result());
  EXPECT_EQ(Engine::Scenes::Find("a"), second.Result());
  EXPECT_EQ(Problems(), std::vector<std::string>());
}

TEST_F(AssetsTest, ABundleGivesItsAssetsWhileItIsOpen) {
  Folder.Write("x/Cup.asset", R"({ "type": "Prize", "Gems": 3 })");
  Folder.Write("x/list.csv", "a;b");
  Start();
  std::string file = Folder.Path + "/prizes.bundle";
  std::filesystem::current_path(Folder.Path);
  Engine::Bundle::Pack(file, {"x/Cup.asset", "x/list.csv"});
  uint32_t crc = Engine::Crc32(Engine::Files::ReadBytes(file));

  EXPECT_FALSE(Engine::Bundle::Open(file, crc + 1));
  EXPECT_FALSE(Engine::Bundle::Open(file + "x"));
  EXPECT_EQ(Problems().size(), 2u);
  auto bundle = Engine::Bundle::Open(file, crc);
  ASSERT_TRUE(bundle);
  auto cup = bundle->Load<Prize>("cup");
  EXPECT_EQ(cup->Gems, 3);
  EXPECT_EQ(cup, bundle->Load<Prize>("X/CUP.ASSET"));
  EXPECT_EQ(bundle->Load<Engine::TextAsset>("list.csv")->Text(), "a;b");
  EXPECT_FALSE(bundle->Load<Prize>("list"));

  cup->Gems = 5;
  Engine::Resources::Release(cup);
  App->Frame();
  EXPECT_EQ(bundle->Load<Prize>("cup")->Gems, 5);  // the bundle returns the same asset as long as someone holds it
  Engine::Resources::Release(std::exchange(cup, nullptr));
  App->Frame();
  cup = bundle->Load<Prize>("cup");
  EXPECT_EQ(cup->Gems, 3);

  bundle->Unload(true);
  EXPECT_FALSE(cup);
  EXPECT_FALSE(bundle);
}

TEST_F(AssetsTest, ATemplateInsideAnAssetLivesAsLongAsItsBundle) {
  Folder.Write("prize.asset", R"({ "type": "Prize", "Box": { "type": "Template", "name": "Box" } })");
  Start();
  Engine::Bundle::Pack(Folder.Path + "/content", {Folder.Path + "/prize.asset"});
  const auto bundle = Engine::Bundle::Open(Folder.Path + "/content");
  const Engine::Ref<Engine::SceneObject> box = bundle->Load<Prize>("prize")->Box;
  Engine::Resources::ReleaseUnused();
  App->Frames(2);
  EXPECT_TRUE(box);  // copies of the template need it, even if no one holds the rest of the asset
  EXPECT_EQ(bundle->Load<Prize>("prize")->Box, box);
  bundle->Unload(true);
  App->Frames(2);
  EXPECT_FALSE(box);
}

TEST_F(AssetsTest, DamagedBundlesDoNotOpen) {
  const std::string list = Folder.Write("list.csv", "a;b");
  Start();
  const Engine::Bytes whole = Engine::Bundle::Packed({list});
  const std::string text(whole.begin(), whole.end());
  const std::string file = Folder.Write("file", text);
  EXPECT_TRUE(Engine::Bundle::Open(file));
  for (const std::string& damaged : {std::string(), std::string("<html>Welcome to our hotel</html>"),
                                     std::string(5000, 'x'), text.substr(0, 700), text.substr(0, 1024)}) {
    Folder.Write("file", damaged);
    EXPECT_FALSE(Engine::Bundle::Open(file)) << damaged.size();
  }
}

TEST_F(AssetsTest, BuiltInAssetsAreSharedUntilTheyAreUnused) {
  Folder.Write("BuiltIn/a/one.asset", R"({ "type": "Prize", "Gems": 4 })");
  Folder.Write("BuiltIn/a/two.asset", R"({ "type": "Prize", "Name": "Deux" })");
  Start();
  auto one = Engine::Resources::Load<Prize>("a/one");
  EXPECT_EQ(one, Engine::Resources::Load<Prize>("a/One"));
  EXPECT_FALSE(Engine::Resources::Load<Engine::TextAsset>("a/one"));
  EXPECT_EQ(Engine::Log::Lines().back().Text, "There is no TextAsset Assets/BuiltIn/a/one.");
  Engine::Log::Clear();
  EXPECT_FALSE(Engine::Resources::LoadIfThere<Prize>("a/three"));
  EXPECT_TRUE(Engine::Log::Lines().empty());
  auto all = Engine::Resources::LoadAll<Prize>("a");
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[0]->Name + all[1]->Name, "oneDeux");
  auto copy = Engine::CopyAsset(one);
  copy->Gems = 9;
  EXPECT_EQ(one->Gems, 4);
  Engine::Resources::Load<Prize>("a/two")->Gems = 50;  // no one holds this one, so it is unloaded
  auto released = Engine::Resources::ReleaseUnused();
  App->Frames(2);
  EXPECT_TRUE(released.IsDone());
  EXPECT_TRUE(one && copy);
  EXPECT_EQ(Engine::Resources::Load<Prize>("a/two")->Gems, 1);
}

}  // namespace
