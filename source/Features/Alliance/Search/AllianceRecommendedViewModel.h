#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Alliance/Search/AlliancePage.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

struct GetRecommendendAlliancesMessage;
struct SearchAllianceResult;

// Alliances that suit the player, a few at a time.
class AllianceRecommendedViewModel : public AlliancePage {
 public:
  using Alliances = std::vector<std::shared_ptr<SearchAllianceResult>>;
  PropertyBinding<bool> IsLoadingAlliancesList, NoAlliancesFound;
  PropertyBinding<Alliances> RecommendedAlliancesList;

  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;
  void Remove(const std::shared_ptr<SearchAllianceResult>& gone) override;

 private:
  void HandleRefresh(const GetRecommendendAlliancesMessage&) { GetRecommendedAlliances(); }
  void GetRecommendedAlliances();
  void ShowNextPage();
  void HandleScroll(Engine::Vector2 position);
  void TrackScroll() const;

  Engine::Ref<Engine::ScrollView> _scrollRect;
  float _scrollPosition = 0, _deepest = 0;  // 0: its left end
  LatestResponse _latestResponse;
  DESCRIBED(AllianceRecommendedViewModel)
};

}  // namespace Quib
