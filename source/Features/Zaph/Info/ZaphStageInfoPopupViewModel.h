#pragma once

#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class ZaphEventInfo;

// All about a boss's stage, on pages behind tabs. In the battle itself only the boss is explained.
class ZaphStageInfoPopupViewModel : public TabControllerViewModel {
 public:
  PropertyBinding<bool> DetailsTabActive, ScoringRulesTabActive, MembersTabActive, TrendingToonsTabActive;
  PropertyBinding<bool> DatailsTabOnly;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void ActivateTabs(int32_t tabId) override;
  EZaphStageInfoPopupTab GetLastTab() const { return _lastTab; }  // the popup opens there again until it is closed
  Engine::Any GetContext() override;
  Engine::Any GetContext(int32_t tabId) override;
  IUINavigationStrategy& GetNavigationStrategy() override;
  void ConfigurePreviousUIState() override;

  void OnDetailsTabClicked();
  void OnScoringRulesTabClicked();
  void OnMembersTabClicked();
  void OnTrendingToonsTabClicked();
  void DismissPopup();

 private:
  ZaphStageInfoPopupContext _context;
  std::shared_ptr<ZaphEventInfo> _event;  // which may end while the popup tells of it
  EZaphStageInfoPopupTab _lastTab = EZaphStageInfoPopupTab::Details;
  DESCRIBED(ZaphStageInfoPopupViewModel)
};

// One of its pages.
class ZaphStageInfoTab : public TabElementViewModel {
 public:
  using Stage = std::shared_ptr<ZaphEventStageInfo>;
  void OnTabSelected(const Engine::Any& context) final;

 protected:
  virtual void ShowStage(const Stage& stage) = 0;
  DESCRIBED(ZaphStageInfoTab)
};

}  // namespace Quib
