#include "source/Features/Gacha/Summary/GachaSummaryViewModel.h"

#include <algorithm>

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/Summary/GachaDropOrder.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaSummaryViewModel, ViewModel, GachaDrops, OnCloseButton, _delayToPopIn);
DESCRIBE(GachaSpinsLeftViewModel, ViewModel, SingleSpinMessageActive, SpinsLeft);

// ---- The summary

static std::vector<GachaDropRewardInfo> CardsOf(const std::vector<std::shared_ptr<GachaDrop>>& drops) {
  std::vector<GachaDropRewardInfo> cards;
  for (const auto& drop : drops) {
    for (const auto& gadget : drop->PlayerItemDropsAsyncList) cards.push_back({drop, gadget});
    if (drop->PlayerItemDropsAsyncList.empty()) cards.push_back({drop, nullptr});
  }
  return cards;
}

void GachaSummaryViewModel::OnShow() {
  ViewModel::OnShow();
  const auto& result = The<GachaFacade>()->LatestGachaResult();
  if (!result) return ClosePopup(*this);
  SortGachaDrops(result->GachaDrops);
  for (const auto& drop : result->GachaDrops) drop->Visible = false;
  GachaDrops = RecyclerContext{.Elements = Engine::Any(CardsOf(result->GachaDrops))};
  StopRoutine(_popIn);
  _popIn = StartRoutine(PopIn(result->GachaDrops));
}
void GachaSummaryViewModel::OnHide() {
  StopRoutine(_popIn);
  GachaDrops = RecyclerContext();
  ViewModel::OnHide();
}

Engine::Routine GachaSummaryViewModel::PopIn(Drops drops) {
  for (const auto& drop : drops) {
    co_await Engine::RealSeconds(_delayToPopIn);
    drop->Visible = true;
    drop->OnPrizePopIn.Raise();
  }
}

void GachaSummaryViewModel::OnCloseButton() { ClosePopup(*this); }

// ---- The spins left

void GachaSpinsLeftViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GachaSpinsLeftViewModel::HandlePrize>(this);
}
void GachaSpinsLeftViewModel::OnShow() {
  ViewModel::OnShow();
  const auto& result = The<GachaFacade>()->LatestGachaResult();
  if (!result || The<GachaFacade>()->PendingDropFeedbacks().empty()) return ClosePopup(*this);  // no spin is under way
  const auto count = int32_t(result->GachaDrops.size());
  SingleSpinMessageActive = count == 1;
  SpinsLeft = std::max(count - 1, 0);
}
void GachaSpinsLeftViewModel::HandlePrize(const OnGachaDropSpinEnd&) {
  SpinsLeft = std::max(int32_t(The<GachaFacade>()->PendingDropFeedbacks().size()) - 1, 0);
}

}  // namespace Quib
