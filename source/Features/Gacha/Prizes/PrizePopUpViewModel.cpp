#include "source/Features/Gacha/Prizes/PrizePopUpViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/Prizes/PrizeName.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PrizePopUpViewModel, ViewModel, Name, Amount, GameItem, FinishAnimation, TurnOffOnStateChange, DisableLayer,
         DisableDelay, ItemType);

using Morvent::UIManager;

void PrizePopUpViewModel::OnShow() {
  ViewModel::OnShow();
  _finishing = StartRoutine(FinishLater(ShowNextPrize() ? DisableDelay : 0));
}

bool PrizePopUpViewModel::ShowNextPrize() {
  const auto drop = The<GachaFacade>()->GetNextPendingDropFeedback();
  if (!drop || (ItemType != GameItemType::Unknown && ItemType != drop->ItemType)) return false;
  if (std::exchange(_lastDropMessageId, drop->UniqueDropMessageId) == drop->UniqueDropMessageId) return false;
  const std::string amount = std::to_string(drop->Amount);
  const auto item = The<GameItemFacade>()->GetModelById(drop->ItemId);
  const std::string name = item ? PrizeNameOf(*item) : "";
  Name = name;
  Amount = ItemType == GameItemType::Material ? name + "\n+" + amount : amount;
  GameItem = item;
  return true;
}

void PrizePopUpViewModel::OnHide() {
  StopRoutine(_finishing);
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&PrizePopUpViewModel::HandleStates>(this));
  ViewModel::OnHide();
}

Engine::Routine PrizePopUpViewModel::FinishLater(float seconds) {
  co_await Engine::NextFrame();  // the change of state that opens the popup must not close it
  if (TurnOffOnStateChange) {
    UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&PrizePopUpViewModel::HandleStates>(this));
  }
  co_await Engine::Seconds(seconds);
  FinishAnimation();
}
void PrizePopUpViewModel::FinishAnimation() { UIManager::Instance().DisableLayer(DisableLayer); }

}  // namespace Quib
