#include "source/Features/Alliance/Search/AllianceSearchDetailsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceWords.h"
#include "source/Features/Alliance/Search/AlliancePage.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceSearchResultBaseViewModel, InitializableViewModel, AllianceName, Description, NumberOfPlayers,
         AllianceTrophies, MinLevel, MinTrophy, FlagSourceAndPaletteAssetIds, Rank, JoinButtonInteractable,
         IsTooEarlyToJoin, JoinButtonState, JoinButtonLabel, OnJoinPressed, OnAllianceFlagClick);
DESCRIBE(AllianceSearchDetailsViewModel, AllianceSearchResultBaseViewModel);

using Base = AllianceSearchResultBaseViewModel;
using Morvent::UIManager;

void Base::HandleCreation() {
  ViewModelOf::HandleCreation();
  The<AllianceFacade>()->OnAllianceChanged.Add(Engine::Bind<&Base::HandleAllianceChanged>(this));
}
void Base::OnShow() {
  ViewModelOf::OnShow();
  ShowAlliance();
}

void Base::ShowAlliance() {
  if (!_data) return;
  AllianceName = _data->Name;
  Description = _data->Description;
  NumberOfPlayers = AllianceWords::Members(_data->NumberOfPlayers);
  AllianceTrophies = AllianceWords::Trophies(_data->PlayerTrophiesSum);
  Rank = _data->Rank;
  MinLevel = AllianceWords::MinimumText(_data->MinimumEntryLevel > 1 ? _data->MinimumEntryLevel : 0);
  MinTrophy = AllianceWords::MinimumText(_data->MinimumRequiredTrophies);
  FlagSourceAndPaletteAssetIds = {_data->FlagSourceAssetId, _data->FlagPaletteAssetId};
  ShowJoinButton();
}

void Base::OnAllianceFlagClick() {
  if (_data) UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_PROFILE_POPUP, _data->Id);
}

// ---- Joining the alliance

void Base::ShowJoinButton() {
  if (!_data) return;
  _offer = JoinOffer::Of(*_data);
  JoinButtonState = int32_t(_offer.State);
  JoinButtonLabel = _offer.Label;
  JoinButtonInteractable = _offer.CanBeTapped();
  IsTooEarlyToJoin = _offer.IsTooEarly();
}

void Base::OnJoinPressed() {
  _offer.Accept(Engine::Bind(this, [this, alliance = _data](bool hasRequested) {
    if (hasRequested) alliance->SentJoinRequest = true;
    ShowJoinButton();  // for the selected alliance, which may be another one by now
    if (!hasRequested) ReloadAlliance(alliance);
  }));
}

// Reloads the alliance, which may have changed since the search: for example, it may accept only requests now.
void Base::ReloadAlliance(const std::shared_ptr<SearchAllianceResult>& alliance) {
  The<AllianceFacade>()->FindAllianceById(
      alliance->Id, Engine::Bind(this, [this, alliance](const SearchAllianceResult& now) {
        const auto page = Owner().FindAbove<AlliancePage>();
        if (now.IsNoMore && page) page->Remove(alliance);
        if (!now.IsValidResult) return;
        *alliance = now;
        if (_data != alliance) return;
        ShowAlliance();
        The<AllianceFacade>()->OnAllianceSearchRowSelected.Raise(alliance);  // updates its row in the list
      }));
}

// ---- Beside the list

using Details = AllianceSearchDetailsViewModel;

void Details::HandleCreation() {
  AllianceSearchResultBaseViewModel::HandleCreation();
  The<AllianceFacade>()->OnAllianceSearchRowSelected.Add(Engine::Bind<&Details::HandleRowSelected>(this));
}

void Details::HandleRowSelected(const std::shared_ptr<SearchAllianceResult>& alliance) {
  if (!Owner().IsActiveInScene()) return;  // the event also reaches a hidden screen with such a list
  if (_data) _data->StartSelected = false;
  _data = alliance;
  _data->StartSelected = true;  // keeps the selection if the list is refilled
  ShowAlliance();
  The<AllianceFacade>()->RequestRefreshedAlliance();  // the player may have joined another alliance
}

}  // namespace Quib
