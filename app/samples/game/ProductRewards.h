#pragma once

#include <map>
#include <string>

#include "protocol/odds_disclosure.h"

namespace Quib::Client {
struct TListModelsResponse;
}

namespace Quib::Samples {

// What each product of the catalogue gives for sure, by its id.
std::map<std::string, Client::TRewardInfo> ProductRewards(const Client::TListModelsResponse& catalogue);

}  // namespace Quib::Samples
