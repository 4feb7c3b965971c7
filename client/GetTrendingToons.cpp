#include "client/GetTrendingToons.h"

#include "protocol/zaph_alliance_scores.h"

namespace Quib::Client {

GetTrendingToons::GetTrendingToons(std::shared_ptr<const TBase> request, ResponseHandler callback,
                                   ErrorHandler errorCallback, const std::string& eventId)
    : GetTrendingToons(std::move(request), std::move(callback), std::move(errorCallback), {}, eventId) {}

GetTrendingToons::GetTrendingToons(std::shared_ptr<const TBase> request, ResponseHandler callback,
                                   ErrorHandler errorCallback,
                                   ParsedServiceResponseHandler parsedServiceResponseCallback,
                                   const std::string& eventId)
    : AuthenticatedDataRequest("GET", "/zaph/alliance/getTrendingToons/" + eventId, std::move(request),
                               std::move(errorCallback), std::move(callback),
                               std::move(parsedServiceResponseCallback)) {}

GetTrendingToons::~GetTrendingToons() = default;

}  // namespace Quib::Client
