#pragma once

#include <string>

#include "engine/core/Object.h"

namespace Quib {

class LocalizationService;

// The regions of the game as players know them.
class RegionFacade : public Engine::Object {
 public:
  RegionFacade();
  std::string GetLocalizedRegionName(const std::string& regionName) const;
  bool IsRegionUnlocked(const std::string& regionId) const;  // for the player

 private:
  Engine::Ref<LocalizationService> _localizationService;
};

}  // namespace Quib
