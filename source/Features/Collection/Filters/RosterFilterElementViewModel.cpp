#include "source/Features/Collection/Filters/RosterFilterElementViewModel.h"

#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Features/Collection/Filters/RosterFilterManager.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RosterFilterElementViewModel, InitializableViewModel, Label, CategoryTitleLabel, Icon, Toggle, Interactable,
         CategoryTitle, IconAvailable, GrayOutCanvasGroupAlpha, GrayOutAlpha, ExecuteAction);

void RosterFilterElementViewModel::HandleCreation() {
  ViewModelOf::HandleCreation();
  _panel = Owner().FindAbove<RosterFilterViewModel>();
  _panel->OnFiltersChanged.Add(Engine::Bind<&RosterFilterElementViewModel::Refresh>(this));
}

bool RosterFilterElementViewModel::IsEmptySpace() const {
  return _data && _data->LocalizedId.starts_with(RosterFilterSets::EMPTY_SPACE_IDENTIFIER);
}

void RosterFilterElementViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  CategoryTitle = _data->IsCategoryTitle();
  CategoryTitleLabel = _data->IsCategoryTitle() ? _data->LocalizedId : "";
  Label = _data->IsCategoryTitle() || IsEmptySpace() ? "" : _data->LocalizedId;
  Icon = FindIcon();
  IconAvailable = !Icon.Value().empty();
  Refresh();
}

void RosterFilterElementViewModel::Refresh() {
  if (!_data) return;
  const RosterFilterManager& manager = _panel->Manager();
  const bool isGrayedOut = manager.ShouldGrayOutFilter(_data->FilterId);
  Toggle = manager.IsApplied(_data->Category, _data->FilterId);
  Interactable = !_data->IsCategoryTitle() && !IsEmptySpace() && !isGrayedOut;
  GrayOutCanvasGroupAlpha = IsEmptySpace() ? 0 : isGrayedOut ? GrayOutAlpha : 1;
}

std::string RosterFilterElementViewModel::FindIcon() const {
  if (_data->IsCategoryTitle() || IsEmptySpace()) return "";
  if (_data->Category == RosterFilterSets::FEATURED_CATEGORY) {
    return The<LiveOpsEventFacade>()->GetEventAssetPathByEventName(_data->FilterId);
  }
  const bool hasIcons =
      _data->Category != RosterFilterSets::RACE_CATEGORY && _data->Category != RosterFilterSets::FAMILY_CATEGORY;
  return hasIcons && !CharacterTagAssetBundleHelper::GetAtlasPath(_data->FilterId).empty() ? _data->FilterId : "";
}

void RosterFilterElementViewModel::ExecuteAction() {
  if (Interactable) _panel->Manager().AddOrRemoveFilter(!Toggle, _data->Category, _data->FilterId);
}

}  // namespace Quib
