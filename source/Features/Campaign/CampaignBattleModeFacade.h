#pragma once

#include <memory>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

class CampaignInfo;
class ChapterInfo;

// The campaigns, as the player fights his way through them.
class CampaignBattleModeFacade : public Engine::Object {
 public:
  virtual const std::vector<std::shared_ptr<CampaignInfo>>& Campaigns() const {
    Engine::NotBuilt("CampaignBattleModeFacade::Campaigns");
  }
  virtual void SelectCampaign(const std::shared_ptr<CampaignInfo>& /*campaign*/) {  // and shows its chapters
    Engine::NotBuilt("CampaignBattleModeFacade::SelectCampaign");
  }
  std::shared_ptr<ChapterInfo> SelectedChapter;  // none before the player has chosen

 protected:
  CampaignBattleModeFacade() = default;
};

}  // namespace Quib
