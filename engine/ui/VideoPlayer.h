#pragma once

#include <string>

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Engine {

// No pictures here, but their clock: Prepared comes one frame after Prepare, then it runs in real time.
struct VideoPlayer : Component {
  std::string Url, Aspect, RenderMode;
  bool IsLooping = false, PlaysWhenPrepared = false, IsMuted = false;
  float Volume = 1;
  double Time = 0;    // may be written: it goes on from there
  double Length = 0;  // 0 before Prepared, then SimulatedLength
  Ref<Texture> Target;
  static inline double SimulatedLength = 10;  // below 0: Failed
  void Prepare();
  void Play();  // prepares first when that was not done
  void Pause();
  void Stop();  // back to the start, to be prepared anew
  bool IsPlaying() const { return _state == State::Playing; }
  Event<> Prepared, Started, EndReached;  // EndReached each round of a loop
  Event<const std::string&> Failed;

  void HandleEnable() override;
  void HandleDisable() override;
  void Step(double seconds);

 private:
  enum class State : uint8_t { Idle, Preparing, Ready, Playing };
  void Finish();
  void Run();

  State _state = State::Idle;
  int32_t _askedIn = 0;  // the frame of Prepare
  bool _playsNext = false;
  DESCRIBED(VideoPlayer)
};

}  // namespace Engine
