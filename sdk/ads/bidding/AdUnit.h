#pragma once

#include "engine/core/Type.h"

namespace Kestrix::Ads {

// What one network pays for the ads of an ad unit. Prices are for a thousand impressions (CPM).
struct LineItem {
  std::string networkLineItemId, networkName;
  double estimatedCpm = 0, mediatorCpm = 0;
  double paddingPercentage = 0;  // further percent that a bid must offer on top of this item's price
  bool shouldIgnore = false;     // no bid is asked for against this item
  bool isExact = false, isAdvancedBidding = false;
  bool isBackfill = false;  // counts as worth 0: any bid beats it
  RECORD(LineItem)
};

struct AdUnit {
  std::string adUnitId;
  std::vector<LineItem> lineItems;
  bool IsValidAdUnit() const;  // it has an id, and so have all its items and their networks
  RECORD(AdUnit)
};

// All that is known of an ad unit, in the order in which the mediator asks.
class Waterfall {
 public:
  Waterfall() = default;
  explicit Waterfall(const AdUnit& adUnit);
  void AddLineItem(const LineItem& item);  // the first one of a network's id counts
  const std::vector<LineItem>& GetLineItems() const { return _lineItems; }

  // Null: there is none.
  const LineItem* GetLineItem(const std::string& networkLineItemId, const std::string& networkName) const;
  const LineItem* GetTopLineItem() const;  // the first that has a fixed place, and doesn't bid
  const LineItem* GetLineItemBelow(double mediatorCpm) const;

 private:
  std::vector<LineItem> _lineItems;
};

}  // namespace Kestrix::Ads
