#pragma once

#include <memory>

#include "engine/core/DateTime.h"
#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

class LoadFunnel;

// Records which of two loaded ads is shown: the main mediator's or the one bought by real-time bidding.
class AdCompetition {
 public:
  AdCompetition(AdType adType, std::string adUnitId);

  const std::string CompetitionId;
  std::shared_ptr<const LoadFunnel> LoadFunnelMax, LoadFunnelNimbus;  // null if there was no finished load

  void SetCompetitionFinished(AdMediator winner, RtbEngineStatus engineStatus);  // also sends the analytics event
  std::shared_ptr<const LoadFunnel> Loser() const;                               // null if there is no winner
  double GetFloorPrice() const;

 private:
  bool HasWon(const std::shared_ptr<const LoadFunnel>& funnel) const;

  const AdType _adType;
  const std::string _adUnitId;
  const Engine::DateTime _startTime;
  AdMediator _winner = AdMediator::NONE;
};

}  // namespace Kestrix::Ads
