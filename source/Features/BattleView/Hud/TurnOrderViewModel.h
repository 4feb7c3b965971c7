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

// Whose turn it is and who comes next. When the order changes, those who are no longer among them leave the row, then all
// others glide to their new places and the new ones come in.
class TurnOrderViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> TurnCounter;
  PropertyBinding<bool> Show;
  PropertyBinding<bool> DisplayTooltip;
  PropertyBinding<std::string> TooltipInfoText, TooltipInfoTextBottom;
  PropertyBinding<bool> ShowScorePrediction;      // the turns count in this battle
  PropertyBinding<bool> ShowAlternateScoreColor;  // in an event's

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnInfoTooltipButton();

 private:
  void Update(const TurnOrderUpdateMessage& message);
  void UpdateStatusEffects(const TurnOrderStatusEffectsMessage& message);
  void Appear(const ShowAvatarMessage&) { ShowIfKnown(true); }
  void EnterCloseUp(const EnterVadovCameraMessage&) { ShowIfKnown(false); }
  void LeaveCloseUp(const ExitVadovCameraMessage&) { ShowIfKnown(true); }
  void ShowIfKnown(bool isShown);

  std::vector<size_t> FindPlaces() const;
  Engine::Routine Move(size_t highlighted);
  Engine::Routine Glide(std::vector<std::pair<Engine::Ref<Engine::SceneObject>, Engine::Vector3>> ways);
  void TakePlaces();
  void FinishMove();
  void Highlight(size_t alsoHighlighted);

  std::vector<Engine::Ref<TurnOrderTazoViewModel>> _tazos;  // as they stand in the row
  std::vector<Engine::Ref<Engine::SceneObject>> _slots;     // their places, as many
  Engine::Ref<Engine::SceneObject> _exit;                   // at this height who has left is out of sight
  Engine::Ref<Engine::SceneObject> _entrance;               // from here the new ones come
  Engine::Ref<ScorePredictionsViewModel> _scorePredictions;
  float _movementDuration = 5;  // seconds of each of the two steps
  float _normalTazoScale = 0.28f, _largeTazoScale = 0.32f;
  float _tooltipTime = 7;

  std::vector<TurnOrderTazoContext> _contexts;  // of the newest order
  std::vector<size_t> _places;                  // where each one in the row has to go
  bool _isKnown = false, _isPopulated = false, _isMoving = false;
  Engine::RoutineHandle _movement, _tooltipEnd;
  DESCRIBED(TurnOrderViewModel)
};

}  // namespace Quib
