// Tests how objects are found again: by their path, by tags, and by their index in a list.
#include "sdk/qa/TargetTags.h"
#include "sdk/qa/Unused/PandrelCollection.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Log.h"
#include "sdk/qa/GlimmetContext.h"
#include "sdk/qa/HierarchyPath.h"

namespace Kestrix::Pandrel {

using Engine::SceneObject;

// Each test gets a newly started application with one root object named Canvas and builds below it
// the few objects that it needs. The path and list tests derive a path or a number from an object
// and check that the lookup leads back to the same object. The tagging test counts warnings in the
// engine's log, and the module test follows set-up and teardown through a text that its module
// classes share.
struct TargetTagsTest : testing::Test {
  Engine::Application App;
  SceneObject* Root = nullptr;
  void SetUp() override {
    App.Start();
    Root = &SceneObject::Create("Canvas");
  }
  static size_t Warnings() {
    return size_t(std::ranges::count(Engine::Log::Lines(), Engine::Severity::Warning, &Engine::LogLine::Level));
  }
};

TEST_F(TargetTagsTest, APathFindsItsObjectAgain) {
  std::vector<SceneObject*> buttons;
  for (const char* name : {"Button", "Text", "Button", "Button"}) buttons.push_back(&SceneObject::Create(name, Root));
  HierarchyPath path(*buttons[3]);
  // Only siblings of the same name are counted, from zero: among Button, Text, Button, Button the
  // last is Button 2, although it is the child at position 3.
  EXPECT_EQ(path.ToString(), "Canvas:0/Button:2");
  EXPECT_EQ(path.Find().Get(), buttons[3]);
  // The path holds names and numbers, not the object. With two buttons left, numbered 0 and 1, it
  // finds nothing, though buttons[3] still exists.
  Engine::DestroyNow(buttons[0]);
  EXPECT_FALSE(path.Find());  // there are fewer now
  HierarchyPath elsewhere = path;
  elsewhere.sceneName = "Nowhere";
  EXPECT_FALSE(elsewhere.Find());
  // The comparison leaves the scene name out, so a path that can't be found still names the same
  // target.
  EXPECT_TRUE(path.IsSameTarget(&elsewhere));
  EXPECT_FALSE(path.IsSameTarget(nullptr));
  EXPECT_FALSE(HierarchyPath().Find());

  Engine::KeepAcrossScenes(*Root);
  EXPECT_EQ(HierarchyPath(*buttons[1]).Find().Get(), buttons[1]);
}

TEST_F(TargetTagsTest, ItemsOfAListHaveNumbers) {
  const auto& list = Root->Add<PandrelCollection>();
  // Each tag sits one level deeper than its row, so it is not a direct child of the list.
  for (int32_t i = 0; i < 3; ++i)
    SceneObject::Create("Inner", SceneObject::Create("Row", Root)).Add<CollectionItemIndexTag>();
  const auto tags = Root->FindAllBelow<CollectionItemIndexTag>();
  // Numbers start at 1, so the third tag has number 3. A list that doesn't contain the tag, or no
  // list, gives -1.
  EXPECT_EQ(tags[2]->ComputeIndex(const_cast<PandrelCollection&>(list)), 3);
  EXPECT_EQ(tags[2]->ComputeIndex(SceneObject::Create("Other").Add<PandrelCollection>()), -1);
  EXPECT_EQ(tags[2]->ComputeIndex({}), -1);
  EXPECT_EQ(CollectionTargeting::GetIndexedCollectionItem(*Root, 2).Get(), &tags[1]->Owner());
  for (const int32_t none : {-1, 0, 4})
    EXPECT_FALSE(CollectionTargeting::GetIndexedCollectionItem(*Root, none)) << none;
  EXPECT_EQ(PandrelCollection::FindCollectionParent(tags[0]->Owner()).Get(), &list);
}

TEST_F(TargetTagsTest, AnObjectGetsOnlyOneTag) {
  TaggingToolsRuntime::AddNamedTargetTag(*Root, "Buy");
  TaggingToolsRuntime::AddNamedTargetTag(*Root, "Sell");
  TaggingToolsRuntime::AddAutomationTag(*Root);
  // The first tag stays. Sell and the automation tag are each refused with a warning.
  EXPECT_EQ(Warnings(), 2u);
  ASSERT_EQ(Root->FindAll<NamedTargetTag>().size(), 1u);
  EXPECT_EQ(Root->Find<NamedTargetTag>()->TargetName(), "Buy");
  EXPECT_FALSE(Root->Find<AutomationTag>());
  EXPECT_THROW(TaggingToolsRuntime::AddAutomationTag({}), Engine::ArgumentError);
}

struct CountedModule : IGlimmetModule {
  // OtherModule inherits this text instead of having its own, so the modules of both classes write
  // to it and a test has to empty it first.
  static inline std::string Reported;
  void SetUp() override { Reported += "up "; }
  void Abrogate() override { Reported += "down "; }
};
struct OtherModule : CountedModule {};

TEST_F(TargetTagsTest, EachModuleIsRegisteredUnderItsOwnClass) {
  CountedModule::Reported = "";
  const auto first = std::make_shared<CountedModule>();
  // The third module has the class of the first, so it is neither set up nor put in its place: two
  // modules report, not three.
  GlimmetTestContext::InitializeContext({first, std::make_shared<OtherModule>(), std::make_shared<CountedModule>()});
  EXPECT_EQ(CountedModule::Reported, "up up ");
  EXPECT_EQ(GlimmetModuleLocator::Get<CountedModule>(), first);
  EXPECT_TRUE(GlimmetModuleLocator::Get<OtherModule>());
  GlimmetTestContext::Abrogate();
  EXPECT_EQ(CountedModule::Reported, "up up down down ");
  EXPECT_FALSE(GlimmetModuleLocator::Get<CountedModule>());
}

}  // namespace Kestrix::Pandrel
