// The menu for the order of the collection, and the popup of a totem with skills.
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionMessages.h"
#include "source/Features/Collection/Filters/CollectionSorterViewModel.h"
#include "source/Features/Raids/Search/InjectedSkillsTotemViewModel.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Leftovers.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct CollectionSorterTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  template <class T>
  static T& Make() {
    return Engine::SceneObject::Create("part").Add<T>();
  }
};

TEST_F(CollectionSorterTest, TheMenuSortsTheCollectionAndClosesForTheFilters) {
  auto& menu = Make<CollectionSorterViewModel>();
  menu.OnShow();
  EXPECT_EQ(menu.SelectedFilter, "Best first");
  menu.ToggleMenu();
  EXPECT_TRUE(menu.DropDownIsActive);
  menu.SortByName();
  EXPECT_FALSE(menu.DropDownIsActive);
  EXPECT_EQ(menu.SelectedFilter, "Name");
  EXPECT_EQ(The<CollectionFacade>()->CurrentSorting(), ESortingCriteria::Alphanumeric);
  menu.ToggleMenu();
  Morvent::MessageRouter::RaiseMessage(RosterFilterToggleMessage{false});
  EXPECT_TRUE(menu.DropDownIsActive);
  Morvent::MessageRouter::RaiseMessage(RosterFilterToggleMessage{true});
  EXPECT_FALSE(menu.DropDownIsActive);
}

TEST_F(CollectionSorterTest, ATotemListsItsSkills) {
  auto& skill = Make<InjectedSkillsTotemItemViewModel>();
  const auto own = std::make_shared<InjectedSkillsInfo>("storm_1_spark");
  const auto other = std::make_shared<InjectedSkillsInfo>("nobody has this", "material_max_cap");
  skill.UpdateIfDirty(own);
  EXPECT_TRUE(skill.Skill.Value());
  EXPECT_FALSE(skill.Name.Value().empty());
  skill.UpdateIfDirty(other);
  EXPECT_EQ(skill.Description, "Full");
  EXPECT_EQ(Leftovers<InjectedSkillsTotemItemViewModel>(own, other), "");
}

}  // namespace
}  // namespace Quib
