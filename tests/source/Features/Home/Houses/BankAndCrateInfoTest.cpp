#include "source/Features/Home/Houses/BankAndCrateInfo.h"

#include <gtest/gtest.h>

#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Home/Houses/HomeScreenBattleItem.h"

namespace Quib {
namespace {

using enum BankSlotStatus;
using Crate = BankAndCrateInfo::CrateState;

BankAndCrateInfo Bank(const char* name, int32_t level, BankSlotStatus status, std::optional<Crate> crate = {}) {
  return {name, name, level, status, std::move(crate)};
}
Crate Closed(int32_t cost, int64_t time = 100) { return {"", nullptr, 60, cost, time}; }
const Crate _ready{"", nullptr, 0, 0, 100};

TEST(BankAndCrateInfoTest, TheMostImportantBankIsShown) {
  const struct {
    const char* Chosen;
    std::vector<BankAndCrateInfo> Banks;
  } cases[] = {
      {"robbed", {Bank("ready", 1, Busy, _ready), Bank("robbed", 2, Revenge, Closed(9))}},
      {"ready", {Bank("free", 9, Available), Bank("ready", 1, Busy, _ready), Bank("full", 5, Busy, Closed(1))}},
      {"second", {Bank("first", 1, Busy, _ready), Bank("second", 8, Busy, _ready)}},
      {"free",
       {Bank("small", 3, Available), Bank("free", 9, Lost), Bank("other", 9, Available), Bank("closed", 12, Locked)}},
      {"cheap", {Bank("dear", 1, Busy, Closed(40)), Bank("cheap", 2, Busy, Closed(25))}},
      {"long", {Bank("short", 3, Busy, Closed(25, 10)), Bank("long", 2, Busy, Closed(25, 20))}},
      {"Bank 1",
       {Bank("Bank 2", 3, Busy, Closed(5)), Bank("Bank 10", 3, Busy, Closed(5)), Bank("Bank 1", 3, Busy, Closed(5))}},
      {"", {Bank("one", 1, Locked), Bank("two", 2, Locked)}},
      {"", {}},
  };
  for (const auto& one : cases) {
    const auto* chosen = ChooseBank(one.Banks);
    EXPECT_EQ(chosen ? chosen->BankId : "", one.Chosen);
  }
}

TEST(BankAndCrateInfoTest, AReadyCrateIsShownWhateverTheStateOfItsBank) {
  EXPECT_EQ(Bank("", 1, Lost, _ready).GetAnimationState(), 5);
  EXPECT_EQ(Bank("", 1, Lost).GetAnimationState(), 1);
  EXPECT_EQ(Bank("", 1, UnderAttack, Closed(1)).GetAnimationState(), 7);
  EXPECT_EQ(Bank("", 1, Unprotected).GetAnimationState(), -1);
}

TEST(HomeScreenBattleItemTest, LeaguesWithoutARangeFillTheBar) {
  EXPECT_FLOAT_EQ(HomeScreenBattleItem::GetShare(150, 100, 200), 0.5f);
  EXPECT_FLOAT_EQ(HomeScreenBattleItem::GetShare(50, 100, 200), 0);
  EXPECT_FLOAT_EQ(HomeScreenBattleItem::GetShare(0, 0, 0), 1);
}

}  // namespace
}  // namespace Quib
