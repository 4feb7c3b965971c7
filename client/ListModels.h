#pragma once

#include "client/Request.h"

namespace Quib::Client {

struct TListModelsResponse;  // protocol/game_models.h

// Requests the catalogue of the given version, or the latest one. A version consists of numbers: "12;7".
class ListModels : public AuthenticatedDataRequest<TBase, TListModelsResponse> {
 public:
  ListModels(std::shared_ptr<const TBase> request, ResponseHandler callback, ErrorHandler errorCallback,
             ParsedServiceResponseHandler parsedServiceResponseCallback);
  ListModels(const std::string& dmVersion, ResponseHandler callback, ErrorHandler errorCallback,
             ParsedServiceResponseHandler parsedServiceResponseCallback);
  ~ListModels() override;

  static std::string RequestPath(const std::string& dmVersion);
};

}  // namespace Quib::Client
