#include "client/ListFixedCampaignModelsV2.h"

#include "protocol/game_models.h"

namespace Quib::Client {

ListFixedCampaignModelsV2::ListFixedCampaignModelsV2(const std::string& dmVersion, const std::string& segmentKey,
                                                     ResponseHandler callback, ErrorHandler errorCallback,
                                                     ParsedServiceResponseHandler parsedServiceResponseCallback)
    : AuthenticatedDataRequest("GET", RequestPath(dmVersion, segmentKey), nullptr, std::move(errorCallback),
                               std::move(callback), std::move(parsedServiceResponseCallback)) {}

ListFixedCampaignModelsV2::~ListFixedCampaignModelsV2() = default;

std::string ListFixedCampaignModelsV2::RequestPath(const std::string& dmVersion, const std::string& segmentKey) {
  if (dmVersion.empty() || segmentKey.empty()) return "/model/listFixedCampaignModels";
  std::string version = dmVersion;
  std::replace(version.begin(), version.end(), ';', '/');
  return "/model/listFixedCampaignModelsV2/" + version + "/" + segmentKey;
}

}  // namespace Quib::Client
