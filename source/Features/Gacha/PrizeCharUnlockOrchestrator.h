#pragma once

#include "engine/core/Routine.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Features/Gacha/GachaMessages.h"

namespace Quib {

class CharacterDataInfo;
struct CharacterUnlockRefusedMessage;

// The course of the screen that reveals a new character: a bar of his pieces fills, then he comes to life. The parts of the
// screen hear of each step.
class PrizeCharUnlockOrchestrator : public Engine::Object {
 public:
  using ContextData = CharacterPiecePrizeMessage::ContextData;

  std::shared_ptr<CharacterDataInfo> Character;  // null: nobody yet
  std::string OkButtonRedirect = UIStateConstants::HOME;                  // the UI state that follows

  PrizeCharUnlockOrchestrator();
  void Initialize(const std::string& characterId, const std::string& okButtonRedirect);  // before the screen opens
  void Start();                                                                          // once for each character
  const ContextData& GetContextData() const { return _data; }
  bool IsSettled() const;  // he is the player's, or never will be

 private:
  Engine::Routine Reveal();
  void HandleRefused(const CharacterUnlockRefusedMessage& message);

  ContextData _data;
  bool _isReady = false;
  std::string _refusedId;
  Engine::RoutineHandle _revealing;
};

}  // namespace Quib
