#pragma once

#include "source/Features/Campaign/Chapters/BaseCampaignCardViewModel.h"
#include "source/Features/Home/Town/HomeScreenItem.h"

namespace Quib {

class ChapterInfo;
struct CampaignsListUpdatedMessage;
struct CampaignUpdatedMessage;

// The picture of a daily challenge.
class DailyChallengeCover : public BaseCampaignCardViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a ChapterInfo

 protected:
  std::shared_ptr<GIBaseItem> GetAssetMappingSource() const override;

 private:
  std::shared_ptr<ChapterInfo> _chapter;
  DESCRIBED(DailyChallengeCover)
};

// The pictures of the daily challenges on the front of their house. They are grey when the player has no attempt left.
class HomeScreenDailyChallengesItem : public BaseHomeScreenItem {
 public:
  PropertyBinding<bool> IsOutOfEnergy;

 protected:
  void Initialize() override;
  void OnEnterHomeScreen() override { Update(); }
  void OnBeforeLeaveHomeScreen() override {}

 private:
  void HandleCampaign(const CampaignUpdatedMessage&) { Update(); }
  void HandleList(const CampaignsListUpdatedMessage&) { Update(); }
  void Update();

  std::vector<Engine::Ref<ViewModel>> _covers;
  std::vector<std::shared_ptr<ChapterInfo>> _chapters;  // shown on the covers
  DESCRIBED(HomeScreenDailyChallengesItem)
};

}  // namespace Quib
