/*
 * Turns the requests of animation clips into calls to the shared audio player. Some requests must
 * first pass a filter: the list of suppressed clips or a condition. Then PatchedName chooses the
 * group, the player starts it, and Keep applies the pitch. PlayGenericSound skips all this and
 * just raises a message. Without a player in the locator, the other requests do nothing.
 */
#include "source/Common/Sound/QuibSoundDispatcher.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/SoundMessages.h"

namespace Quib {

using Engine::ClipEvent;

DESCRIBE(QuibSoundDispatcher, BaseSoundPlayer, SoundGroupOverrides, SupressSfxOnAnimationClips, SetPitch,
         PlayGenericSound, PlaySound2D, PlaySound2DInLoop, StopSound2DInLoop, StopAllSounds, PlaySound3DCondition,
         PlaySound3D, PlaySound3DConditionAttached, PlaySound3DAttached);

// ---- Choosing the sound

std::string QuibSoundDispatcher::PatchedName(const std::string& group) const {
  // Without an own name, an override from "step" to "step_snow" changes "step" and leaves "jump"
  // as it is. The replacement isn't looked up again, so overrides don't chain.
  if (!_soundName.empty()) return _soundName;
  const auto other = SoundGroupOverrides.find(group);
  return other == SoundGroupOverrides.end() ? group : other->second;
}

void QuibSoundDispatcher::RemoveConditionListener(const EvaluateConditionListener& listener) {
  // Erases at most one entry, so a listener that was added twice must be removed twice.
  const auto known = std::ranges::find(_conditionListeners, listener);
  if (known != _conditionListeners.end()) _conditionListeners.erase(known);
}

bool QuibSoundDispatcher::EvaluateCondition(int32_t condition) const {
  bool holds = false;
  // The search ends at the first listener that knows the condition, and its answer counts even if
  // it is false. If none knows it, the result is false and the sound isn't played.
  return std::ranges::any_of(_conditionListeners, [&](const auto& knows) { return knows(condition, holds); }) && holds;
}

void QuibSoundDispatcher::Keep(const std::shared_ptr<IPlayingAudio>& started) const {
  // The handle isn't stored here, so a later SetPitch leaves sounds that have already started as
  // they are.
  if (_pitch) started->SetPitch(*_pitch);
}

// ---- 2D sounds

void QuibSoundDispatcher::PlayGenericSound(const std::string& identifier) {
  Morvent::MessageRouter::RaiseMessage(GenericSoundMessage{identifier});
}

void QuibSoundDispatcher::PlaySound2D(const ClipEvent& event) {
  if (event.Clip && std::ranges::count(SupressSfxOnAnimationClips, event.Clip->Name) > 0) return;
  if (auto player = AudioPlayer()) Keep(player->Play2D(PatchedName(event.Text), false));
}

void QuibSoundDispatcher::PlaySound2DInLoop(const std::string& group) {
  if (auto player = AudioPlayer()) Keep(player->Play2D(PatchedName(group), true));
}
void QuibSoundDispatcher::StopSound2DInLoop(const std::string& group) {
  // Stops by name, not by handle. If `_soundName` or the overrides change after the loop starts,
  // this asks for a different group.
  if (auto player = AudioPlayer()) player->Stop(PatchedName(group));
}
void QuibSoundDispatcher::StopAllSounds() {
  if (auto player = AudioPlayer()) player->StopAll();
}

// ---- Sounds at the object's position

void QuibSoundDispatcher::PlaySound3D(const std::string& group) {
  if (auto player = AudioPlayer()) Keep(player->Play3D(PatchedName(group), Owner().Position(), false));
}
void QuibSoundDispatcher::PlaySound3DAttached(const std::string& group) {
  if (auto player = AudioPlayer()) Keep(player->Play3D(PatchedName(group), Owner(), false));
}
void QuibSoundDispatcher::PlaySound3DCondition(const ClipEvent& event) {
  if (EvaluateCondition(event.Integer)) PlaySound3D(event.Text);
}
void QuibSoundDispatcher::PlaySound3DConditionAttached(const ClipEvent& event) {
  if (EvaluateCondition(event.Integer)) PlaySound3DAttached(event.Text);
}

}  // namespace Quib
