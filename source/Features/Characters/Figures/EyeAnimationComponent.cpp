#include "source/Features/Characters/Figures/EyeAnimationComponent.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(EyeAnimationComponent, Engine::Component);

struct EyeParameter {
  Engine::NameId Name;
  std::optional<EyeAnimationCurve> EyeAnimationCurveData::* Curve;
};
static const EyeParameter _parameters[] = {
    {"_RightEyeScale", &EyeAnimationCurveData::RightEyeScale},
    {"_RightEyeOffsetX", &EyeAnimationCurveData::RightEyeOffsetX},
    {"_RightEyeOffsetY", &EyeAnimationCurveData::RightEyeOffsetY},
    {"_RightEyeLid", &EyeAnimationCurveData::RightEyeLid},
    {"_LeftEyeScale", &EyeAnimationCurveData::LeftEyeScale},
    {"_LeftEyeOffsetX", &EyeAnimationCurveData::LeftEyeOffsetX},
    {"_LeftEyeOffsetY", &EyeAnimationCurveData::LeftEyeOffsetY},
    {"_LeftEyeLid", &EyeAnimationCurveData::LeftEyeLid},
};

static bool Mentions(const std::string& name, std::string_view word) {
  return Engine::ToLower(name).find(word) != std::string::npos;
}
static bool HasEyes(const Engine::Renderer& renderer) {
  return std::ranges::any_of(renderer.SharedMaterials,
                             [](const auto& material) { return material && Mentions(material->Name, "eye"); });
}

void EyeAnimationComponent::HandleSceneStart() {
  _animator = Owner().Find<Engine::Animator>();
  for (Engine::Renderer* renderer : Owner().FindAllBelow<Engine::Renderer>(true)) {
    if (Mentions(renderer->Owner().Name, "head") && HasEyes(*renderer)) _heads.push_back(renderer);
  }
}

void EyeAnimationComponent::SetCustomAnimationData(const std::vector<ClipEyePair>& pairs) {
  _clipEyePairs.clear();
  for (const ClipEyePair& pair : pairs) {
    const bool isKnown = std::ranges::find(_clipEyePairs, pair.Clip, &ClipEyePair::Clip) != _clipEyePairs.end();
    if (!isKnown) _clipEyePairs.push_back(pair);
  }
}

void EyeAnimationComponent::HandleFrame() {
  if (!_animator || !_animator->Controller()) return;
  ChooseCurves();
  if (!_current.Clip || !_current.EyeCurves) return;
  const float rounds = _animator->State().NormalizedTime;
  const float past = std::floor(rounds);
  if (past < 1 || _current.Clip->IsLooping) Apply((rounds - past) * _current.Clip->Length);
}

void EyeAnimationComponent::ChooseCurves() {
  const auto clips = _animator->CurrentClips();
  if (clips.empty() || clips[0] == _current.Clip) return;
  const auto pair = std::ranges::find(_clipEyePairs, clips[0], &ClipEyePair::Clip);
  if (pair != _clipEyePairs.end()) _current = *pair;
}

void EyeAnimationComponent::Apply(float time) {
  for (size_t i = 0; i < _values.size(); ++i) {
    const auto& curve = *_current.EyeCurves.*_parameters[i].Curve;
    if (curve) _values[i] = curve->Evaluate(time);
  }
  for (const auto& head : _heads) {
    if (!head || !head->Owner().IsActiveInScene()) continue;
    for (size_t i = 0; i < _values.size(); ++i) head->Overrides.Set(_parameters[i].Name, _values[i]);
  }
}

}  // namespace Quib
