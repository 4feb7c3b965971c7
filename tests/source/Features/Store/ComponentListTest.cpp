#include "source/Features/Store/Old/Unused/ComponentList.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

TEST(ComponentListTest, TheFirstComponentOfATypeIsKept) {
  ComponentList<std::string> components;
  components.AddComponent("price", 5);
  components.AddComponent("price", 7);
  int32_t found = 0;
  EXPECT_TRUE(components.GetComponent("price", found));
  EXPECT_EQ(found, 5);
  EXPECT_FALSE(components.GetComponent("badge", found));
}

}  // namespace
}  // namespace Quib
