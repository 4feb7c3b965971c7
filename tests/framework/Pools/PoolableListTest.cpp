#include "framework/Pools/PoolableList.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Json.h"

using namespace Morvent;

namespace {

struct Badge : Engine::Component {
  int32_t Number = 0;
  DESCRIBED(Badge)
};
DESCRIBE(Badge, Engine::Component, Number);

struct Panel : Engine::Component {
  PoolableList<Badge> Badges;
  DESCRIBED(Panel)
};
DESCRIBE(Panel, Engine::Component, Badges);

struct PoolableListTest : testing::Test {
  Engine::Application App;
  Engine::SceneObject* Root = nullptr;
  Engine::Ref<Panel> Shown;

  PoolableListTest() {
    App.Start();
    Root = &Engine::SceneObject::Create("panel");
    Shown = Root->Add<Panel>();
    auto& sample = Engine::SceneObject::Create("sample", Root);
    sample.SetActive(false);
    sample.SetLocalPosition({0, 5, 0});
    Shown->Badges.Parent = Root;
    Shown->Badges.Template = sample.Add<Badge>();
  }
  static std::string Active(const PoolableList<Badge>& list) {
    std::string flags;
    for (const auto& item : list) flags += item->Owner().IsActive() ? '1' : '0';
    return flags;
  }
};

TEST_F(PoolableListTest, TheListShowsTheWantedCountAndReusesItems) {
  auto& list = Shown->Badges;
  for (auto [count, shown] : {std::pair(0, ""), {3, "111"}, {1, "100"}, {2, "110"}, {0, "000"}, {4, "1111"}}) {
    list.SetActiveCount(count);
    EXPECT_EQ(Active(list), shown);
  }
  EXPECT_EQ(Root->Children().size(), 1 + 4);
  EXPECT_THROW(list.SetActiveCount(-1), Engine::ArgumentError);
  EXPECT_EQ(Active(list), "1111");
}

TEST_F(PoolableListTest, DestroyedItemsAreReplaced) {
  auto& list = Shown->Badges;
  list.SetActiveCount(3);
  Engine::Destroy(list[1]);
  list.SetActiveCount(3);
  EXPECT_EQ(Active(list), "111");
}

TEST_F(PoolableListTest, NewItemsKeepTheWorldPositionOfTheTemplateIfWanted) {
  auto& list = Shown->Badges;
  auto& elsewhere = Engine::SceneObject::Create("elsewhere");
  elsewhere.SetPosition({100, 0, 0});
  list.Parent = elsewhere;
  list.SetActiveCount(1);
  list.WorldPositionStaysWhenInstantiating = true;
  list.SetActiveCount(2);
  EXPECT_EQ(list[0]->Owner().Position(), Engine::Vector3(100, 5, 0));
  EXPECT_EQ(list[1]->Owner().Position(), Engine::Vector3(0, 5, 0));
}

TEST_F(PoolableListTest, ACopiedPanelMakesItsOwnItems) {
  Shown->Badges.SetActiveCount(2);
  Panel& copy = Engine::Copy(*Shown);
  EXPECT_TRUE(copy.Badges.empty());
  EXPECT_EQ(copy.Badges.Parent, Engine::Ref(copy.Owner()));
  EXPECT_EQ(&copy.Badges.Template->Owner().Root(), &copy.Owner());
  copy.Badges.SetActiveCount(1);
  EXPECT_EQ(&copy.Badges[0]->Owner().Root(), &copy.Owner());
}

}  // namespace
