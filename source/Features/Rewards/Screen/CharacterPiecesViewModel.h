#pragma once

#include "engine/core/Math.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class GICharacter;
struct CharacterPiecesProgress;

// The pieces of a character that the player has received. Once they have appeared they are counted up, and turn yellow
// as soon as there are enough for the character's next step.
class CharacterPiecesViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterIcon;
  PropertyBinding<int32_t> CharacterRarity;
  PropertyBinding<std::string> CharacterName, PiecesReceived;
  PropertyBinding<std::string> PiecesCounter, PiecesRequired;
  PropertyBinding<Engine::Color> PiecesColor;
  PropertyBinding<float> PiecesProgress;  // towards the character's next step: 0 to 1
  PropertyBinding<bool> HasUnlockOrActivateMessage;
  PropertyBinding<std::string> ReadyToUnlockOrActivateMessage;
  PropertyBinding<bool> HighlightCharacter;  // the player is looking for this character
  PropertyBinding<bool> RevealCharacterTrigger, SkipRevealTrigger, StartCharacterDescription;

  void OnHide() override;

  // ---- Called by events of the clips
  void StartDescription() { StartCharacterDescription = true; }
  void StartPiecesCounting();

 protected:
  void ShowPieces(const std::shared_ptr<GICharacter>& character, int32_t amount, int32_t rarity,
                  const CharacterPiecesProgress& progress);
  void Reveal() { RevealCharacterTrigger = true; }
  void Skip();
  void ShowAtOnce() { Skip(); }

 private:
  void ShowCount(int32_t pieces);

  int32_t _from = 0, _to = 0, _required = 0;
  bool _isSkipped = false;
  Engine::RoutineHandle _counting;
  DESCRIBED(CharacterPiecesViewModel)
};

}  // namespace Quib
