#include "framework/Sound/DoctorAudio.h"

#include <map>

#include "engine/core/Frame.h"
#include "framework/Messaging/DebugMessenger.h"
#include "framework/Sound/SoundGroup.h"

namespace Morvent {

bool DoctorAudio::LogFailures = true;

static std::map<std::string, Engine::Ref<SoundGroup>> _soundGroups;
static bool _disablePlayback = false;
static const Engine::ApplicationPart _part(
    Engine::ApplicationPart::Phase::Scenes,
    [](const Engine::ApplicationSettings&) {
      DoctorAudio::LogFailures = true;
      _soundGroups.clear();
      _disablePlayback = false;
    },
    nullptr);

// Returns nothing for a group that is destroyed or being destroyed, even if it is still registered.
static Engine::Ref<SoundGroup> FindGroup(const std::string& name) {
  auto known = _soundGroups.find(name);
  return known != _soundGroups.end() && known->second ? known->second : nullptr;
}

// ---- Playing

template <class... Place>
PlayingSound DoctorAudio::Play(const char* form, const std::string& soundId, const SoundOptions& options,
                               const Place&... place) {
  if (_disablePlayback) {
    if (LogFailures) DebugMessenger::LogWarning("Currently, audio playback is disabled");
    return {};
  }
  if (Engine::Ref<SoundGroup> group = FindGroup(soundId)) return PlayingSound(group->Play(options, place...));
  if (LogFailures) {
    DebugMessenger::LogPlainWarningFormat("[{1}] No sound group registered with the name '{0}'", {soundId, form});
  }
  return {};
}

PlayingSound DoctorAudio::Play2D(const std::string& soundId, const SoundOptions& options) {
  return Play("Play2D", soundId, options);
}
PlayingSound DoctorAudio::Play3D(const std::string& soundId, Engine::Vector3 position, const SoundOptions& options) {
  return Play("Play3D", soundId, options, position);
}
PlayingSound DoctorAudio::Play3D(const std::string& soundId, Engine::Ref<Engine::SceneObject> follow,
                                 const SoundOptions& options) {
  return Play("Play3D", soundId, options, follow);
}

void DoctorAudio::Stop(const std::string& soundId) {
  if (auto group = FindGroup(soundId)) group->Stop();
}

void DoctorAudio::FadingStop(const std::string& soundId, float fadeDuration) {
  if (auto group = FindGroup(soundId)) group->FadingStop(fadeDuration);
}

void DoctorAudio::StopAllSounds() {
  const auto groups = _soundGroups;  // copied, since the end of a sound may add or remove groups
  for (const auto& [name, group] : groups) {
    if (group) group->Stop();
  }
}

void DoctorAudio::TogglePlayback(bool toggle) {
  _disablePlayback = !toggle;
  if (LogFailures) DebugMessenger::Log(std::string("Turning Audio Playback ") + (toggle ? "ON" : "OFF"));
}

// ---- Groups

bool DoctorAudio::HasRegisteredSoundGroup(const std::string& soundGroupName) { return bool(FindGroup(soundGroupName)); }

bool DoctorAudio::RegisterSoundGroup(SoundGroup& soundGroup) {
  const std::string& name = soundGroup.Owner().Name;
  Engine::Ref<SoundGroup>& registered = _soundGroups[name];
  if (!registered) {
    // When scenes change, the new scene registers its groups before the old one removes its own.
    if (registered.WasSet() && !registered.GetLife()->IsGone()) registered->HandleNameTaken();
    registered = soundGroup;
    return true;
  }
  if (LogFailures) {
    DebugMessenger::LogWarningFormat(registered.Get(),
                                     "[DoctorAudio::RegisterSoundGroup] Sound group '{0}' already registered by {1}",
                                     name, registered->Owner().Name + " (" + registered->GetType().FullName() + ")");
  }
  return false;
}

void DoctorAudio::UnregisterSoundGroup(SoundGroup& soundGroup) {
  const std::string& name = soundGroup.Owner().Name;
  auto registered = _soundGroups.find(name);
  if (registered != _soundGroups.end() && registered->second == Engine::Ref<SoundGroup>(soundGroup)) {
    _soundGroups.erase(registered);
    return;
  }
  if (!LogFailures) return;
  DebugMessenger::LogWarningFormat(
      &soundGroup,
      registered != _soundGroups.end()
          ? "[DoctorAudio::UnregisterSoundGroup] Sound group was not pre-registered with name '{0}'!"
          : "[DoctorAudio::UnregisterSoundGroup] No sound group registered with the name '{0}'!",
      name);
}

}  // namespace Morvent
