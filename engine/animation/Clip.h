#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

struct Clip;

// Calls the operation `Function` on every component of the animated object; its parameter type selects Text, Integer,
// Number or the whole event. Fires once per loop, when its time is passed.
struct ClipEvent {
  float Time = 0;
  std::string Function, Text;
  int32_t Integer = 0;
  float Number = 0;
  Ref<Engine::Clip> Clip;
  RECORD(ClipEvent)
};
// Animates `Component.Field` or `Child/Path:Component.Field`, with `.X` or `.A` for one component of a vector or
// colour; also the object's `at`, `turn`, `scale` and `active`.
struct ClipCurve {
  std::string Field;
  Engine::Curve Curve;
  RECORD(ClipCurve)

  bool IsReported = false;  // true after an object without that field has been logged
};
struct Clip : DataAsset {
  float Length = 0;
  bool IsLooping = false;
  std::vector<ClipEvent> Events;
  std::vector<ClipCurve> Curves;
  DESCRIBED(Clip)
};

// One clip playing on one object.
struct ClipRun {
  ClipRun() = default;
  ClipRun(Ref<Engine::Clip> clip, SceneObject& target);
  void Advance(float seconds);   // writes the curves, then fires the events passed
  void Write() const;            // writes the values at the current time
  float NormalizedTime() const;  // 1 after one loop; a clip of length 0 is over at once
  bool IsOver() const { return !Clip || (!Clip->IsLooping && Time >= Clip->Length); }

  Ref<Engine::Clip> Clip;
  float Time = 0;
  bool HasBegun = false;  // the events at time 0 have fired

 private:
  struct Target {
    const Engine::Curve* Curve;
    Ref<Object> Owner;        // a component, or the scene object itself
    const Field* Into;        // null for the object's own `at`, `active` etc.
    std::string_view Member;  // "at", …
    int Part;                 // component of a vector or colour; -1: the whole value, such as a number or `scale`
  };
  void Fire(float after, float until);
  Ref<SceneObject> _object;
  std::vector<Target> _targets;
};

// Plays clips without a controller.
struct ClipPlayer : Component {
  std::vector<Ref<Engine::Clip>> Clips;
  Ref<Engine::Clip> Clip;  // the default clip; starts automatically if PlaysAtStart
  bool PlaysAtStart = false;
  bool Play(std::string_view name = "");  // stops the other clips; a clip of length 0 applies its values at once
  void Stop();
  bool IsPlaying() const { return _run != nullptr; }
  void SetSpeed(std::string_view name, float speed);
  void Step(float seconds);
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  std::shared_ptr<ClipRun> _run;
  std::vector<std::pair<std::string, float>> _speeds;
  DESCRIBED(ClipPlayer)
};

}  // namespace Engine
