#pragma once

#include "engine/animation/Curve.h"
#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

struct ClipEvent {
  float Time = 0;
  std::string Function, Text;
  int32_t Integer = 0;
  float Number = 0;
  Ref<struct Clip> Clip;
};
struct ClipCurve {
  std::string Field;
  Engine::Curve Curve;
};
struct Clip : DataAsset {
  float Length = 0;
  bool IsLooping = false;
  std::vector<ClipEvent> Events;
  std::vector<ClipCurve> Curves;
};
struct ClipPlayer : Component {  // plays clips without a controller, in step 6
  std::vector<Ref<Engine::Clip>> Clips;
  Ref<Engine::Clip> Clip;  // the default one; it starts by itself when PlaysAtStart
  bool PlaysAtStart = false;
  bool Play(std::string_view name = "");  // stops the others; a clip of length 0 shows its pose at once
  void Stop();
  bool IsPlaying() const;
  void SetSpeed(std::string_view name, float speed);
};

}  // namespace Engine
