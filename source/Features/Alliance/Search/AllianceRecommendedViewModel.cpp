#include "source/Features/Alliance/Search/AllianceRecommendedViewModel.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/ScrollView.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceRecommendedViewModel, AlliancePage, IsLoadingAlliancesList, NoAlliancesFound, RecommendedAlliancesList,
         _scrollRect);

using Morvent::MessageRouter;

int32_t AllianceRecommendedViewModel::GetTabId() const { return int32_t(EAllianceJoinerTab::Recommended); }

void AllianceRecommendedViewModel::OnTabSelected(const Engine::Any&) {
  MessageRouter::AddListener<GetRecommendendAlliancesMessage>(
      Engine::Bind<&AllianceRecommendedViewModel::HandleRefresh>(this));
  _scrollPosition = _deepest = 0;
  if (_scrollRect) _scrollRect->Changed.Add(Engine::Bind<&AllianceRecommendedViewModel::HandleScroll>(this));
  GetRecommendedAlliances();
}

void AllianceRecommendedViewModel::OnTabUnselected() {
  MessageRouter::RemoveListener<GetRecommendendAlliancesMessage>(
      Engine::Bind<&AllianceRecommendedViewModel::HandleRefresh>(this));
  _latestResponse.Forget();
  if (!_scrollRect) return;
  _scrollRect->Changed.Remove(Engine::Bind<&AllianceRecommendedViewModel::HandleScroll>(this));
  TrackScroll();
}

// ---- The alliances

void AllianceRecommendedViewModel::GetRecommendedAlliances() {
  const auto alliances = The<AllianceFacade>();
  NoAlliancesFound = false;
  if (alliances->AllRecommendedAlliancesCount() > 0) return ShowNextPage();
  alliances->GetRecommendedAlliances(_latestResponse.MakeCallback(
      [this, wheel = GuardFlag(IsLoadingAlliancesList)](const auto& found, int32_t resultsPerPage) {
        The<AllianceFacade>()->UpdateCachedRecommendedAlliances(found, resultsPerPage);
        ShowNextPage();
      }));
}

void AllianceRecommendedViewModel::ShowNextPage() {
  RecommendedAlliancesList = The<AllianceFacade>()->GetRecommendedAlliances();
  NoAlliancesFound = RecommendedAlliancesList->empty();
  AnalyticsManager::TrackAllianceActiveSearch(UIStateConstants::ALLIANCE_RECOMMENDED);
}

void AllianceRecommendedViewModel::Remove(const std::shared_ptr<SearchAllianceResult>& gone) {
  Alliances left = RecommendedAlliancesList;
  if (std::erase(left, gone) == 0) return;
  NoAlliancesFound = left.empty();
  RecommendedAlliancesList = std::move(left);
}

// ---- How far the player scrolls, for analytics

void AllianceRecommendedViewModel::HandleScroll(Engine::Vector2 position) {
  _scrollPosition = position.X;
  _deepest = std::max(_deepest, _scrollPosition);
}

void AllianceRecommendedViewModel::TrackScroll() const {
  const auto item = [](const char* type, float value) {
    return AnalyticsManager::GetScreenContentItem(type, Engine::Format("{0:F2}", value));
  };
  AnalyticsManager::TrackRecommendedAlliancesScroll("[" + item("fold_position", _scrollPosition) + "," +
                                                    item("max_scroll_position", _deepest) + "]");
}

}  // namespace Quib
