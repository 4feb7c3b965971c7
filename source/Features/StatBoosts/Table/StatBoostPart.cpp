#include "source/Features/StatBoosts/Table/StatBoostPart.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StatBoostPart, InitializableViewModel, TabType);

void StatBoostPart::HandleCreation() {
  InitializableViewModel::HandleCreation();
  const auto boosts = The<StatBoostFacade>();
  for (auto* event :
       {&boosts->OnConfigUpdated, &boosts->OnPlayerInfoUpdated, &boosts->OnStatBoostTabRefundCostUpdated}) {
    event->Add(Engine::Bind<&StatBoostPart::Redraw>(this));
  }
  ListenWhileShown<&StatBoostPart::HandleItems>(this);
}

void StatBoostPart::SetData(const Engine::Any& data) {
  const auto* item = data.As<StatBoostItem>();
  _item = item ? *item : StatBoostItem();
  InitializableViewModel::SetData(data);
}

void StatBoostPart::OnShow() {
  InitializableViewModel::OnShow();
  _isOutdated = false;
  _isComing = true;
  const Engine::Finally end(Engine::Bind(this, [this] { _isComing = false; }));
  Draw();
}
void StatBoostPart::HandleLateFrame() {
  if (IsShown() && std::exchange(_isOutdated, false)) Draw();
}

}  // namespace Quib
