#pragma once

#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ZaphEventInfo;
struct EnergyCacheReadyMessage;

// The alliance's events that run or will soon begin, each on a card.
class ZaphEventHubViewModel : public InitializableViewModel {
 public:
  using Events = std::vector<std::shared_ptr<ZaphEventInfo>>;
  PropertyBinding<Events> EventList;
  PropertyBinding<Quib::ScrollRectData> ScrollRectData;
  PropertyBinding<bool> IsEmpty;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

  // Removes events that have ended by that server time. First come events whose rewards can be claimed, then running
  // ones, then those to come.
  static Events InOrder(Events events, int64_t serverTime);

 private:
  void HandleList(const Events&) { ShowEvents(); }
  void HandleEvent(const std::shared_ptr<ZaphEventInfo>&) { ShowEvents(); }
  void HandleEnergies(const EnergyCacheReadyMessage&) { ShowEvents(); }  // the top bar couldn't show them before
  void ShowEvents();
  void RequestUpdate();

  SharedGuard _bar;
  // When the next event begins or ends.
  ServerAlarm _nextChange{Engine::Bind<&ZaphEventHubViewModel::RequestUpdate>(this)};
  DESCRIBED(ZaphEventHubViewModel)
};

}  // namespace Quib
