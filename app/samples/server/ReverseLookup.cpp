// Places where an item can be found that only the server knows.

#include <algorithm>

#include "app/samples/server/Endpoint.h"
#include "protocol/reverse_lookup.h"

namespace Quib::Samples {

using namespace Client;

static void GetTargets(const TGetReverseLookupTargetsRequest& request, TReverseLookupSearchResponse& response) {
  const std::vector<std::string>& items = request.RequestedModels;
  if (std::ranges::count(items, "iron") + std::ranges::count(items, "ticket") == 0) return;
  response.Results.emplace_back();  // a result without any details
  TReverseLookupTarget& target = *response.Results.emplace_back().ReverseLookupTarget;
  target.Id = target.LocalizedTitle = "island_tournament";
  target.DeepLink = "fablorn://arena";
  target.IconUrl = "Assets/UI/Icons/Materials/trophies.svg";
}
static const Endpoint _getTargets("/reverselookup/get", &GetTargets);

}  // namespace Quib::Samples
