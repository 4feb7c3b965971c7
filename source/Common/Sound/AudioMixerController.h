#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/Audio.h"
#include "engine/core/Routine.h"

namespace Quib {

// Each controls the mixer's parameter of the same name.
ENUM(EAudioMixerParameter, MusicVolume = 0, SfxVolume = 1, AmbiencesVolume = 2, ObjectsAmbiencesVolume = 3,
     MusicMasterVolume = 4, SfxMasterVolume = 5, StingersVolume = 6, VoiceOversVolume = 7);

// One parameter of the mixer. All levels are decibels, as the mixer takes them.
class AudioMixerChannel : public Engine::Object {
 public:
  explicit AudioMixerChannel(EAudioMixerParameter parameter) : ParameterId(Engine::EnumName(parameter)) {}

  const std::string ParameterId;
  bool Enabled = true;  // the player's switch
  bool Muted = false;   // temporarily, as during an advert
  float Value = 0;      // the requested level, even if the channel is off or muted

  // With `force`, ends a fade and ignores muting.
  void UpdateValue(Engine::AudioMixer& mixer, bool force);
  void FadeToValue(float toValue, float fadeTime, Engine::AudioMixer& mixer);

 private:
  Engine::Routine Fade(float toValue, float fadeTime, Engine::Ref<Engine::AudioMixer> mixer);
  void StopFade();
  Engine::RoutineHandle _fade;
};

// The levels of the game's one mixer.
class AudioMixerController : public Engine::Component {
 public:
  static constexpr float MIN_PARAMETER_VALUE = -80;
  static constexpr float NORMAL_PARAMETER_VALUE = 0;
  static constexpr std::array MUSIC_CONFIG_PARAMETERS = {EAudioMixerParameter::MusicMasterVolume,
                                                         EAudioMixerParameter::MusicVolume};
  static constexpr std::array SFX_CONFIG_PARAMETERS = {
      EAudioMixerParameter::SfxMasterVolume, EAudioMixerParameter::SfxVolume,
      EAudioMixerParameter::AmbiencesVolume, EAudioMixerParameter::ObjectsAmbiencesVolume,
      EAudioMixerParameter::StingersVolume,  EAudioMixerParameter::VoiceOversVolume};

  static Engine::Ref<AudioMixerController> Instance();  // the first controller that exists

  Engine::Ref<Engine::AudioMixer> MainAudioMixer;

  void FadeParameterToValue(EAudioMixerParameter parameter, float toValue, float fadeTime);
  void SetParameterValue(EAudioMixerParameter parameter, float toValue, bool force);
  void Mute();
  void UnMute();
  void SetMusicEnabled(bool isEnabled);  // on: at the normal level, whatever it was before
  void SetSfxEnabled(bool isEnabled);    // on: at the levels that the game has set
  void ChangeToSnapshot(const std::string& snapshotName);
  void ChangeToDefaultSnapshot();
  void UpdateChannels();
  const std::vector<std::unique_ptr<AudioMixerChannel>>& GetChannels() const { return _channels; }

  void HandleCreation() override;

 private:
  AudioMixerChannel& Channel(EAudioMixerParameter parameter) { return *_channels.at(size_t(parameter)); }
  void SetMuted(bool isMuted);

  std::string _defaultSnapshotName = "Default";
  std::vector<std::unique_ptr<AudioMixerChannel>> _channels;  // by parameter
  DESCRIBED(AudioMixerController)
};

}  // namespace Quib
