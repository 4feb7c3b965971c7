#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"
#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

namespace Quib {

// The characters that most players choose for the stage.
class ZaphStageInfoTabTrendingToons : public ZaphStageInfoTab {
 public:
  using Ids = std::vector<std::string>;  // ids of characters
  PropertyBinding<bool> ShowLoadingRunner, ShowTrendingToons;
  PropertyBinding<std::string> About;  // a key: why the stage recommends them
  PropertyBinding<std::vector<ZaphToonTazoContext>> TrendingToonsList;

  int32_t GetTabId() const override { return int32_t(EZaphStageInfoPopupTab::TrendingToons); }
  void OnTabUnselected() override;

 protected:
  void ShowStage(const Stage& stage) override;

 private:
  void ApplyToons(const Ids& toons);
  void Track() const;

  Stage _stage;  // the stage whose characters are listed; null: none yet
  Ids _toons;
  std::string _previousTab;  // the name of the tab that was open before, for analytics
  LatestResponse _latestResponse;
  DESCRIBED(ZaphStageInfoTabTrendingToons)
};

}  // namespace Quib
