#pragma once

#include "engine/core/Type.h"

namespace Kestrix::Ads {

// The price that one network pays for the ads of an ad unit, per thousand impressions (CPM).
struct LineItem {
  std::string networkLineItemId, networkName;
  double estimatedCpm = 0, mediatorCpm = 0;
  double paddingPercentage = 0;  // additional percentage by which a bid must exceed this item's price
  bool shouldIgnore = false;     // no bids are requested against this item
  bool isExact = false, isAdvancedBidding = false;
  bool isBackfill = false;  // counts as worth 0: any bid beats it
  RECORD(LineItem)
};

struct AdUnit {
  std::string adUnitId;
  std::vector<LineItem> lineItems;
  bool IsValidAdUnit() const;  // checks that the ad unit has an id, and each item an id and a network
  RECORD(AdUnit)
};

// The line items of an ad unit, in the order in which the mediator requests them.
class Waterfall {
 public:
  Waterfall() = default;
  explicit Waterfall(const AdUnit& adUnit);
  void AddLineItem(const LineItem& item);  // ignored if the network already has an item with this id
  const std::vector<LineItem>& GetLineItems() const { return _lineItems; }

  // Null: there is none.
  const LineItem* GetLineItem(const std::string& networkLineItemId, const std::string& networkName) const;
  const LineItem* GetTopLineItem() const;  // the first one without advanced bidding
  const LineItem* GetLineItemBelow(double mediatorCpm) const;

 private:
  std::vector<LineItem> _lineItems;
};

}  // namespace Kestrix::Ads
