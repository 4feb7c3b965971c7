#include "source/Features/BattleView/Ambiance/AmbianceManager.h"

#include "engine/core/Random.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Scenes/LutManager.h"
#include "source/Game/Scenes/VadovAmbianceStorage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(AmbianceManager, Engine::Component, normalAssetPath);

static constexpr const char* RETRACE_STEP = "retrace";

// ---- Lifecycle

void AmbianceManager::HandleCreation() {
  _endMatchSystem = The<EndMatchSystem>();
  if (normalAssetPath.empty()) return;
  _normalAsset = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(normalAssetPath,
                                                                     Engine::Bind<&AmbianceManager::ApplyNormal>(this));
}
void AmbianceManager::ApplyNormal(const AssetHandleRef& handle) {
  const auto config = handle->Asset().As<AmbianceConfigDataAsset>();
  if (!config) return;
  const auto normal = Register(config);
  if (!_lastRetraceableAmbiance) _lastRetraceableAmbiance = normal;
}

void AmbianceManager::HandleEnable() {
  if (_endMatchSystem) {
    _endMatchSystem->OnEndMatchRequestResponseReceived.Add(Engine::Bind<&AmbianceManager::HandleEndOfMatch>(this));
  }
  MessageRouter::AddListener<AmbianceContext>(Engine::Bind<&AmbianceManager::HandleContext>(this));
  MessageRouter::AddListener<SetRetraceAmbianceMessage>(Engine::Bind<&AmbianceManager::HandleRetrace>(this));
}
void AmbianceManager::HandleDisable() {
  if (_endMatchSystem) {
    _endMatchSystem->OnEndMatchRequestResponseReceived.Remove(Engine::Bind<&AmbianceManager::HandleEndOfMatch>(this));
  }
  MessageRouter::RemoveListener<AmbianceContext>(Engine::Bind<&AmbianceManager::HandleContext>(this));
  MessageRouter::RemoveListener<SetRetraceAmbianceMessage>(Engine::Bind<&AmbianceManager::HandleRetrace>(this));
}
void AmbianceManager::HandleDestruction() {
  AssetHandleHelper::Clear(_normalAsset);
  LutManager::ResetShaders();
}

// ---- Known moods

Engine::Ref<Ambiance> AmbianceManager::Register(const Engine::Ref<AmbianceConfigDataAsset>& configAsset) {
  _ambiances.push_back(Engine::MakeOwned<Ambiance>(configAsset, *this));
  return _ambiances.back().get();
}
void AmbianceManager::RegisterAmbiance(const Engine::Ref<AmbianceConfigDataAsset>& configAsset) {
  Register(configAsset);
}

Engine::Ref<Ambiance> AmbianceManager::Find(const std::string& name) {
  const std::string key = AmbianceConfigDataAsset::KeyOf(name);
  for (size_t i = _ambiances.size(); i-- > 0;) {
    if (AmbianceConfigDataAsset::KeyOf(_ambiances[i]->Id()) == key) return _ambiances[i].get();
  }
  if (const auto config = The<VadovAmbianceStorage>()->TryGetAmbianceConfig(key)) return Register(config);
  return key == RETRACE_STEP ? _lastRetraceableAmbiance : nullptr;
}

// ---- Changing the mood

void AmbianceManager::SetAmbiance(const std::string& ambiance) {
  if (const auto found = Find(ambiance)) ToQueue(*found, Queue::Append, false);
}

void AmbianceManager::HandleContext(const AmbianceContext& message) {
  const auto ambiance = Find(message.Ambiance);
  if (!ambiance) return;
  if (message.Origin == AmbianceContext::EOrigin::BattleEffect) {
    return MakeRetraceable(*ambiance, message.Ambiance == RETRACE_STEP);
  }
  ambiance->Overwrite(message.OverrideTransitionTime);
  ToQueue(*ambiance, Queue::Replace, ambiance->HasRetraceStep());
}

void AmbianceManager::MakeRetraceable(Ambiance& ambiance, bool isRetraced) {
  ambiance.ClearOverwrites();
  _lastRetraceableAmbiance = &ambiance;
  ToQueue(ambiance, Queue::Append, isRetraced);
}

void AmbianceManager::HandleRetrace(const SetRetraceAmbianceMessage&) {
  const auto ambiance = _lastRetraceableAmbiance;
  if (!ambiance || (_lastExecutedStep && _lastExecutedStep->Of->Id() == ambiance->Id())) return;
  MakeRetraceable(*ambiance, true);
}
void AmbianceManager::HandleEndOfMatch() {
  if (const auto normal = Find(NORMAL_AMBIANCE)) MakeRetraceable(*normal, false);
}

// ---- Playing the steps

void AmbianceManager::ToQueue(Ambiance& ambiance, Queue queue, bool isRetraced) {
  if (queue == Queue::Replace && _playing.IsRunning()) {
    _steps.clear();
    StopRoutine(_playing);
  }
  const auto before = _lastEnqueuedStep ? _lastEnqueuedStep->Lut : Engine::Ref<Engine::Texture>();
  for (AmbianceMoment& step : ambiance.GetSteps(isRetraced, before)) _steps.push_back(std::move(step));
  if (!_steps.empty()) _lastEnqueuedStep = _steps.back();
  if (!_playing.IsRunning()) _playing = StartRoutine(Play());
}

Engine::Routine AmbianceManager::Play() {
  while (!_steps.empty()) {
    const AmbianceMoment step = std::move(_steps.front());
    _steps.pop_front();
    Start(step);
    co_await Engine::Seconds(step.Config.TransitionTime);
    co_await Engine::Seconds(Engine::Random::Range(step.Config.DurationTimeMin, step.Config.DurationTimeMax));
  }
}

void AmbianceManager::Start(const AmbianceMoment& step) {
  if (_lastExecutedStep) {
    if (_lastExecutedStep->Of != step.Of) _lastExecutedStep->Of->OnStop();
    _lastExecutedStep->Of->OnStopStep(*_lastExecutedStep);
  }
  _lastExecutedStep = step;
  step.Of->OnStartStep(step);
  const auto luts = LutManager::Instance();
  if (luts && step.Lut) luts->SetLut(step.Lut, step.Config.TransitionTime);
}

}  // namespace Quib
