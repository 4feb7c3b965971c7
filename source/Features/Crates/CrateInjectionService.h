#pragma once

#include <map>

#include "source/Features/Crates/CrateInjectionEventInfo.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TListCrateInjectionEventConfigsResponse;
struct TListCrateInjectionWavesResponse;
}  // namespace Client

// The events that change the contents of crates.
class BaseCrateInjectionService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Configs = std::vector<std::shared_ptr<const CrateInjectionEventConfig>>;

  Engine::Event<> OnConfigsReceived, OnWavesReceived;
  virtual const Configs& GetConfigs() const = 0;
  virtual std::vector<CrateInjectionWaveInfo> GetWaves(const CrateInjectionEventConfig& config) const = 0;
  virtual void RequestConfigs() = 0;  // does nothing while a request runs
  virtual void RequestWaves() = 0;
};

class CrateInjectionServiceOnline : public BaseCrateInjectionService {
 public:
  using BaseCrateInjectionService::BaseCrateInjectionService;
  void Initialize() override { Status = EStatus::Ready; }

  const Configs& GetConfigs() const override { return _configs; }
  std::vector<CrateInjectionWaveInfo> GetWaves(const CrateInjectionEventConfig& config) const override;
  void RequestConfigs() override;
  void RequestWaves() override;

 private:
  void ApplyConfigs(const Client::TListCrateInjectionEventConfigsResponse& response);
  void ApplyWaves(const Client::TListCrateInjectionWavesResponse& response);

  Configs _configs;
  std::map<std::string, std::vector<CrateInjectionWaveInfo>> _waves;  // by event
  bool _isRequestingConfigs = false, _isRequestingWaves = false;
};

}  // namespace Quib
