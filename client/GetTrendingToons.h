#pragma once

#include "client/Request.h"

namespace Quib::Client {

struct TZaphAllianceTrendingToonsResponse;  // protocol/zaph_alliance_scores.h

// The characters that alliances use most in an event.
class GetTrendingToons : public AuthenticatedDataRequest<TBase, TZaphAllianceTrendingToonsResponse> {
 public:
  GetTrendingToons(std::shared_ptr<const TBase> request, ResponseHandler callback, ErrorHandler errorCallback,
                   const std::string& eventId);
  GetTrendingToons(std::shared_ptr<const TBase> request, ResponseHandler callback, ErrorHandler errorCallback,
                   ParsedServiceResponseHandler parsedServiceResponseCallback, const std::string& eventId);
  ~GetTrendingToons() override;
};

}  // namespace Quib::Client
