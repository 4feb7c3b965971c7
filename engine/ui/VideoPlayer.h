#pragma once

#include <string>

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Engine {

// Shows no picture, but keeps the time of a video, regardless of the time scale. Prepared is raised one frame after
// Prepare.
struct VideoPlayer : Component {
  std::string Url, Aspect, RenderMode;
  bool IsLooping = false, PlaysWhenPrepared = false, IsMuted = false;
  float Volume = 1;
  double Time = 0;    // may be changed: playback continues there
  double Length = 0;  // 0 before Prepared, then SimulatedLength
  Ref<Texture> Target;
  static inline double SimulatedLength = 10;  // negative: Failed is raised
  void Prepare();
  void Play();  // also prepares if needed
  void Pause();
  void Stop();  // returns to the start; the next Play prepares again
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
  int32_t _prepareFrame = 0;  // the frame in which Prepare was called
  bool _playsNext = false;
  DESCRIBED(VideoPlayer)
};

}  // namespace Engine
