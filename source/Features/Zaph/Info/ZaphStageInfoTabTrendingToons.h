#pragma once

#include "source/Common/Util/NewestAnswer.h"
#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"
#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

namespace Quib {

// Whom most players take to the stage.
class ZaphStageInfoTabTrendingToons : public ZaphStageInfoTab {
 public:
  using Ids = std::vector<std::string>;  // of characters
  PropertyBinding<bool> ShowLoadingRunner, ShowTrendingToons;
  PropertyBinding<std::vector<ZaphToonTazoContext>> TrendingToonsList;

  int32_t GetTabId() const override { return int32_t(EZaphStageInfoPopupTab::TrendingToons); }
  void OnTabUnselected() override;

 protected:
  void ShowStage(const Stage& stage) override;

 private:
  void TakeToons(const Ids& toons);
  void Track() const;

  Stage _stage;  // whose characters it shows; null: none
  Ids _toons;
  std::string _previousTab;  // by its name
  NewestAnswer _answer;
  DESCRIBED(ZaphStageInfoTabTrendingToons)
};

}  // namespace Quib
