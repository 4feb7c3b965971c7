#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

struct FBXUserProperty {
  std::string Key, Value;
  RECORD(FBXUserProperty)
};

// What the makers of a model wrote into its file.
struct FBXUserPropertyCollection : Engine::DataAsset {
  std::vector<FBXUserProperty> Properties;

  void AddProperty(FBXUserProperty prop) { Properties.push_back(std::move(prop)); }
  std::string GetProperty(std::string_view key) const;  // the first of that key; "" for none
  DESCRIBED(FBXUserPropertyCollection)
};

}  // namespace Quib
