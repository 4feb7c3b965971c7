#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Clip.h"

namespace Engine {

struct Animator;
ENUM(ParameterKind, Float, Int, Bool, Trigger);

struct AnimatorParameter {
  std::string Name;
  ParameterKind Kind;
  float Default = 0;
  NameId Id() const { return Name; }
};
struct StateInfo {
  NameId FullPath, Name;  // FullPath: "Layer.State"
  float NormalizedTime = 0, Length = 0;
  bool IsNamed(std::string_view name) const;  // matches the full path or the name
};
struct StateBehaviour : DataAsset {
  virtual void HandleStateEnter(Animator&, const StateInfo&, int32_t) {}
  virtual void HandleStateUpdate(Animator&, const StateInfo&, int32_t) {}
  virtual void HandleStateExit(Animator&, const StateInfo&, int32_t) {}
  DESCRIBED(StateBehaviour)
};

// "Show", "!busy", "state == 2", "speed > 0.5".
struct TransitionCondition {
  enum class Test : uint8_t { Holds, HoldsNot, Equal, Unequal, Less, More };
  NameId Parameter;
  Test Is = Test::Holds;
  float Value = 0;
};
struct Transition {
  std::string To;
  std::vector<std::string> If;  // all must hold
  float At = 0;                 // earliest time, in loops of the clip
  std::vector<TransitionCondition> Conditions;
  void HandleLoaded();
  RECORD(Transition)
};
struct AnimatorState {
  Ref<Engine::Clip> Clip;
  float Speed = 1;
  std::vector<Transition> Next;
  std::vector<Ref<StateBehaviour>> Behaviours;
  RECORD(AnimatorState)
};
struct AnimatorLayer {
  std::string Name;
  std::vector<Transition> Any;                    // possible from every state
  OrderedMap<std::string, AnimatorState> States;  // the first is the start state
  RECORD(AnimatorLayer)
};

struct AnimatorController : DataAsset {
  OrderedMap<std::string, Engine::Any> Parameters;  // 0 an Int, 0.5 a Float, false a Bool, "trigger"
  std::vector<AnimatorLayer> Layers;
  Ref<AnimatorController> Base;  // if set, this controller overrides it: same states, clips replaced by name
  std::map<std::string, Ref<Clip>> Overrides;
  std::vector<std::pair<Ref<Clip>, Ref<Clip>>> Clips() const;  // (base clip, replacement or none)
  void HandleLoaded();                                         // leaves out transitions to states that don't exist
  DESCRIBED(AnimatorController)
};

// Runs a controller's states, one step per frame and layer. A step advances the time (scaled), writes the clip's curves
// and fires the clip events that were passed. Then it takes the first matching transition, those of "Any" first, in the
// listed order, but at most one: its triggers are reset, then exit and enter are reported. Entering the start state is
// reported, too. Deactivation keeps numbers and bools but resets triggers; the next activation begins in the start
// state.
struct Animator : Component {
  float Speed = 1;
  bool KeepsStateWhileInactive = false;
  std::string OffScreenMode = "Always";  // without effect: an animator always runs
  Ref<AnimatorController> Controller() const { return _controller; }
  void SetController(Ref<AnimatorController> controller);  // restarts from the start state
  // Unknown names are ignored. SetBool also sets a trigger, and SetTrigger a bool.
  void SetBool(NameId name, bool value);
  void SetInt(NameId name, int32_t value);
  void SetFloat(NameId name, float value);
  void SetTrigger(NameId name);
  void ResetTrigger(NameId name);
  float Get(NameId name) const;  // 0 if unknown
  std::vector<AnimatorParameter> Parameters() const;
  bool IsInitialized() const { return _hasStepped; }  // true after its first step
  int32_t LayerCount() const;
  StateInfo State(int32_t layer = 0) const;
  std::vector<Ref<Clip>> CurrentClips(int32_t layer = 0) const;
  void Play(NameId state, int32_t layer = 0, float normalizedTime = 0);  // entered at the next step
  void Advance(float seconds);  // runs one step immediately, even for 0 seconds
  template <class T>
  Ref<T> Behaviour() const {  // one set per animator
    for (const auto& [original, own] : _behaviours) {
      if (auto* found = dynamic_cast<T*>(own.Get())) return found;
    }
    return {};
  }
  std::vector<float> LayerWeights;  // without effect: each layer writes its clips in full

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  struct Layer {
    const AnimatorLayer* Data = nullptr;
    size_t Current = SIZE_MAX;  // SIZE_MAX: no state entered yet
    size_t NextState = 0;       // entered in the next step; SIZE_MAX: none
    float NextStateTime = 0;
    std::shared_ptr<ClipRun> Run;
    float Time = 0;  // used for a state without a clip
  };
  const AnimatorController* Graph() const;  // the controller, for an override its base; null if its bundle was closed
  void Prepare();
  void Restart();
  void Step(size_t layer, float seconds);
  void Enter(size_t layer, size_t state, float normalizedTime);
  bool Fits(const Transition& transition, const Layer& layer) const;
  void Set(NameId name, float value);
  template <class F>
  void NotifyBehaviours(size_t layer, F handler);
  size_t Find(const Layer& layer, NameId state) const;

  Ref<AnimatorController> _controller;
  std::map<NameId, std::pair<ParameterKind, float>> _values;
  std::vector<Layer> _layers;
  std::vector<std::pair<Ref<StateBehaviour>, Ref<StateBehaviour>>> _behaviours;  // shared original, own copy
  bool _hasStepped = false;
  DESCRIBED(Animator)
};

}  // namespace Engine
