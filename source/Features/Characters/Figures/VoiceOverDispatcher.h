#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

struct CharacterLevelUpMessage;
struct CharacterRankUpMessage;

// Lets the selected character speak when the view that celebrates it is ready.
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
