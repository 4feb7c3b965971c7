#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Goals/Screen/EventQuestTabs.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct BattlePassTabsUpdatedMessage;
struct EventQuestTabsUpdatedMessage;

// The button of such a tab. It is there while its page has something to show.
class EventQuestTabViewModel : public ViewModelOf<EventQuestTabViewModelData> {
 public:
  PropertyBinding<bool> TabActive, TabHighlight;
  PropertyBinding<std::string> TabLabel;
  PropertyBinding<std::string> TabTimer;  // until one of its events ends, or its rewards are lost; "": none does soon

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void OnHide() override;
  void OnTabClick();

 private:
  void HandleEventTabs(const EventQuestTabsUpdatedMessage& message);
  void HandleBattlePassTabs(const BattlePassTabsUpdatedMessage& message);
  void UpdateTimer();

  int32_t _place = 0;  // among the tabs of its kind
  bool _isOfBattlePass = false;
  ServerCountdown _timer{TabTimer, Engine::Bind<&EventQuestTabViewModel::UpdateTimer>(this)};
  DESCRIBED(EventQuestTabViewModel)
};

}  // namespace Quib
