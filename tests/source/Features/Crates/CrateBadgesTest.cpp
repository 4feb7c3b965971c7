#include "source/Features/Crates/CrateBadges.h"

#include <gtest/gtest.h>

#include "source/Features/Crates/BankFacade.h"

namespace Quib {
namespace {

TEST(CrateBadgesTest, ABankHasABadgeWhenItsCrateIsReadyOrAttacked) {
  using enum BankSlotStatus;
  struct Case {
    BankSlotStatus Status;
    std::optional<int64_t> ReadyAt;
    bool Shines;
  };
  for (auto [status, readyAt, shines] : {Case{Busy, 1000, true},
                                         {Busy, 1001, false},
                                         {Contested, 999, true},
                                         {Contested, {}, false},
                                         {UnderAttack, 5000, true},
                                         {Lost, {}, true},
                                         {Revenge, {}, true},
                                         {Available, 0, false},
                                         {Unprotected, 0, false},
                                         {Locked, {}, false},
                                         {None, {}, false}}) {
    EXPECT_EQ(BankNotificationBadgeNode::NeedsPlayer(status, readyAt, 1000), shines) << Engine::EnumName(status);
  }
}

}  // namespace
}  // namespace Quib
