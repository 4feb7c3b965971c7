#pragma once

#include <optional>
#include <unordered_map>

#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

namespace Quib {

class Ambiance;

// One step of a mood, ready to play.
struct AmbianceMoment {
  AmbianceStep Config;
  Engine::Ref<Engine::Texture> Lut;  // null: the colours stay
  Engine::Ref<Ambiance> Of;
};

// A mood of the scene, with its effects.
class Ambiance : public Engine::Object {
 public:
  using Steps = std::vector<AmbianceMoment>;

  Ambiance(Engine::Ref<AmbianceConfigDataAsset> config, Engine::Component& manager);
  const std::string& Id() const { return _config->Id; }
  bool HasRetraceStep() const { return !_config->retraceStep.LutId.empty(); }

  // Until ClearOverwrites, the mood fades in within the given time. If the mood has only one LUT and no retrace step,
  // that LUT also replaces its steps.
  void Overwrite(float transitionTime);
  void ClearOverwrites();
  // `before` are the colours that a step with the LutId "beforeconfig" restores.
  Steps GetSteps(bool isRetraced, const Engine::Ref<Engine::Texture>& before);

  void OnStartStep(const AmbianceMoment& step);
  void OnStopStep(const AmbianceMoment& step);
  void OnStop();

 private:
  struct Effect {
    Engine::Ref<Engine::SceneObject> Object;
    int32_t Changes = 0;  // lets a delayed start detect that the effect was switched since
    void Set(bool isActive);
  };
  AmbianceMoment Ready(const AmbianceStep& step, const Engine::Ref<Engine::Texture>& before);

  Engine::Ref<AmbianceConfigDataAsset> _config;
  Engine::Ref<Engine::Component> _manager;
  std::unordered_map<Engine::Ref<Engine::SceneObject>, Effect> _effects;  // by template
  std::optional<float> _overwrittenTransitionTime;
  Steps _overwrittenSteps;
};

}  // namespace Quib
