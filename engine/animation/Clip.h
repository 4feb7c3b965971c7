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

// Calls the operation `Function` on every component of the playing object; the type of its parameter chooses Text,
// Integer, Number or the whole event. Fires once when its time is passed, each round of a loop anew.
struct ClipEvent {
  float Time = 0;
  std::string Function, Text;
  int32_t Integer = 0;
  float Number = 0;
  Ref<Engine::Clip> Clip;
  RECORD(ClipEvent)
};
// `Component.Field` or `Child/Path:Component.Field`, with `.X`, `.A` for one part; `at`, `turn`, `scale` and `active`
// of the object, too.
struct ClipCurve {
  std::string Field;
  Engine::Curve Curve;
  RECORD(ClipCurve)

  bool IsReported = false;  // the log has a line on an object without that field
};
struct Clip : DataAsset {
  float Length = 0;
  bool IsLooping = false;
  std::vector<ClipEvent> Events;
  std::vector<ClipCurve> Curves;
  DESCRIBED(Clip)
};

// A clip that runs on an object.
struct ClipRun {
  ClipRun() = default;
  ClipRun(Ref<Engine::Clip> clip, SceneObject& target);
  void Advance(float seconds);   // writes the curves, then fires the events passed
  void Write() const;            // the pose of now
  float NormalizedTime() const;  // in rounds of the clip; one without length is over at once
  bool IsOver() const { return !Clip || (!Clip->IsLooping && Time >= Clip->Length); }

  Ref<Engine::Clip> Clip;
  float Time = 0;
  bool HasBegun = false;  // the events at its first moment have fired

 private:
  struct Target {
    const Engine::Curve* Curve;
    Ref<Object> Owner;        // a component, or the scene object itself
    const Field* Into;        // null: a place or the activity of the object
    std::string_view Member;  // "at", …
    int Part;                 // of a vector or colour; -1: the whole
  };
  void Fire(float after, float until);
  Ref<SceneObject> _object;
  std::vector<Target> _targets;
};

// Plays clips without a controller.
struct ClipPlayer : Component {
  std::vector<Ref<Engine::Clip>> Clips;
  Ref<Engine::Clip> Clip;  // the default one; it starts by itself when PlaysAtStart
  bool PlaysAtStart = false;
  bool Play(std::string_view name = "");  // stops the others; a clip of length 0 shows its pose at once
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
