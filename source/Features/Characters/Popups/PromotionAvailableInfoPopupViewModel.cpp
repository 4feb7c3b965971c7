#include "source/Features/Characters/Popups/PromotionAvailableInfoPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PromotionAvailableInfoPopupViewModel, ViewModel, OpenCollectionScreen, ClosePopup);

void PromotionAvailableInfoPopupViewModel::OpenCollectionScreen() {
  The<CollectionFacade>()->SetSortingMode(ESortingCriteria::CharacterPromotion, true);
  ClosePopup();  // first: the collection may come with a popup of its own
  Morvent::UIManager::Instance().ChangeState(CollectionStates::COLLECTION);
}
void PromotionAvailableInfoPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

}  // namespace Quib
