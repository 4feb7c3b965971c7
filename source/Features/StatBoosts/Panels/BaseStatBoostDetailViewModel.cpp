/*
 * Swaps the item of a detail panel between two animations. ResetData only notes the wanted item,
 * and a single routine plays the panel out, draws the new item and plays it in again.
 */
#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Animation/Play.h"

namespace Quib {

DESCRIBE(BaseStatBoostDetailViewModel, StatBoostPart, ReturnToStatBoostMainMenu, _showTrigger, _hideTrigger);

void BaseStatBoostDetailViewModel::ResetData(const Engine::Any& data) {
  StatBoostPart::ResetData(data);
  const auto* item = data.As<StatBoostItem>();
  if (!item) return;
  _nextItem = *item;
  // A running routine reads _nextItem itself, so a second one would only compete for the animator.
  // With B tapped and then C during "Out", C is drawn and B is never shown.
  if (!_change.IsRunning()) _change = StartRoutine(ChangeItem());
}

Engine::Routine BaseStatBoostDetailViewModel::ChangeItem() {
  const auto animator = Owner().Find<Engine::Animator>();
  while (_item != _nextItem) {  // the player may tap other items meanwhile
    co_await Play(animator, _hideTrigger, "Out");
    SetData(_nextItem);
    Draw();
    co_await Play(animator, _showTrigger, "In");
  }
}

void BaseStatBoostDetailViewModel::OnHide() {
  StopRoutine(_change);
  StatBoostPart::OnHide();
}

void BaseStatBoostDetailViewModel::ReturnToStatBoostMainMenu() {
  Morvent::UIManager::Instance().ChangeState(StatBoostUtils::GetTabUIState(_item.Tab));
}

}  // namespace Quib
