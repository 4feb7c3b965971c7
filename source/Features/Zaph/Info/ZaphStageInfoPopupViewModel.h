#pragma once

#include "source/Features/Zaph/ZaphStageInfoPopupContext.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class ZaphEventInfo;

// Explains a stage on several tabs. During the battle there is only the tab about the boss.
class ZaphStageInfoPopupViewModel : public TabControllerViewModel {
 public:
  PropertyBinding<bool> DetailsTabActive, ScoringRulesTabActive, MembersTabActive, TrendingToonsTabActive;
  PropertyBinding<bool> DatailsTabOnly;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void ActivateTabs(int32_t tabId) override;
  // The popup opens there again, unless the player has closed it.
  EZaphStageInfoPopupTab GetLastTab() const { return _lastTab; }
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
  std::shared_ptr<ZaphEventInfo> _event;  // keeps the event alive if it ends while the popup is open
  EZaphStageInfoPopupTab _lastTab = EZaphStageInfoPopupTab::Details;
  DESCRIBED(ZaphStageInfoPopupViewModel)
};

// Base of the popup's tabs.
class ZaphStageInfoTab : public TabElementViewModel {
 public:
  using Stage = std::shared_ptr<ZaphEventStageInfo>;
  void OnTabSelected(const Engine::Any& context) final;

 protected:
  virtual void ShowStage(const Stage& stage) = 0;
  DESCRIBED(ZaphStageInfoTab)
};

}  // namespace Quib
