#pragma once

#include <memory>

namespace Quib {

class ActInfo;
class CampaignInfo;
class StageInfo;

struct CampaignsListUpdatedMessage {};
struct CampaignUpdatedMessage {  // the player's progress or the campaign's state has changed
  std::shared_ptr<CampaignInfo> Campaign;
};
struct StageUpdatedMessage {
  std::shared_ptr<StageInfo> Stage;
};
struct ActSelectedMessage {
  std::shared_ptr<ActInfo> SelectedAct;
};
struct CampaignActRewardUpdatedMessage {};  // an act's possible rewards are loaded; tutorials may wait for it

}  // namespace Quib
