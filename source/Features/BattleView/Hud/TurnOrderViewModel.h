#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/BattleView/Hud/TurnOrderTazoContext.h"

namespace Quib {

class ScorePredictionsViewModel;
class TurnOrderTazoViewModel;
struct EnterVadovCameraMessage;
struct ExitVadovCameraMessage;
struct ShowAvatarMessage;
struct TurnOrderStatusEffectsMessage;
struct TurnOrderUpdateMessage;

// The current turn and the next ones. When the order changes, the portraits that are no longer in it leave the row.
// Then the others glide to their new places, and the new ones appear.
class TurnOrderViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> TurnCounter;
  PropertyBinding<bool> Show;
  PropertyBinding<bool> DisplayTooltip;
  PropertyBinding<std::string> TooltipInfoText, TooltipInfoTextBottom;
  PropertyBinding<bool> ShowScorePrediction;      // the battle's points depend on the number of turns
  PropertyBinding<bool> ShowAlternateScoreColor;  // in battles against a boss

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnInfoTooltipButton();

 private:
  void Update(const TurnOrderUpdateMessage& message);
  void UpdateStatusEffects(const TurnOrderStatusEffectsMessage& message);
  void Appear(const ShowAvatarMessage&) { ShowIfPopulated(true); }
  void EnterCloseUp(const EnterVadovCameraMessage&) { ShowIfPopulated(false); }
  void LeaveCloseUp(const ExitVadovCameraMessage&) { ShowIfPopulated(true); }
  void ShowIfPopulated(bool isShown);

  std::vector<size_t> FindPlaces() const;
  Engine::Routine Move(size_t highlighted);
  Engine::Routine Glide(std::vector<std::pair<Engine::Ref<Engine::SceneObject>, Engine::Vector3>> moves);
  void TakePlaces();
  void FinishMove();
  void Highlight(size_t alsoHighlighted);

  std::vector<Engine::Ref<TurnOrderTazoViewModel>> _tazos;  // in the order of the row
  std::vector<Engine::Ref<Engine::SceneObject>> _slots;     // the places of the row, one for each portrait
  Engine::Ref<Engine::SceneObject> _exit;                   // a leaving portrait moves to this height, out of sight
  Engine::Ref<Engine::SceneObject> _entrance;               // new portraits start here
  Engine::Ref<ScorePredictionsViewModel> _scorePredictions;
  float _movementDuration = 5;  // seconds of each of the two steps
  float _normalTazoScale = 0.28f, _largeTazoScale = 0.32f;
  float _tooltipTime = 7;

  std::vector<TurnOrderTazoContext> _contexts;  // of the newest order
  std::vector<size_t> _places;                  // for each portrait its place in the newest order
  bool _isKnown = false;                        // an order has arrived, perhaps for another number of portraits
  bool _isPopulated = false;                    // the portraits show an order
  bool _isMoving = false;                       // they are moving to a newer order
  Engine::RoutineHandle _movement, _tooltipEnd;
  DESCRIBED(TurnOrderViewModel)
};

}  // namespace Quib
