#include "source/Features/BattleView/Ambiance/Ambiance.h"

#include "engine/scene/Component.h"

namespace Quib {

static std::string KeyOf(const std::string& id) { return AmbianceConfigDataAsset::KeyOf(id); }

Ambiance::Ambiance(Engine::Ref<AmbianceConfigDataAsset> config, Engine::Component& manager)
    : _config(std::move(config)), _manager(&manager) {}

// ---- Its steps

AmbianceMoment Ambiance::Ready(const AmbianceStep& step, const Engine::Ref<Engine::Texture>& before) {
  const std::string id = KeyOf(step.LutId);
  if (id == "beforeconfig" && before) return {step, before, this};
  const auto& luts = _config->LutInfoList;
  const auto lut = std::ranges::find(luts, id, [](const LutInfo& info) { return KeyOf(info.Id); });
  return {step, lut == luts.end() ? nullptr : lut->Texture, this};
}

Ambiance::Steps Ambiance::GetSteps(bool isRetraced, const Engine::Ref<Engine::Texture>& before) {
  if (!_overwrittenSteps.empty()) return _overwrittenSteps;
  Steps steps;
  if (isRetraced && HasRetraceStep()) {
    steps.push_back(Ready(_config->retraceStep, before));
  } else {
    for (const AmbianceStep& step : _config->AmbienceSteps) steps.push_back(Ready(step, before));
  }
  if (!steps.empty() && _overwrittenTransitionTime) steps[0].Config.TransitionTime = *_overwrittenTransitionTime;
  return steps;
}

void Ambiance::Overwrite(float transitionTime) {
  ClearOverwrites();
  _overwrittenTransitionTime = transitionTime;
  if (HasRetraceStep() || _config->LutInfoList.size() != 1) return;
  AmbianceStep step;
  step.LutId = KeyOf(Id());
  step.TransitionTime = transitionTime;
  _overwrittenSteps = {{step, _config->LutInfoList[0].Texture, this}};
}
void Ambiance::ClearOverwrites() {
  _overwrittenSteps.clear();
  _overwrittenTransitionTime.reset();
}

// ---- Its effects

void Ambiance::Effect::Set(bool isActive) {
  ++Changes;
  if (Object) Object->SetActive(isActive);
}

void Ambiance::OnStartStep(const AmbianceMoment& step) {
  const auto& original = step.Config.FXTemplate;
  if (!original) return;
  Effect& effect = _effects[original];
  if (!effect.Object) {
    effect.Object = &Engine::Copy(original, &_manager->Owner());
    effect.Set(false);
  }
  if (step.Config.WaitingTime <= 0) return effect.Set(true);
  _manager->CallLater(step.Config.WaitingTime, Engine::Bind(this, [&effect, changes = effect.Changes] {
                        if (effect.Changes == changes) effect.Set(true);
                      }));
}
void Ambiance::OnStopStep(const AmbianceMoment& step) {
  if (!step.Config.DisableFXOnEndStep) return;
  const auto effect = _effects.find(step.Config.FXTemplate);
  if (effect != _effects.end()) effect->second.Set(false);
}
void Ambiance::OnStop() {
  for (auto& [original, effect] : _effects) effect.Set(false);
}

}  // namespace Quib
