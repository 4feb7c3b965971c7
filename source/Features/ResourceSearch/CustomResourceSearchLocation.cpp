#include "protocol/endpoints/platform.h"
#include "protocol/reverse_lookup.h"
#include "source/Features/ResourceSearch/ResourceSearchLocation.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

// Places that only the server knows. They are requested once for each item.
class CustomResourceSearchLocation : public ResourceSearchLocation {
 public:
  void GetRemoteSources(const Item& item, Answer answer) override {
    const auto known = _answers->find(item->Id());
    if (known != _answers->end()) return answer(known->second);
    _server.RequestResourceTargets(item->Id(), _answers, std::move(answer));
  }

 private:
  using Answers = std::map<std::string, Sources>;  // by item

  struct Server : ServiceCaller {
    Server() : ServiceCaller(Collaborator()) {}
    void RequestResourceTargets(const std::string& itemId, const std::shared_ptr<Answers>& answers, Answer answer) {
      Client::TGetReverseLookupTargetsRequest request;
      request.RequestedModels = {itemId};
      auto take = [itemId, answers, answer](const Client::TReverseLookupSearchResponse& told) {
        answer((*answers)[itemId] = Read(told));
      };
      Call<Client::GetReverseLookupTargets>(request, {.Priority = RequestQueue::Immediate}, std::move(take),
                                            [answer] { answer({}); });
    }
  };

  static Sources Read(const Client::TReverseLookupSearchResponse& told) {
    Sources sources;
    for (const auto& result : told.Results) {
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

  std::shared_ptr<Answers> _answers = std::make_shared<Answers>();
  Server _server;
};

static const ResourceSearchLocation::Entry<CustomResourceSearchLocation> _entry(5);

}  // namespace Quib
