#pragma once

#include <memory>

namespace Quib {

class GIBaseProduct;
class GIModel;
class StoreProductViewData;

// Returns the item that represents a product without a picture of its own: the first one that it gives. Null if the
// catalogue doesn't know it.
std::shared_ptr<GIModel> FirstGoodOf(const GIBaseProduct& product);
std::shared_ptr<GIModel> FirstGoodOf(const StoreProductViewData& card);

}  // namespace Quib
