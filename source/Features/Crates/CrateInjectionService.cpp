#include "source/Features/Crates/CrateInjectionService.h"

#include "protocol/crate_injection.h"
#include "protocol/endpoints/economy.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<BaseCrateInjectionService, CrateInjectionServiceOnline> _entry(36);
static constexpr CallRules _rules{.Group = EServiceErrorGroup::CrateInjection, .ShouldReportOnce = true};

CrateInjectionEventConfig::CrateInjectionEventConfig(const Client::TCrateInjectionEventConfig& record)
    : Identifier(record.Identifier),
      RecurrenceIdentifer(StringUtils::TryFormat("{0}-{1}", Identifier, int64_t(record.StartTimestamp))),
      Priority(record.Priority),
      StartTime(record.StartTimestamp),
      EndTime(record.EndTimestamp),
      CrateIds(record.CrateIds),
      LocalizationMap(record.LocalizationKeysMap),
      Assets(record.AssetMap) {}

// The current wave, or else the next one; the list isn't sorted.
CrateInjectionEventInfo::WaveStateInfo CrateInjectionEventInfo::GetCurrentWaveStateInfo(int64_t now) const {
  WaveStateInfo state;
  for (const CrateInjectionWaveInfo& wave : Waves) {
    if (wave.StartTime <= now && now <= wave.EndTime) return {WaveState::HasCurrent, wave.EndTime};
    const bool isSooner = state.State == WaveState::None || wave.StartTime < state.Timestamp;
    if (wave.StartTime > now && isSooner) state = {WaveState::HasNext, wave.StartTime};
  }
  return state;
}

void CrateInjectionServiceOnline::RequestConfigs() {
  if (std::exchange(_isRequestingConfigs, true)) return;
  Call<Client::ListCrateInjectionEventConfigs>(Client::TListCrateInjectionEventConfigsResponse(), _rules,
                                               Engine::Bind<&CrateInjectionServiceOnline::ApplyConfigs>(this),
                                               Engine::Bind(this, [this] { _isRequestingConfigs = false; }));
}
void CrateInjectionServiceOnline::ApplyConfigs(const Client::TListCrateInjectionEventConfigsResponse& response) {
  _isRequestingConfigs = false;
  _configs.clear();
  for (const auto& event : response.Events) _configs.push_back(std::make_shared<CrateInjectionEventConfig>(event));
  OnConfigsReceived.Raise();
}

void CrateInjectionServiceOnline::RequestWaves() {
  if (std::exchange(_isRequestingWaves, true)) return;
  Call<Client::ListCrateInjectionWaves>(Client::TListCrateInjectionWavesResponse(), _rules,
                                        Engine::Bind<&CrateInjectionServiceOnline::ApplyWaves>(this),
                                        Engine::Bind(this, [this] { _isRequestingWaves = false; }));
}
void CrateInjectionServiceOnline::ApplyWaves(const Client::TListCrateInjectionWavesResponse& response) {
  _isRequestingWaves = false;
  _waves.clear();
  for (const auto& wave : response.Waves) {
    _waves[wave.EventIdentifier].push_back({wave.EventIdentifier, wave.StartTimestamp, wave.EndTimestamp});
  }
  OnWavesReceived.Raise();
}

std::vector<CrateInjectionWaveInfo> CrateInjectionServiceOnline::GetWaves(
    const CrateInjectionEventConfig& config) const {
  const auto waves = _waves.find(config.Identifier);
  return waves == _waves.end() ? std::vector<CrateInjectionWaveInfo>() : waves->second;
}

}  // namespace Quib
