#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Authored data that a bound value picks from, by its one or two numbers.
template <class T>
class BaseIndexedDataSource : public Engine::DataAsset {
 public:
  virtual T GetData(const Engine::Any& obj) const = 0;
};

}  // namespace Quib
