// Places where an item can be found that only the server knows.

#include <algorithm>

#include "app/samples/server/Answer.h"
#include "protocol/reverse_lookup.h"

namespace Quib::Samples {

using namespace Client;

static void Tell(const TGetReverseLookupTargetsRequest& asked, TReverseLookupSearchResponse& told) {
  const std::vector<std::string>& items = asked.RequestedModels;
  if (std::ranges::count(items, "iron") + std::ranges::count(items, "ticket") == 0) return;
  told.Results.emplace_back();  // a result without any details
  TReverseLookupTarget& target = *told.Results.emplace_back().ReverseLookupTarget;
  target.Id = target.LocalizedTitle = "island_tournament";
  target.DeepLink = "fablorn://arena";
  target.IconUrl = "Assets/UI/Icons/Materials/trophies.svg";
}
static const Answer _tell("/reverselookup/get", &Tell);

}  // namespace Quib::Samples
