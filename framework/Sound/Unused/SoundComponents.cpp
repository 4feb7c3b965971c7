#include "framework/Sound/Unused/SoundComponents.h"

#include "framework/Sound/DoctorAudio.h"

namespace Morvent {

DESCRIBE(ButtonSounds, Engine::Component, HoverSound, ClickSound);
DESCRIBE(SoundEventDispatcher, Engine::Component, PlaySound2D, PlaySound3D, PlaySound3DAttached);
DESCRIBE(DisableGameObjectAfterPlaying, Engine::Component);
DESCRIBE(DispatchEventOnHold, Engine::Component, Event);
DESCRIBE(SoundCooldownTest, Engine::Component, GroupName, PlaySound);

void ButtonSounds::HandleCreation() { Owner().Require<Engine::Button>(); }

bool ButtonSounds::Playable() const {
  auto button = Owner().Find<Engine::Button>();
  return !button || button->Interactable;
}
void ButtonSounds::HandleEnter(Engine::PointerEvent&) {
  if (Playable()) DoctorAudio::Play2D(HoverSound);
}
void ButtonSounds::HandleClick(Engine::PointerEvent&) {
  if (Playable()) DoctorAudio::Play2D(ClickSound);
}

void SoundEventDispatcher::PlaySound2D(const std::string& groupName) { DoctorAudio::Play2D(groupName); }
void SoundEventDispatcher::PlaySound3D(const std::string& groupName) {
  DoctorAudio::Play3D(groupName, Owner().Position());
}
void SoundEventDispatcher::PlaySound3DAttached(const std::string& groupName) {
  DoctorAudio::Play3D(groupName, Owner());
}

void DisableGameObjectAfterPlaying::HandleCreation() { _source = Owner().Require<Engine::AudioSource>(); }
void DisableGameObjectAfterPlaying::HandleEnable() { _framesWithoutPlaying = 0; }
void DisableGameObjectAfterPlaying::HandleLateFrame() {
  _framesWithoutPlaying = _source->IsPlaying() ? 0 : _framesWithoutPlaying + 1;
  if (_framesWithoutPlaying > 2) Owner().SetActive(false);
}

void DispatchEventOnHold::HandleFrame() {
  if (_isPressed) Event.Raise();
}

void SoundCooldownTest::PlaySound() { DoctorAudio::Play2D(GroupName); }

}  // namespace Morvent
