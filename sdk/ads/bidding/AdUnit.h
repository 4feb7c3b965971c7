#pragma once

#include <map>

#include "engine/core/Type.h"

namespace Kestrix::Ads {

// What one network pays for the ads of an ad unit. Prices are for a thousand impressions (CPM).
struct LineItem {
  std::string networkLineItemId, networkName;
  double estimatedCpm = 0, mediatorCpm = 0;
  double paddingPercentage = 0;  // by how much more a bid must beat it
  bool shouldIgnore = false;     // says nothing of what a bid must reach
  bool isExact = false, isAdvancedBidding = false;
  bool isBackfill = false;  // is worth nothing
  RECORD(LineItem)
};

struct AdUnit {
  std::string adUnitId;
  std::vector<LineItem> lineItems;
  bool IsValidAdUnit() const;  // it has an id, and so have all its items and their networks
  RECORD(AdUnit)
};

// All that is known of an ad unit, by the item's id and the network's name.
using Waterfall = std::map<std::pair<std::string, std::string>, LineItem>;

}  // namespace Kestrix::Ads
