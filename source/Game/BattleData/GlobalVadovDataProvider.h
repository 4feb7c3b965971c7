#pragma once

#include "engine/core/Object.h"
#include "source/Battle/DataImport/GlobalVariables.h"

namespace Quib {

struct GlobalDataAsset;

// The numbers that all battles share, out of the stats bundle as it is when the provider is made.
class GlobalVadovDataProvider : public Battle::IGlobalVadovDataProvider {
 public:
  explicit GlobalVadovDataProvider(std::string version);  // throws ArgumentError, FormatError
  const std::string& Version() const override { return _version; }
  Battle::CustomFloat operator[](Battle::EGlobalVadovVariable variable) const override {
    return GetGlobalVariableValue(variable);
  }
  Battle::CustomFloat GetGlobalVariableValue(Battle::EGlobalVadovVariable variable) const;
  static Engine::Ref<GlobalDataAsset> LoadGlobalDataAsset();

 private:
  const std::string _version;
  Battle::GlobalVariableMap _globalVariableMap;
};

}  // namespace Quib
