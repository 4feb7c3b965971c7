/*
 * Shows a found alliance as a selectable row and announces its selection through an event of
 * AllianceFacade. The rows listen to that same event too: the handler ignores which alliance was
 * selected and rereads the policy of its own.
 */
#include "source/Features/Alliance/Search/AllianceSearchRowViewModel.h"

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceSearchRowViewModel, ToggleItemViewModel, AllianceName, Policy, FlagSourceAndPaletteAssetIds);

void AllianceSearchRowViewModel::HandleCreation() {
  ToggleItemViewModel::HandleCreation();
  The<AllianceFacade>()->OnAllianceSearchRowSelected.Add(Engine::Bind<&AllianceSearchRowViewModel::ShowPolicy>(this));
}
void AllianceSearchRowViewModel::ShowPolicy(const std::shared_ptr<SearchAllianceResult>&) {
  if (_data) Policy = _data->Policy;  // it may have changed since the alliance was found
}

// Shares the result instead of copying it, so a reload that overwrites the object is visible here
// too.
void AllianceSearchRowViewModel::SetData(const Engine::Any& data) { _data = data.TryShare<SearchAllianceResult>(); }

void AllianceSearchRowViewModel::OnShow() {
  ToggleItemViewModel::OnShow();
  if (!_data) return;
  AllianceName = _data->Name;
  Policy = _data->Policy;
  FlagSourceAndPaletteAssetIds = {_data->FlagSourceAssetId, _data->FlagPaletteAssetId};
  // Going through OnSelect raises the event for a preselected row as well, without a tap.
  if (_data->StartSelected) {
    OnSelect();
  } else {
    Deselect();
  }
}

void AllianceSearchRowViewModel::OnSelect() {
  ToggleItemViewModel::OnSelect();
  if (_data) The<AllianceFacade>()->OnAllianceSearchRowSelected.Raise(_data);
}

}  // namespace Quib
