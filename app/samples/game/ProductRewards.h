#pragma once

#include <map>
#include <string>

#include "protocol/odds_disclosure.h"

namespace Quib::Client {
struct TListModelsResponse;
}

namespace Quib::Samples {

// Returns the guaranteed rewards of each product in the catalogue, by product id.
std::map<std::string, Client::TRewardInfo> ProductRewards(const Client::TListModelsResponse& catalogue);

}  // namespace Quib::Samples
