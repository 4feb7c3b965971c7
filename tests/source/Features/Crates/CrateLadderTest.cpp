#include "source/Features/Crates/CrateLadder.h"

#include <gtest/gtest.h>

#include "source/Game/Catalogue/Models/GICrate.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

std::shared_ptr<GICrate> CrateOf(const std::string& name) {
  Client::TCrate crate;
  crate.Id = crate.Name = name;
  return MakeItem<GICrate>(crate);
}

TEST(CrateLadderTest, CratesAreOrderedByKindAndTier) {
  std::vector<std::shared_ptr<GICrate>> crates;
  for (const char* name : {"box_12", "Box_2", "chest", "box_1", "", "bag3"}) {
    crates.push_back(*name ? CrateOf(name) : nullptr);
  }
  CrateLadder ladder = LadderOf(crates);
  ASSERT_EQ(ladder.KindCount(), 3);
  std::string seen;
  const auto look = [&] { seen += ladder.Current()->Name() + " "; };
  look();
  ladder.ChangeTier(1);
  look();
  ladder.ChangeTier(1);
  look();
  EXPECT_FALSE(ladder.CanChangeTier(1) || ladder.CanChangeKind(-1));
  ladder.ChangeTier(1);
  look();
  ladder.ChangeKind(1);  // which has one tier alone
  look();
  ladder.ChangeKind(1);
  look();
  ladder.ChangeKind(1);
  look();
  EXPECT_EQ(seen, "box_1 Box_2 box_12 box_12 chest bag3 bag3 ");
  EXPECT_TRUE(LadderOf({}).IsEmpty());
}

}  // namespace
}  // namespace Quib
