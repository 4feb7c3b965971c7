#pragma once

#include "source/Battle/DataImport/Providers.h"

namespace Quib {

// All battle data, from the bundles that are currently on the device. Only the global variables are read immediately.
class VadovDataProvider : public Battle::IVadovDataProvider {
 public:
  VadovDataProvider();
  const std::shared_ptr<Battle::IGlobalVadovDataProvider>& GetGlobalDataProvider() const override {
    return _globalDataProvider;
  }
  const std::shared_ptr<Battle::IVadovCharacterDataProvider>& GetCharacterDataProvider() const override {
    return _characterDataProvider;
  }
  const std::shared_ptr<Battle::IVadovSkillDataProvider>& GetSkillDataProvider() const override {
    return _skillDataProvider;
  }
  const std::shared_ptr<Battle::IVadovAIBehaviorDataProvider>& GetAIBehaviorDataProvider() const override {
    return _aiBehaviorProvider;
  }

 private:
  std::shared_ptr<Battle::IVadovCharacterDataProvider> _characterDataProvider;
  std::shared_ptr<Battle::IGlobalVadovDataProvider> _globalDataProvider;
  std::shared_ptr<Battle::IVadovAIBehaviorDataProvider> _aiBehaviorProvider;
  std::shared_ptr<Battle::IVadovSkillDataProvider> _skillDataProvider;
};

}  // namespace Quib
