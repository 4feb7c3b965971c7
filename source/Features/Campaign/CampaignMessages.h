#pragma once

#include <memory>

namespace Quib {

class ActInfo;
class CampaignInfo;
class StageInfo;

struct CampaignsListUpdatedMessage {};
struct CampaignUpdatedMessage {  // the player has come further in it
  std::shared_ptr<CampaignInfo> Campaign;
};
struct StageUpdatedMessage {
  std::shared_ptr<StageInfo> Stage;
};
struct ActSelectedMessage {
  std::shared_ptr<ActInfo> SelectedAct;
};
struct CampaignActRewardUpdatedMessage {};  // what its stages may bring is known: lessons may wait for that

}  // namespace Quib
