#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Goals/Screen/EventQuestTabs.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct BattlePassTabsUpdatedMessage;
struct EventQuestTabsUpdatedMessage;

// The button of a tab. It is shown while the tab's page has content.
class EventQuestTabViewModel : public ViewModelOf<EventQuestTabViewModelData> {
 public:
  PropertyBinding<bool> TabActive, TabHighlight;
  PropertyBinding<std::string> TabLabel;
  // Until an event ends, or unclaimed rewards are lost; empty: neither happens soon.
  PropertyBinding<std::string> TabTimer;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void OnHide() override;
  void OnTabClick();

 private:
  void HandleEventTabs(const EventQuestTabsUpdatedMessage& message);
  void HandleBattlePassTabs(const BattlePassTabsUpdatedMessage& message);
  void UpdateTimer();

  int32_t _place = 0;  // its index among the tabs of its kind
  bool _isOfBattlePass = false;
  ServerCountdown _timer{TabTimer, Engine::Bind<&EventQuestTabViewModel::UpdateTimer>(this)};
  DESCRIBED(EventQuestTabViewModel)
};

}  // namespace Quib
