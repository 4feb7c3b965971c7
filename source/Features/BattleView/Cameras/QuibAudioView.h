#pragma once

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Quib {

struct IAudioPlayerFacade;

// The sounds of a battle: The<QuibAudioView>().
class QuibAudioView : public Engine::Object {
 public:
  void Play3DAudio(const std::string& audioId, Engine::Vector3 position, bool repeat) const;
  void Play2DAudio(const std::string& audioId, bool repeat) const;
  void Stop(const std::string& audioId) const;
  void StopAll() const;

 private:
  static Engine::Ref<IAudioPlayerFacade> Player();  // null: there is no sound
};

}  // namespace Quib
