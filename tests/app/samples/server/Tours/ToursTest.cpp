// What players did is done again, one recording after another, beginning on a new phone.
#include "app/samples/game/Tours.h"

#include "app/samples/server/Cheats.h"
#include "sdk/qa/PandrelTest.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct ToursTest : StartedGame {};

TEST_F(ToursTest, EachLeadsFromHomeAndBack) {
  Start();
  Samples::TakeCheats(Server);
  ASSERT_EQ(PlayTour(TheWayHome), "");
  for (const std::string& name : Kestrix::Pandrel::PandrelTest::Names()) {
    if (name == TheWayHome) continue;
    EXPECT_EQ(PlayTour(name), "") << name << ": " << Texts();
    ASSERT_TRUE(GoHome()) << name;
  }
}

}  // namespace
}  // namespace Quib
