#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

struct CharacterLevelUpMessage;
struct CharacterRankUpMessage;

// Plays the selected character's voice when the clip for a new or upgraded character requests it.
class VoiceOverDispatcher : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void PlayVoiceOver() const;  // called by events of clips

 private:
  void HandleLevelUp(const CharacterLevelUpMessage& message);
  void HandleRankUp(const CharacterRankUpMessage& message);

  bool _isUpgrade = false;  // false: the character is new
  DESCRIBED(VoiceOverDispatcher)
};

}  // namespace Quib
