#pragma once

#include "client/Request.h"

namespace Quib::Client {

struct TListFixedCampaignModelsResponse;  // protocol/game_models.h

// Requests the campaigns for a version of the catalogue and a segment of players; if either is missing, those for all
// players.
class ListFixedCampaignModelsV2 : public AuthenticatedDataRequest<TBase, TListFixedCampaignModelsResponse> {
 public:
  ListFixedCampaignModelsV2(const std::string& dmVersion, const std::string& segmentKey, ResponseHandler callback,
                            ErrorHandler errorCallback, ParsedServiceResponseHandler parsedServiceResponseCallback);
  ~ListFixedCampaignModelsV2() override;

  static std::string RequestPath(const std::string& dmVersion, const std::string& segmentKey);
};

}  // namespace Quib::Client
