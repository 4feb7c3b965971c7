#pragma once

#include <memory>

namespace Quib {

class GIBaseProduct;
class GIModel;
class StoreProductViewData;

// What stands for a product without a picture of its own: the first thing that it gives. Null: the catalogue doesn't
// know any.
std::shared_ptr<GIModel> FirstGoodOf(const GIBaseProduct& product);
std::shared_ptr<GIModel> FirstGoodOf(const StoreProductViewData& card);

}  // namespace Quib
