#include "protocol/endpoints/platform.h"
#include "protocol/reverse_lookup.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// Places that only the server knows. The response for each item is kept.
class CustomResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Callback callback) override {
    const auto known = _sourcesByItem->find(item->Id());
    if (known != _sourcesByItem->end()) return callback(known->second);
    _server.RequestResourceTargets(item->Id(), _sourcesByItem, std::move(callback));
  }

 private:
  using SourcesByItem = std::map<std::string, Sources>;

  struct Server : ServiceCaller {
    Server() : ServiceCaller(ServiceLookup()) {}
    void RequestResourceTargets(const std::string& itemId, const std::shared_ptr<SourcesByItem>& sourcesByItem,
                                Callback callback) {
      Client::TGetReverseLookupTargetsRequest request;
      request.RequestedModels = {itemId};
      auto handleResponse = [itemId, sourcesByItem, callback](const Client::TReverseLookupSearchResponse& response) {
        callback((*sourcesByItem)[itemId] = Read(response));
      };
      Call<Client::GetReverseLookupTargets>(request, {.Priority = RequestQueue::Immediate}, std::move(handleResponse),
                                            [callback] { callback({}); });
    }
  };

  static Sources Read(const Client::TReverseLookupSearchResponse& response) {
    Sources sources;
    for (const auto& result : response.Results) {
      if (!result.ReverseLookupTarget.IsSet()) continue;
      const Client::TReverseLookupTarget& target = *result.ReverseLookupTarget;
      sources.push_back({.Type = ESourceType::ReverseLookupFallback,
                         .DeepLink = target.DeepLink,
                         .IconUrl = target.IconUrl,
                         .DescriptionKey = target.LocalizedDescription,
                         .TitleKey = target.LocalizedTitle});
    }
    return sources;
  }

  std::shared_ptr<SourcesByItem> _sourcesByItem = std::make_shared<SourcesByItem>();
  Server _server;
};

static const ResourceSearchLocation::Entry<CustomResourceSearchLocation> _entry(5);

}  // namespace Quib
