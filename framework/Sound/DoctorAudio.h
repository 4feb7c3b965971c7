#pragma once

#include <string>

#include "framework/Sound/PlayingSound.h"

namespace Morvent {

class SoundGroup;

// Plays short sounds by name: DoctorAudio::Play2D("click"), Play2D("rain", {.Repeat = true, .Delay = 1}).
class DoctorAudio {
 public:
  DoctorAudio() = delete;
  static bool LogFailures;  // false: the sound system logs nothing

  // Returns an empty handle if playback is off, if no group has that name, or if the group doesn't play the sound now,
  // for example during its cooldown.
  static PlayingSound Play2D(const std::string& soundId, const SoundOptions& options = {});
  static PlayingSound Play3D(const std::string& soundId, Engine::Vector3 position, const SoundOptions& options = {});
  static PlayingSound Play3D(const std::string& soundId, Engine::Ref<Engine::SceneObject> follow,
                             const SoundOptions& options = {});
  // Stopping works while playback is off, too.
  static void Stop(const std::string& soundId);
  static void FadingStop(const std::string& soundId, float fadeDuration);
  static void StopAllSounds();
  static void TogglePlayback(bool toggle);  // sounds that are already playing continue

  static bool HasRegisteredSoundGroup(const std::string& soundGroupName);
  static bool RegisterSoundGroup(SoundGroup& soundGroup);  // false if another group has the same name
  static void UnregisterSoundGroup(SoundGroup& soundGroup);

 private:
  template <class... Place>
  static PlayingSound Play(const char* form, const std::string& soundId, const SoundOptions& options,
                           const Place&... place);
};

}  // namespace Morvent
