#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Features/Store/Shop/FadingListViewModel.h"
#include "source/Features/Store/StoreFacade.h"

namespace Quib {

// The cards of the store that is open.
class StoreCardGroupViewModel : public FadingListViewModel {
 public:
  using Cards = std::vector<StoreFacade::Card>;

  PropertyBinding<RecyclerContext> StoreCards;

  void OnHide() override;
  // uniqueEventId: the offer for which the store was opened, which is marked and scrolled to; "": none.
  void SetStoreCards(const Cards& cards, const std::string& uniqueEventId, bool fades, bool resetsScroll);

 private:
  void ShowElements() override { StoreCards.ForceBindingNotification(); }
  DESCRIBED(StoreCardGroupViewModel)
};

}  // namespace Quib
