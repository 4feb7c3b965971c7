#include "source/Common/Sound/AudioMixerController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

using Morvent::EventProxy;

DESCRIBE(AudioMixerController, Engine::Component, MainAudioMixer, _defaultSnapshotName);

// ---- One channel

void AudioMixerChannel::UpdateValue(Engine::AudioMixer& mixer, bool force) {
  if (force) StopFade();
  const bool isAudible = Enabled && (force || !Muted);
  mixer.Decibels[ParameterId] = isAudible ? Value : AudioMixerController::MIN_PARAMETER_VALUE;
}

void AudioMixerChannel::FadeToValue(float toValue, float fadeTime, Engine::AudioMixer& mixer) {
  StopFade();
  if (fadeTime == 0) {
    Value = toValue;
    UpdateValue(mixer, false);
  } else if (EventProxy::InstanceExists()) {
    _fade = EventProxy::StartCoroutine(Fade(toValue, fadeTime, mixer));
  }
}

Engine::Routine AudioMixerChannel::Fade(float toValue, float fadeTime, Engine::Ref<Engine::AudioMixer> mixer) {
  const float fromValue = Value;
  for (float time = 0; time < fadeTime;) {
    time += Engine::Time::Delta();
    Value = std::lerp(fromValue, toValue, std::min(time / fadeTime, 1.0f));
    UpdateValue(*mixer, false);
    co_await Engine::NextFrame();
  }
}

void AudioMixerChannel::StopFade() { EventProxy::StopCoroutine(std::exchange(_fade, {})); }

// ---- All

static Engine::Ref<AudioMixerController> _instance;

Engine::Ref<AudioMixerController> AudioMixerController::Instance() { return _instance; }

void AudioMixerController::HandleCreation() {
  if (_instance) {
    if (_instance != Engine::Ref<AudioMixerController>(this)) Engine::Destroy(Owner());
    return;
  }
  _instance = this;
  Engine::KeepAcrossScenes(Owner());  // the switches and fades of every scene use it
  Engine::AudioMixer::Main = MainAudioMixer;
  for (EAudioMixerParameter parameter : Engine::EnumValues<EAudioMixerParameter>()) {
    _channels.push_back(std::make_unique<AudioMixerChannel>(parameter));
  }
}

void AudioMixerController::FadeParameterToValue(EAudioMixerParameter parameter, float toValue, float fadeTime) {
  Channel(parameter).FadeToValue(toValue, fadeTime, *MainAudioMixer);
}

void AudioMixerController::SetParameterValue(EAudioMixerParameter parameter, float toValue, bool force) {
  Channel(parameter).Value = toValue;
  Channel(parameter).UpdateValue(*MainAudioMixer, force);
}

void AudioMixerController::UpdateChannels() {
  for (const auto& channel : _channels) channel->UpdateValue(*MainAudioMixer, false);
}

void AudioMixerController::SetMuted(bool isMuted) {
  for (const auto& channel : _channels) channel->Muted = isMuted;
  UpdateChannels();
}
void AudioMixerController::Mute() { SetMuted(true); }
void AudioMixerController::UnMute() { SetMuted(false); }

void AudioMixerController::SetMusicEnabled(bool isEnabled) {
  for (EAudioMixerParameter parameter : MUSIC_CONFIG_PARAMETERS) {
    Channel(parameter).Enabled = isEnabled;
    SetParameterValue(parameter, isEnabled ? NORMAL_PARAMETER_VALUE : MIN_PARAMETER_VALUE, true);
  }
}

void AudioMixerController::SetSfxEnabled(bool isEnabled) {
  for (EAudioMixerParameter parameter : SFX_CONFIG_PARAMETERS) {
    Channel(parameter).Enabled = isEnabled;
    Channel(parameter).UpdateValue(*MainAudioMixer, false);
  }
}

void AudioMixerController::ChangeToSnapshot(const std::string& snapshotName) {
  if (MainAudioMixer->Snapshots.contains(snapshotName)) {
    MainAudioMixer->Snapshot = snapshotName;
  } else {
    Engine::Log::Warning("The audio mixer has no snapshot '" + snapshotName + "'", MainAudioMixer);
  }
}
void AudioMixerController::ChangeToDefaultSnapshot() { ChangeToSnapshot(_defaultSnapshotName); }

}  // namespace Quib
