// Many devices at one server.
#include <gtest/gtest.h>

#include "app/samples/server/World.h"

namespace Quib::Samples {

TEST(SharedServerTest, EachDeviceHasItsOwnPlayerWhoseIdDoesNotRevealIt) {
  World world;
  world.IsShared = true;
  const ServerPlayer &ann = world.Welcome("0123-ann"), &ben = world.Welcome("0123-ben");
  EXPECT_NE(ann.Id, ben.Id);
  EXPECT_NE(ann.Name, ben.Name);
  EXPECT_EQ(&world.Welcome("0123-ann"), &ann);
  EXPECT_EQ((ann.Id + ann.Name + ann.Login).find("0123"), std::string::npos)
      << "anyone who knows the device's id could log in as Ann";

  World later;  // a restarted server without data; the game still knows its player's id
  later.IsShared = true;
  later.Welcome("0123-ben");
  EXPECT_EQ(later.Welcome("0123-ann").Id, ann.Id);
  EXPECT_EQ(later.Welcome("0123-ann").Password, ann.Password) << "the response to the first login may have been lost";
}

}  // namespace Quib::Samples
