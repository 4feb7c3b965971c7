#pragma once

#include "engine/core/Routine.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

class CharacterDataInfo;
struct CharacterUnlockRefusedMessage;

// Controls the screen that reveals a new character: a bar fills with the pieces, then the character comes to life. Each
// step is sent as a CharacterPiecePrizeMessage.
class PrizeCharUnlockOrchestrator : public Engine::Object {
 public:
  using ContextData = CharacterPiecePrizeMessage::ContextData;

  std::shared_ptr<CharacterDataInfo> Character;           // null: not set yet
  std::string OkButtonRedirect = UIStateConstants::HOME;  // the UI state that follows

  PrizeCharUnlockOrchestrator();
  bool Unlock(const std::string& characterId);  // and opens the screen; false: the player can't have the character yet
  void Initialize(const std::string& characterId, const std::string& okButtonRedirect);  // before the screen opens
  void Start();  // does nothing when called again for the same character
  const ContextData& GetContextData() const { return _data; }
  bool IsSettled() const;  // the character is unlocked, or the server has refused it

 private:
  Engine::Routine Reveal();
  void HandleRefused(const CharacterUnlockRefusedMessage& message);

  ContextData _data;
  bool _isReady = false;
  std::string _refusedId;
  Engine::RoutineHandle _revealing;
};

}  // namespace Quib
