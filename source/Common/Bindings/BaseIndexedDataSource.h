#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Authored data from which a bound value selects an entry, by one or two numbers.
template <class T>
class BaseIndexedDataSource : public Engine::DataAsset {
 public:
  virtual T GetData(const Engine::Any& obj) const = 0;
};

}  // namespace Quib
