#pragma once

#include <memory>
#include <vector>

#include "engine/core/Routine.h"

namespace Quib {

class CampaignInfo;

// The campaigns of events, the most important one first. After a change they are looked up again when they are next
// needed.
class EventCampaignController : public Engine::Object {
 public:
  using Campaigns = std::vector<std::shared_ptr<CampaignInfo>>;
  struct Stars {
    int32_t Earned = 0, Total = 0;
  };

  EventCampaignController();

  Engine::Event<> OnEventCampaignsChanged;
  const Campaigns& GetCampaignEvents();
  std::shared_ptr<CampaignInfo> GetMainEventCampaign();  // null: no event campaign is open
  bool HasMultipleEventCampaigns() { return GetCampaignEvents().size() > 1; }
  Stars GetProgressCampaigns();  // over all of them

 private:
  void HandleChange();
  Engine::Routine AwaitEvents();

  Campaigns _availableEventCampaigns;
  bool _needToUpdate = true;
  Engine::RoutineHandle _hidden;  // runs while no event may be shown
};

}  // namespace Quib
