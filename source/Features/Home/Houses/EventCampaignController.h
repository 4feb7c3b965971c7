#pragma once

#include <memory>
#include <vector>

#include "engine/core/Callback.h"

namespace Quib {

class CampaignInfo;

// The campaigns that are open for a while, the one that matters most first. It looks them up when somebody wants to know.
class EventCampaignController : public Engine::Object {
 public:
  using Campaigns = std::vector<std::shared_ptr<CampaignInfo>>;
  struct Stars {
    int32_t Earned = 0, Total = 0;
  };

  EventCampaignController();

  Engine::Event<> OnEventCampaignsChanged;
  const Campaigns& GetCampaignEvents();
  std::shared_ptr<CampaignInfo> GetMainEventCampaign();  // null: there is none
  bool HasMultipleEventCampaigns() { return GetCampaignEvents().size() > 1; }
  Stars GetProgressCampaigns();  // over all of them

 private:
  void HandleChange();

  Campaigns _availableEventCampaigns;
  bool _needToUpdate = true;
};

}  // namespace Quib
