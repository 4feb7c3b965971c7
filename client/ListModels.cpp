#include "client/ListModels.h"

#include "protocol/game_models.h"

namespace Quib::Client {

ListModels::ListModels(std::shared_ptr<const TBase> request, ResponseHandler callback, ErrorHandler errorCallback,
                       ParsedServiceResponseHandler parsedServiceResponseCallback)
    : AuthenticatedDataRequest("POST", "/model/listModels", std::move(request), std::move(errorCallback),
                               std::move(callback), std::move(parsedServiceResponseCallback)) {}

ListModels::ListModels(const std::string& dmVersion, ResponseHandler callback, ErrorHandler errorCallback,
                       ParsedServiceResponseHandler parsedServiceResponseCallback)
    : AuthenticatedDataRequest("GET", RequestPath(dmVersion), nullptr, std::move(errorCallback), std::move(callback),
                               std::move(parsedServiceResponseCallback)) {}

ListModels::~ListModels() = default;

std::string ListModels::RequestPath(const std::string& dmVersion) {
  if (dmVersion.empty()) return "/model/listModels";
  std::string path = "/model/listModels/" + dmVersion;
  std::replace(path.begin(), path.end(), ';', '/');
  return path;
}

}  // namespace Quib::Client
