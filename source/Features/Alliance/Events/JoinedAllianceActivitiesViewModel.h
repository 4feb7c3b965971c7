#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"

namespace Quib {

struct AllianceUpdatedMessage;
struct LiveOpsEventsUpdatedMessage;

// All that the player's alliance does together now: its check-ins, its crate and its leaderboards.
class JoinedAllianceActivitiesViewModel : public InitializableViewModel {
 public:
  PropertyBinding<Engine::ValueList> ListElements;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void RetrieveAllianceActivities();
  void UpdateListElements();
  void OnLiveOpsEventsUpdated(const LiveOpsEventsUpdatedMessage& message);
  void HandleAlliance(const AllianceUpdatedMessage& message);
  void OnGetAllianceCheckInEvents(const AllianceCheckInFacade::Events& events);

  Engine::ValueList _activities;
  AllianceCheckInFacade::Events _checkInEvents;
  int64_t _crateChange = 0;  // server time: when the crate's current state ends
  DESCRIBED(JoinedAllianceActivitiesViewModel)
};

// One activity in the list.
class AllianceEventActivityManagerViewModel : public InitializableViewModel {
 public:
  PropertyBinding<float> ElementHeight;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowViewModelAndHideOthers(const Engine::Ref<ViewModel>& shown);
  static void HideViewModel(const Engine::Ref<ViewModel>& viewModel);

  Engine::Ref<ViewModel> _checkInViewModel, _othersViewModel;
  float _checkInCardPreferredHeight = 450, _othersPreferredHeight = 311;
  Engine::Any _data;
  DESCRIBED(AllianceEventActivityManagerViewModel)
};

}  // namespace Quib
