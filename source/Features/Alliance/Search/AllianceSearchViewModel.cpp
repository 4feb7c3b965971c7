/*
 * Runs a search by name and publishes the found alliances as shared results, which the rows and
 * the details use together. A click trims the query and asks AllianceFacade; the response goes to
 * Show, which makes sure that one result is selected. Remove passes the shortened list through
 * Show again.
 */
#include "source/Features/Alliance/Search/AllianceSearchViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/InputFieldBinding.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceSearchViewModel, AlliancePage, Query, IsLoadingAlliancesList, NoAlliancesFound, HideRowDetails,
         SearchAllianceList, SearchAlliancesClick);

int32_t AllianceSearchViewModel::GetTabId() const { return int32_t(EAllianceJoinerTab::Search); }

void AllianceSearchViewModel::HandleCreation() {
  AlliancePage::HandleCreation();
  Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(
      Engine::Bind<&AllianceSearchViewModel::HandleStateWillChange>(this));
}
void AllianceSearchViewModel::HandleStateWillChange(const std::string&, const std::string& next, int32_t,
                                                    const Engine::Any&) {
  if (next == UIStateConstants::ALLIANCE_SEARCH) Clear();
}

void AllianceSearchViewModel::Clear() {
  // Comes first, so that a response still under way doesn't refill the emptied list.
  _latestResponse.Forget();
  Query = "";
  SearchAllianceList = Alliances();
  HideRowDetails = true;
  NoAlliancesFound = false;
}

void AllianceSearchViewModel::SearchAlliancesClick() {
  NoAlliancesFound = false;
  Query = InputFieldBinding::SafeTrim(Query.Value());
  The<AllianceFacade>()->DoSearchAlliances(
      Query, _latestResponse.MakeCallback([this, wheel = GuardFlag(IsLoadingAlliancesList)](const auto& found) {
        Alliances list;
        for (const auto& alliance : found) list.push_back(std::make_shared<SearchAllianceResult>(alliance));
        Show(std::move(list));
        AnalyticsManager::TrackAllianceActiveSearch(UIStateConstants::ALLIANCE_SEARCH);
      }));
}

void AllianceSearchViewModel::Show(Alliances found) {
  // New results have no selection, so the first gets it. After Remove, A, B, C without a selected
  // A selects B, but without C it keeps A.
  if (!found.empty() && std::ranges::none_of(found, &SearchAllianceResult::StartSelected))
    found[0]->StartSelected = true;
  // Set before the list, because filling it can make a row raise its selection event, which the
  // details ignore while inactive in the scene.
  HideRowDetails = NoAlliancesFound = found.empty();
  SearchAllianceList = std::move(found);
}

void AllianceSearchViewModel::Remove(const std::shared_ptr<SearchAllianceResult>& gone) {
  Alliances left = SearchAllianceList;
  // Compares pointers, not ids: a result of an earlier search matches nothing, and the list stays
  // untouched.
  if (std::erase(left, gone) > 0) Show(std::move(left));
}

}  // namespace Quib
