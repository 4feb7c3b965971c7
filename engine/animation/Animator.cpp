#include "engine/animation/Animator.h"

#include <algorithm>
#include <charconv>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Engine {

DESCRIBE(StateBehaviour, DataAsset);
DESCRIBE(Transition, void, To, If, At);
DESCRIBE(AnimatorState, void, Clip, Speed, Next, Behaviours);
DESCRIBE(AnimatorLayer, void, Name, Any, States);
DESCRIBE(AnimatorController, DataAsset, Parameters, Layers, Base, Overrides);
DESCRIBE(Animator, Component, Speed, KeepsStateWhileInactive, OffScreenMode, LayerWeights);
PROPERTIES(Animator, Controller);

bool StateInfo::IsNamed(std::string_view name) const {
  NameId id = std::string(name);
  return id == Name || id == FullPath;
}

// ---- Controllers

void Transition::HandleLoaded() {
  using Test = TransitionCondition::Test;
  static constexpr std::pair<std::string_view, Test> tests[] = {
      {" == ", Test::Equal}, {" != ", Test::Unequal}, {" < ", Test::Less}, {" > ", Test::More}};
  Conditions.clear();
  for (const std::string& text : If) {
    TransitionCondition condition;
    if (text.starts_with('!')) {
      condition = {text.substr(1), Test::HoldsNot, 0};
    } else {
      condition.Parameter = text;
    }
    for (const auto& [sign, test] : tests) {
      size_t place = text.find(sign);
      if (place == std::string::npos) continue;
      condition = {text.substr(0, place), test, 0};
      std::string_view number = std::string_view(text).substr(place + sign.size());
      auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), condition.Value);
      if (error != std::errc() || end != number.data() + number.size())
        throw FormatError(text + " doesn't compare with a number.");
    }
    Conditions.push_back(condition);
  }
}

void AnimatorController::HandleLoaded() {
  const auto isParameter = [this](NameId name) {
    return std::ranges::any_of(Parameters, [name](const auto& parameter) { return NameId(parameter.first) == name; });
  };
  for (AnimatorLayer& layer : Layers) {
    const auto isInvalid = [&](const Transition& transition) {
      const bool isKnown = std::ranges::any_of(layer.States, [&](const auto& state) {
        return transition.To == state.first || transition.To == layer.Name + "." + state.first;
      });
      if (!isKnown) Log::Warning(Path + ": there is no state " + transition.To + " in " + layer.Name);
      return !isKnown;
    };
    const auto check = [&](std::vector<Transition>& transitions) {
      std::erase_if(transitions, isInvalid);
      for (const Transition& transition : transitions) {
        for (size_t i = 0; i < transition.Conditions.size(); ++i) {
          if (isParameter(transition.Conditions[i].Parameter)) continue;
          Log::Warning(Path + ": " + layer.Name + " uses an unknown parameter, " + transition.If[i]);
        }
      }
    };
    check(layer.Any);
    for (auto& [name, state] : layer.States) check(state.Next);
  }
}

std::vector<std::pair<Ref<Clip>, Ref<Clip>>> AnimatorController::Clips() const {
  std::vector<std::pair<Ref<Clip>, Ref<Clip>>> clips;
  const AnimatorController* graph = Base ? Base.Get() : this;
  for (const AnimatorLayer& layer : graph->Layers) {
    for (const auto& [name, state] : layer.States) {
      if (!state.Clip) continue;
      auto replacement = Overrides.find(state.Clip->Name);
      clips.emplace_back(state.Clip, replacement == Overrides.end() ? nullptr : replacement->second);
    }
  }
  return clips;
}

// ---- Parameters

const AnimatorController* Animator::Graph() const {
  const AnimatorController* controller = _controller.Get();
  return controller && controller->Base.WasSet() ? controller->Base.Get() : controller;
}

std::vector<AnimatorParameter> Animator::Parameters() const {
  std::vector<AnimatorParameter> parameters;
  if (!Graph()) return parameters;
  for (const auto& [name, value] : Graph()->Parameters) {
    ParameterKind kind = value.Is<bool>()          ? ParameterKind::Bool
                         : value.Is<std::string>() ? ParameterKind::Trigger
                         : value.Is<double>()      ? ParameterKind::Float
                                                   : ParameterKind::Int;
    parameters.push_back({name, kind, kind == ParameterKind::Trigger ? 0 : float(value.ToNumber())});
  }
  return parameters;
}

void Animator::Set(NameId name, float value) {
  auto known = _values.find(name);
  if (known != _values.end()) known->second.second = value;
}
void Animator::SetBool(NameId name, bool value) { Set(name, value); }
void Animator::SetInt(NameId name, int32_t value) { Set(name, float(value)); }
void Animator::SetFloat(NameId name, float value) { Set(name, value); }
void Animator::SetTrigger(NameId name) { Set(name, 1); }
void Animator::ResetTrigger(NameId name) { Set(name, 0); }

