#pragma once

#include <memory>

#include "engine/core/DateTime.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

class LoadFunnel;

// Which of two loaded ads is shown: the main mediator's or the one that was bid for in real time.
class AdCompetition {
 public:
  AdCompetition(AdType adType, std::string adUnitId);

  const std::string CompetitionId;
  std::shared_ptr<const LoadFunnel> LoadFunnelMax, LoadFunnelNimbus;  // none: it has not ended its load

  void SetCompetitionFinished(AdMediator winner, RtbEngineStatus engineStatus);  // tells it to the analytics
  std::shared_ptr<const LoadFunnel> Loser() const;                               // none without a winner, too
  double GetFloorPrice() const;

 private:
  bool HasWon(const std::shared_ptr<const LoadFunnel>& funnel) const;

  const AdType _adType;
  const std::string _adUnitId;
  const Engine::DateTime _startTime;
  AdMediator _winner = AdMediator::NONE;
};

}  // namespace Kestrix::Ads
