#include "source/Features/Store/Shop/StoreCardGroupViewModel.h"

#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Store/StoreProductViewData.h"

namespace Quib {

DESCRIBE(StoreCardGroupViewModel, FadingListViewModel, StoreCards);

static bool HasOfferWall() {
  const auto state = AdvertisementManager::OfferWall.State;
  return state == EAdvertisementState::Initialized || state == EAdvertisementState::Available;
}

void StoreCardGroupViewModel::OnHide() {
  StoreCards = RecyclerContext();
  FadingListViewModel::OnHide();
}

void StoreCardGroupViewModel::SetStoreCards(const Cards& cards, const std::string& uniqueEventId, bool fades,
                                            bool resetsScroll) {
  using enum ERecyclerListBehavior;
  Cards shown;
  RecyclerContext context{.Behavior = resetsScroll ? Reset : KeepPositionOnUpdate};
  for (const auto& card : cards) {
    if (card->ProductType == StoreProductType::OfferwallProduct && !HasOfferWall()) continue;
    card->IsHighlighted = !uniqueEventId.empty() && card->UniqueEventId == uniqueEventId;
    if (card->IsHighlighted) {
      context.TargetIndex = int32_t(shown.size());
      context.Behavior = CenterAtTarget;
    }
    shown.push_back(card);
  }
  context.Elements = std::move(shown);
  StoreCards.Edit() = std::move(context);
  Change(fades);
}

}  // namespace Quib