float Animator::Get(NameId name) const {
  auto known = _values.find(name);
  return known == _values.end() ? 0 : known->second.second;
}

// ---- States

void Animator::SetController(Ref<AnimatorController> controller) {
  _controller = std::move(controller);
  _values.clear();
  _behaviours.clear();
  for (const AnimatorParameter& parameter : Parameters()) {
    _values[parameter.Id()] = {parameter.Kind, parameter.Default};
  }
  Restart();
}

// The layers point into the controller, so they must not outlive it.
void Animator::Prepare() {
  if (!Graph()) {
    _layers.clear();
  } else if (_layers.empty()) {
    SetController(_controller);
  }
}

void Animator::Restart() {
  _layers.clear();
  if (!Graph()) return;
  for (const AnimatorLayer& layer : Graph()->Layers) {
    _layers.emplace_back().Data = &layer;
    for (const auto& [name, state] : layer.States) {
      for (const Ref<StateBehaviour>& behaviour : state.Behaviours) {
        bool isKnown = std::ranges::any_of(_behaviours, [&](const auto& pair) { return pair.first == behaviour; });
        if (behaviour && !isKnown) _behaviours.emplace_back(behaviour, CopyAsset(behaviour));
      }
    }
  }
}

int32_t Animator::LayerCount() const { return Graph() ? int32_t(Graph()->Layers.size()) : 0; }

StateInfo Animator::State(int32_t layer) const {
  if (layer < 0 || size_t(layer) >= _layers.size()) return {};
  const Layer& at = _layers[size_t(layer)];
  if (at.Current == SIZE_MAX || !Graph()) return {};
  const auto& [name, state] = at.Data->States.begin()[std::ptrdiff_t(at.Current)];
  StateInfo info{at.Data->Name + "." + name, name};
  info.Length = at.Run && at.Run->Clip ? at.Run->Clip->Length : 0;
  info.NormalizedTime = at.Run ? at.Run->NormalizedTime() : at.Time > 0 ? 1 : 0;
  return info;
}

std::vector<Ref<Clip>> Animator::CurrentClips(int32_t layer) const {
  if (layer < 0 || size_t(layer) >= _layers.size() || !_layers[size_t(layer)].Run) return {};
  return {_layers[size_t(layer)].Run->Clip};
}

size_t Animator::Find(const Layer& layer, NameId state) const {
  size_t index = 0;
  for (const auto& [name, data] : layer.Data->States) {
    if (NameId(name) == state || NameId(layer.Data->Name + "." + name) == state) return index;
    ++index;
  }
  return SIZE_MAX;
}

void Animator::Play(NameId state, int32_t layer, float normalizedTime) {
  Prepare();
  if (layer < 0 || size_t(layer) >= _layers.size()) return;
  size_t found = Find(_layers[size_t(layer)], state);
  if (found == SIZE_MAX) return;
  _layers[size_t(layer)].NextState = found;
  _layers[size_t(layer)].NextStateTime = normalizedTime;
}

template <class F>
void Animator::NotifyBehaviours(size_t layer, F handler) {
  const Layer& at = _layers[layer];
  if (at.Current == SIZE_MAX) return;
  auto listed = at.Data->States.begin()[std::ptrdiff_t(at.Current)].second.Behaviours;
  if (listed.empty()) return;
  StateInfo info = State(int32_t(layer));
  for (const Ref<StateBehaviour>& original : listed) {
    for (size_t i = 0; i < _behaviours.size(); ++i) {
      auto [known, own] = _behaviours[i];
      if (known != original) continue;
      FrameClock::Guard([&] { return TypeName(typeid(*original)) + " failed"; }, [&] { handler(*own, info); });
    }
  }
}

void Animator::Enter(size_t layer, size_t state, float normalizedTime) {
  const AnimatorLayer* data = _layers[layer].Data;
  NotifyBehaviours(layer, [&](StateBehaviour& behaviour, const StateInfo& info) {
    behaviour.HandleStateExit(*this, info, int32_t(layer));
  });
  if (layer >= _layers.size() || _layers[layer].Data != data) return;  // a behaviour has replaced the controller
  Layer& at = _layers[layer];
  at.Current = state;
  at.Time = 0;
  at.Run = nullptr;
  Ref<Clip> clip = data->States.begin()[std::ptrdiff_t(state)].second.Clip;
  if (clip) {
    if (_controller->Base) {
      auto replacement = _controller->Overrides.find(clip->Name);
      if (replacement != _controller->Overrides.end() && replacement->second) clip = replacement->second;
    }
    at.Run = std::make_shared<ClipRun>(clip, Owner());
    at.Run->Time = normalizedTime * clip->Length;
  }
  NotifyBehaviours(layer, [&](StateBehaviour& behaviour, const StateInfo& info) {
    behaviour.HandleStateEnter(*this, info, int32_t(layer));
  });
}

