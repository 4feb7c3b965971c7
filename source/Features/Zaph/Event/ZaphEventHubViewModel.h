#pragma once

#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

class ZaphEventInfo;

// The bosses that the player's alliance fights, or soon will, each on a card.
class ZaphEventHubViewModel : public InitializableViewModel {
 public:
  using Events = std::vector<std::shared_ptr<ZaphEventInfo>>;
  PropertyBinding<Events> EventList;
  PropertyBinding<Quib::ScrollRectData> ScrollRectData;
  PropertyBinding<bool> IsEmpty;

  void OnShow() override;
  void OnHide() override;

  // Those that haven't ended at that time of the server: what is to be claimed first, then what runs, then what comes.
  static Events InOrder(Events events, int64_t serverTime);

 private:
  void HandleList(const Events&) { ShowEvents(); }
  void HandleEvent(const std::shared_ptr<ZaphEventInfo>&) { ShowEvents(); }
  void ShowEvents();
  void AskForNews();

  Held _bar;
  ServerAlarm _nextChange{Engine::Bind<&ZaphEventHubViewModel::AskForNews>(this)};  // one begins or ends
  DESCRIBED(ZaphEventHubViewModel)
};

}  // namespace Quib
