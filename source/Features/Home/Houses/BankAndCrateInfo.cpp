#include "source/Features/Home/Houses/BankAndCrateInfo.h"

#include <algorithm>
#include <limits>

#include "source/Features/Crates/BankFacade.h"

namespace Quib {

using Banks = std::vector<const BankAndCrateInfo*>;

int32_t BankAndCrateInfo::GetAnimationState() const {
  if (IsReadyToOpen()) return 5;
  switch (Status) {
    case BankSlotStatus::Lost:
      return 1;
    case BankSlotStatus::Unprotected:
    case BankSlotStatus::None:
      return -1;
    default:
      return int32_t(Status);
  }
}

template <class Fits>
static Banks BanksThat(const Banks& banks, Fits fits) {
  Banks result;
  std::ranges::copy_if(banks, std::back_inserter(result), [&](const auto* bank) { return fits(*bank); });
  return result;
}
// All banks that share the highest rank, in their order. Banks without a rank are left out.
template <class Rank>
static Banks Highest(const Banks& banks, Rank rank) {
  std::optional<int64_t> highest;
  for (const auto* bank : banks) highest = std::max(highest, rank(*bank));
  return highest ? BanksThat(banks, [&](const auto& bank) { return rank(bank) == highest; }) : Banks();
}

using Rank = std::optional<int64_t>;
static Rank LevelOf(const BankAndCrateInfo& bank) {
  return bank.Status == BankSlotStatus::Locked ? Rank() : bank.RequiredPlayerLevel;
}

static Banks Robbed(const Banks& banks) {
  return BanksThat(banks, [](const auto& bank) { return bank.Status == BankSlotStatus::Revenge; });
}
static Banks ReadyToOpen(const Banks& banks) {
  return BanksThat(banks, [](const auto& bank) { return bank.IsReadyToOpen(); });
}
static Banks Free(const Banks& banks) {
  Banks highest = Highest(banks, [](const auto& bank) { return bank.Crate ? Rank() : LevelOf(bank); });
  if (highest.size() > 1) highest.resize(1);
  return highest;
}
static Banks Cheapest(const Banks& banks) {
  return Highest(banks, [](const auto& bank) { return bank.Crate ? Rank(-int64_t(bank.Crate->CostToOpen)) : Rank(); });
}
static Banks Longest(const Banks& banks) {
  return Highest(banks,
                 [](const auto& bank) { return bank.Crate ? Rank(bank.Crate->OriginalTimeToOpenMillis) : Rank(); });
}
static Banks Latest(const Banks& banks) {
  Banks latest = Highest(banks, &LevelOf);
  std::ranges::stable_sort(latest, {}, [](const auto* bank) { return bank->BankName; });
  if (latest.size() > 1) latest.resize(1);
  return latest;
}

const BankAndCrateInfo* ChooseBank(const std::vector<BankAndCrateInfo>& banks) {
  Banks left;
  for (const BankAndCrateInfo& bank : banks) left.push_back(&bank);
  for (const auto filter : {&Robbed, &ReadyToOpen, &Free, &Cheapest, &Longest, &Latest}) {
    Banks remaining = filter(left);
    if (remaining.size() == 1) return remaining.front();
    if (!remaining.empty()) left = std::move(remaining);
  }
  return nullptr;
}

}  // namespace Quib