bool Animator::Fits(const Transition& transition, const Layer& layer) const {
  float rounds = layer.Run ? layer.Run->NormalizedTime() : 1;
  if (rounds + 1e-5f < transition.At) return false;
  return std::ranges::all_of(transition.Conditions, [&](const TransitionCondition& condition) {
    float value = Get(condition.Parameter);
    switch (condition.Is) {
      case TransitionCondition::Test::Holds:
        return value != 0;
      case TransitionCondition::Test::HoldsNot:
        return value == 0;
      case TransitionCondition::Test::Equal:
        return value == condition.Value;
      case TransitionCondition::Test::Unequal:
        return value != condition.Value;
      case TransitionCondition::Test::Less:
        return value < condition.Value;
      case TransitionCondition::Test::More:
        return value > condition.Value;
    }
    return false;
  });
}

void Animator::Step(size_t layer, float seconds) {
  const AnimatorLayer* data = _layers[layer].Data;
  if (data->States.empty()) return;
  if (size_t wanted = std::exchange(_layers[layer].NextState, SIZE_MAX); wanted != SIZE_MAX) {
    Enter(layer, wanted, std::exchange(_layers[layer].NextStateTime, 0.0f));
  }
  auto isSame = [&] {  // clip events and behaviours may replace or restart the controller
    return layer < _layers.size() && _layers[layer].Data == data && _layers[layer].Current != SIZE_MAX;
  };
  if (!isSame()) return;
  size_t current = _layers[layer].Current;
  const AnimatorState& state = data->States.begin()[std::ptrdiff_t(current)].second;
  _layers[layer].Time += seconds;
  if (auto run = _layers[layer].Run) run->Advance(seconds * state.Speed);
  if (!isSame() || _layers[layer].Current != current) return;
  NotifyBehaviours(layer, [&](StateBehaviour& behaviour, const StateInfo& info) {
    behaviour.HandleStateUpdate(*this, info, int32_t(layer));
  });
  if (!isSame() || _layers[layer].Current != current || _layers[layer].NextState != SIZE_MAX) return;

  auto usesTrigger = [this](const Transition& transition) {
    return std::ranges::any_of(transition.Conditions, [this](const TransitionCondition& condition) {
      auto known = _values.find(condition.Parameter);
      return known != _values.end() && known->second.first == ParameterKind::Trigger;
    });
  };
  const Transition* taken = nullptr;
  for (const Transition& transition : data->Any) {
    if (taken || !Fits(transition, _layers[layer])) continue;
    // Only a trigger may re-enter the current state: a condition that stays true would restart it in every step.
    const bool isBack = Find(_layers[layer], transition.To) == current;
    if (!isBack || usesTrigger(transition)) taken = &transition;
  }
  for (const Transition& transition : state.Next) {
    if (!taken && Fits(transition, _layers[layer])) taken = &transition;
  }
  if (!taken) return;
  for (const TransitionCondition& condition : taken->Conditions) {
    auto known = _values.find(condition.Parameter);
    if (known != _values.end() && known->second.first == ParameterKind::Trigger) known->second.second = 0;
  }
  size_t next = Find(_layers[layer], taken->To);
  if (next != SIZE_MAX) Enter(layer, next, 0);
}

void Animator::Advance(float seconds) {
  Prepare();
  _hasStepped = true;
  for (size_t layer = 0; layer < _layers.size(); ++layer) Step(layer, seconds * Speed);
}

// ---- The frame

namespace {
std::vector<Animator*> _animators;
const FrameStep _step(FrameStep::When::Animate, [] {
  auto animators = _animators;
  for (Animator* animator : animators) {
    const bool isLeft = std::ranges::count(_animators, animator) > 0;  // an earlier animator may have disabled it
    if (!isLeft || !animator->IsActiveAndEnabled()) continue;
    FrameClock::Guard([&] { return "The animator of " + animator->Owner().Name + " failed"; },
                      [&] { animator->Advance(Time::Delta()); });
  }
});
}  // namespace

void Animator::HandleEnable() {
  _animators.push_back(this);
  Prepare();
}

void Animator::HandleDisable() {
  std::erase(_animators, this);
  if (Owner().IsActiveInScene() || KeepsStateWhileInactive) return;
  for (auto& [name, value] : _values) {
    if (value.first == ParameterKind::Trigger) value.second = 0;
  }
  Restart();
}

}  // namespace Engine
