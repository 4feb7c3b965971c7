#pragma once

#include "engine/animation/Clip.h"
#include "source/Common/Sound/SoundGroupPlayers.h"

namespace Quib {

// Plays the sounds that the animation clips of its object request. Its own sound, if it has one, replaces all others.
// Without it, `SoundGroupOverrides` can replace single sounds.
class QuibSoundDispatcher : public BaseSoundPlayer {
 public:
  // Returns whether it knows the condition, and if so, sets `holds`.
  using EvaluateConditionListener = Engine::Callback<bool(int32_t condition, bool& holds)>;
  void AddConditionListener(const EvaluateConditionListener& listener) { _conditionListeners.push_back(listener); }
  void RemoveConditionListener(const EvaluateConditionListener& listener);

  void SetPitch(float pitch) { _pitch = pitch; }  // of all later sounds
  void CopyTo(QuibSoundDispatcher& target) const { target.SoundGroupOverrides = SoundGroupOverrides; }

  // ---- For clips
  void PlayGenericSound(const std::string& identifier);  // played by listeners that know the identifier
  virtual void PlaySound2D(const Engine::ClipEvent& event);
  void PlaySound2DInLoop(const std::string& group);
  void StopSound2DInLoop(const std::string& group);
  void StopAllSounds();
  void PlaySound3DCondition(const Engine::ClipEvent& event);
  void PlaySound3D(const std::string& group);
  void PlaySound3DConditionAttached(const Engine::ClipEvent& event);
  void PlaySound3DAttached(const std::string& group);

  std::map<std::string, std::string> SoundGroupOverrides;
  std::vector<std::string> SupressSfxOnAnimationClips;  // for 2D sounds

 private:
  std::string PatchedName(const std::string& group) const;
  bool EvaluateCondition(int32_t condition) const;
  void Keep(const std::shared_ptr<IPlayingAudio>& started) const;

  std::vector<EvaluateConditionListener> _conditionListeners;
  std::optional<float> _pitch;
  DESCRIBED(QuibSoundDispatcher)
};

}  // namespace Quib
