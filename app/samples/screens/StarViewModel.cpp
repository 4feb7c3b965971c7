#include "app/samples/screens/StarViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Samples {

using Morvent::UIManager;

DESCRIBE(StarViewModel, ViewModel, Name, LightYears, OnLookClicked, OnWishClicked);

void StarViewModel::SetData(const Engine::Any& data) {
  const Star& star = data.Get<Star>();
  Name = star.Name;
  LightYears = star.LightYears;
  _star = data.Share<Star>();
}

void StarViewModel::OnLookClicked() { UIManager::Instance().ChangeState("STAR", _star); }

void StarViewModel::OnWishClicked() {
  The<SkyFacade>()->Wish(_star);
  ClosePopup(*this);
}

}  // namespace Quib::Samples
