#include "source/Features/Crates/CrateInjectionEventInfo.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

TEST(CrateInjectionEventInfoTest, TheCurrentOrNextWaveIsFoundInAnyOrder) {
  using enum CrateInjectionEventInfo::WaveState;
  CrateInjectionEventInfo event;
  event.Waves = {{"", 30, 40}, {"", 10, 12}, {"", 20, 25}};
  for (auto [now, state, time] : {std::tuple(5, HasNext, 10),
                                  {10, HasCurrent, 12},
                                  {12, HasCurrent, 12},
                                  {13, HasNext, 20},
                                  {26, HasNext, 30},
                                  {41, None, 0}}) {
    EXPECT_EQ(event.GetCurrentWaveStateInfo(now), (CrateInjectionEventInfo::WaveStateInfo{state, time})) << now;
  }
}

}  // namespace
}  // namespace Quib
