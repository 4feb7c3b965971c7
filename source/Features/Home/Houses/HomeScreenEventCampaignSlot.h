#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerFacade;
class EventCampaignController;
class GIBaseItem;
struct InventoryItemsMessage;

// The house of the event campaigns and of the endurance towers.
class HomeScreenEventCampaignSlot : public BaseHomeScreenSlot {
 public:
  PropertyBinding<bool> ProgressionObject, EnduranceTowerIndicator, HasEnergy;
  PropertyBinding<std::string> ProgressionText, EnduranceTowerEnergy, EnduranceTowerShortTitle;
  PropertyBinding<std::shared_ptr<GIBaseItem>> EnergyIcon;

  void OnSceneStart() override;

 protected:
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  using Tower = std::shared_ptr<EnduranceTowerEventInfo>;

  void Update();
  void HandleInventory(const InventoryItemsMessage& message);
  std::string GetTitleKey() const;
  int64_t GetEnd() const;  // server time; 0: unknown
  void UpdateTimer();
  void HandleEnd();
  void UpdateTower();
  void ListenToEnergy(const std::string& energyId);
  void UpdateEnergy();

  std::string _eventCampaignLocKey;  // the key of the title for several campaigns
  Engine::Ref<EventCampaignController> _controller;
  Engine::Ref<EnduranceTowerFacade> _enduranceTowerFacade;
  Tower _mainEnduranceEvent;  // null: no tower is open
  std::string _energyId;      // the energy that the tower's battles cost
  ServerCountdown _timer{Timer, Engine::Bind<&HomeScreenEventCampaignSlot::HandleEnd>(this)};
  DESCRIBED(HomeScreenEventCampaignSlot)
};

}  // namespace Quib
