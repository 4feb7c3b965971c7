#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Engine {

// simulated: Prepared comes one frame after Prepare, then it runs in real time
struct VideoPlayer : Component {
  std::string Url, Aspect, RenderMode;
  bool IsLooping = false, PlaysWhenPrepared = false, IsMuted = false;
  float Volume = 1;
  double Time = 0, Length = 0;  // 0 before Prepared, then SimulatedLength
  Ref<Texture> Target;
  static inline double SimulatedLength = 10;  // below 0: Failed
  void Prepare(), Play(), Pause(), Stop();
  bool IsPlaying() const;
  Event<> Prepared, Started, EndReached;  // EndReached each round of a loop
  Event<const std::string&> Failed;
};

}  // namespace Engine
