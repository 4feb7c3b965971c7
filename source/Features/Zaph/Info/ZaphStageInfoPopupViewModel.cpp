#include "source/Features/Zaph/Info/ZaphStageInfoPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Features/Zaph/ZaphStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UINavigationStrategy.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphStageInfoPopupViewModel, TabControllerViewModel, DetailsTabActive, ScoringRulesTabActive, MembersTabActive,
         TrendingToonsTabActive, DatailsTabOnly, OnDetailsTabClicked, OnScoringRulesTabClicked, OnMembersTabClicked,
         OnTrendingToonsTabClicked, DismissPopup);
DESCRIBE(ZaphStageInfoTab, TabElementViewModel);

using Tab = EZaphStageInfoPopupTab;

void ZaphStageInfoPopupViewModel::SetData(const Engine::Any& data) {
  TabControllerViewModel::SetData(data);
  const auto* context = data.As<ZaphStageInfoPopupContext>();
  _context = context ? *context : ZaphStageInfoPopupContext();
  _event = _context.StageInfo ? _context.StageInfo->RelatedEvent->shared_from_this() : nullptr;
}

void ZaphStageInfoPopupViewModel::OnShow() {
  DatailsTabOnly = _context.DetailsTabOnly;
  const bool isInBattle = UIManagerUtils::IsAtUIState(ZaphStates::ZAPH_EVENT_BATTLE_INFO_POPUP);
  startTabId = int32_t(isInBattle ? Tab::Details : _lastTab);
  TabControllerViewModel::OnShow();
}

void ZaphStageInfoPopupViewModel::ActivateTabs(int32_t tabId) {
  const auto isWanted = [tabId](Tab tab) { return IsActiveTabId(int32_t(tab), tabId); };
  DetailsTabActive = isWanted(Tab::Details);
  ScoringRulesTabActive = isWanted(Tab::ScoringRules);
  MembersTabActive = isWanted(Tab::Members);
  TrendingToonsTabActive = isWanted(Tab::TrendingToons);
  // Called before _lastTab is set, because the new tab may need to know which one was open before.
  TabControllerViewModel::ActivateTabs(tabId);
  _lastTab = Tab(tabId);
}

Engine::Any ZaphStageInfoPopupViewModel::GetContext() { return _context; }
Engine::Any ZaphStageInfoPopupViewModel::GetContext(int32_t) { return _context.StageInfo; }

// ---- To a character's screen and back

IUINavigationStrategy& ZaphStageInfoPopupViewModel::GetNavigationStrategy() {
  return UINavigationStrategyFactory::Instance().ReturnablePopupNavigationStrategy;
}

// After a character's screen the event's screen is opened first, since the popup lies above it.
void ZaphStageInfoPopupViewModel::ConfigurePreviousUIState() {
  if (_event && UIManagerUtils::IsAtUIState(CharactersStates::COLLECTION_STATS)) {
    The<ZaphEventFacade>()->OpenZaphEvent(_event);
  }
}

// ---- Taps

void ZaphStageInfoPopupViewModel::OnDetailsTabClicked() { ActivateTabs(int32_t(Tab::Details)); }
void ZaphStageInfoPopupViewModel::OnScoringRulesTabClicked() { ActivateTabs(int32_t(Tab::ScoringRules)); }
void ZaphStageInfoPopupViewModel::OnMembersTabClicked() { ActivateTabs(int32_t(Tab::Members)); }
void ZaphStageInfoPopupViewModel::OnTrendingToonsTabClicked() { ActivateTabs(int32_t(Tab::TrendingToons)); }

void ZaphStageInfoPopupViewModel::DismissPopup() {
  _lastTab = Tab::Details;
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_ONE);
}

void ZaphStageInfoTab::OnTabSelected(const Engine::Any& context) {
  if (const auto stage = context.TryShare<ZaphEventStageInfo>()) ShowStage(stage);
}

}  // namespace Quib
