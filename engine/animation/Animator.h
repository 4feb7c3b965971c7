#pragma once

#include "engine/animation/Clip.h"

namespace Engine {

ENUM(ParameterKind, Float, Int, Bool, Trigger);
struct AnimatorParameter {
  std::string Name;
  ParameterKind Kind;
  float Default = 0;
  NameId Id() const;
};
struct StateInfo {
  NameId FullPath, Name;
  float NormalizedTime = 0, Length = 0;
  bool IsNamed(std::string_view name) const;
};  // FullPath: "Layer.State"; IsNamed takes both
struct StateBehaviour : DataAsset {
  virtual void HandleStateEnter(struct Animator&, const StateInfo&, int32_t) {}
  virtual void HandleStateUpdate(Animator&, const StateInfo&, int32_t) {}
  virtual void HandleStateExit(Animator&, const StateInfo&, int32_t) {}
};
struct AnimatorController : DataAsset {  // data: section 4
  Ref<AnimatorController> Base;          // set: an override of it: clips replaced by name
  std::map<std::string, Ref<Clip>> Overrides;
  std::vector<std::pair<Ref<Clip>, Ref<Clip>>> Clips() const;  // (base clip, replacement or none)
};
struct Animator : Component {
  float Speed = 1;
  bool KeepsStateWhileInactive = false;
  std::string OffScreenMode = "Always";  // value
  Ref<AnimatorController> Controller() const;
  void SetController(Ref<AnimatorController> controller);  // starts anew
  void SetBool(NameId name,
               bool value);  // unknown names: nothing; a trigger may be set as bool and the other way round
  void SetInt(NameId name, int32_t value);
  void SetFloat(NameId name, float value);
  void SetTrigger(NameId name);
  void ResetTrigger(NameId name);
  float Get(NameId name) const;  // unknown: 0
  std::vector<AnimatorParameter> Parameters() const;
  bool IsInitialized() const;  // from its first step on
  int32_t LayerCount() const;
  StateInfo State(int32_t layer = 0) const;
  std::vector<Ref<Clip>> CurrentClips(int32_t layer = 0) const;
  void Play(NameId state, int32_t layer = 0, float normalizedTime = 0);  // entered at the next step
  void Advance(float seconds);                                           // one step now, 0 too
  template <class T>
  Ref<T> Behaviour() const;         // one set per animator
  std::vector<float> LayerWeights;  // value
};

}  // namespace Engine
