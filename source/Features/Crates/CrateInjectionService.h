#pragma once

#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The events that put other things into crates.
class BaseCrateInjectionService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Configs = std::vector<std::shared_ptr<const CrateInjectionEventConfig>>;

  Engine::Event<> OnConfigsReceived, OnWavesReceived;
  virtual const Configs& GetConfigs() const = 0;
  virtual std::vector<CrateInjectionWaveInfo> GetWaves(const CrateInjectionEventConfig& config) const = 0;
  virtual void RequestConfigs() = 0;  // unless they are on their way
  virtual void RequestWaves() = 0;
};

}  // namespace Quib
